/*
 * Builds the observer's longer log lines, those that need a loop or the names of states. The text
 * goes through the header's Tell and Fail helpers, or straight to the logger as a warning.
 */
#include "session/push/StudioMessagingClientObserver.h"

#include "base/EnumNames.h"

namespace Common::Messaging {

void StudioMessagingClientObserver::MessageEnvelopeValidationOnReceiveFailed(Text payload,
                                                                             const std::vector<std::string>& errors) {
  std::string all;
  // The separator depends on what has been gathered so far: "one" and "two" give "one, two", and
  // an empty list leaves the brackets empty.
  for (auto& error : errors) all += (all.empty() ? "" : ", ") + error;
  Fail("MessageEnvelopeValidationOnReceiveFailed: payload " + payload + ". ErrorsValidation errors: [" + all + "]");
}

void StudioMessagingClientObserver::UnsubscribedSubscriptionsOnDispose(const ::Messaging::Subscriptions& left) {
  // Each leftover gets its own warning, and an empty list logs nothing.
  for (auto& subscription : left) {
    _logger->Warning(Corvane::Format("Unsubscribed subscription on dispose: type {0}, dto type {1}", subscription->Type,
                                     subscription->DtoType.Name));
  }
}

void StudioMessagingClientObserver::StateChanged(::Messaging::MessagingClientState former,
                                                 ::Messaging::MessagingClientState state) {
  Tell(Corvane::Format("StateChanged: {0} -> {1}", ToText(former), ToText(state)));
}

}  // namespace Common::Messaging
