/*
 * Sends four reports to the observer and compares the captured text, so a change to their wording,
 * order or separators shows up here.
 */
#include <doctest/doctest.h>

#include "base/LogCapture.h"
#include "session/push/StudioMessagingClientObserver.h"

TEST_CASE("the reports of the push line are told apart in the log") {
  using enum Messaging::MessagingClientState;
  LogCapture log;
  Common::Messaging::StudioMessagingClientObserver observer;
  observer.DeserializationOnReceiveFailed("a", "b", "{}", nullptr);
  observer.SubscriptionHandlerFailed(nullptr);
  observer.MessageEnvelopeValidationOnReceiveFailed("{}", {"one", "two"});
  observer.StateChanged(Created, Connected);
  std::string all;
  // A captured line starts with a prefix that ends in ']' and one more character. Adding 2 to the
  // bracket's position skips both and leaves the message.
  for (auto& line : log.Lines()) all += line.substr(line.find(']') + 2) + "\n";
  CHECK(all ==
        "DeserializationOnReceiveFailed\nSubscriptionHandlerFailed\n"
        "MessageEnvelopeValidationOnReceiveFailed: payload {}. ErrorsValidation errors: [one, two]\n"
        "StateChanged: Created -> Connected\n");
}
