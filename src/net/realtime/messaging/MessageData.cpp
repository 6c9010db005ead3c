/*
 * Turns the headers of a message that has come into typed fields and, separately, lists what is
 * wrong with them; both read the confirmation flag through ParseBoolean.
 */
#include "net/realtime/messaging/MessageData.h"

#include "net/realtime/shared/Logging.h"

namespace Messaging {

std::optional<bool> ParseBoolean(std::string_view text) {
  for (bool value : {false, true}) {
    if (Corvane::EqualsIgnoringCase(Corvane::Trim(text), Corvane::Logging::Shown(value))) return value;
  }
  return std::nullopt;
}

MessageData MessageData::FromMessage(const Corvane::Message& message) {
  // A missing or unreadable flag ends as false here instead of as an error; only Validate tells
  // the two apart.
  auto header = [&](const char* name) { return message.Headers.Get(name).value_or(""); };
  return {message.Id(), ParseBoolean(header(MessagingKnownHeaders::ExplicitConfirmation)).value_or(false),
          header(MessagingKnownHeaders::MessageType), message.Payload};
}

std::vector<std::string> TransportMessageValidator::Validate(const Corvane::Message& message) {
  std::vector<std::string> errors;
  // isValid needs only to convert to bool: for a header of "false" ParseBoolean's optional still
  // holds a value and passes, while a size of 0 fails.
  auto check = [&](std::string_view name, auto isValid, std::string_view complaint) {
    auto value = message.Headers.Get(name);
    if (!value || !isValid(*value))
      errors.push_back(Corvane::Format(value ? complaint : R"(Missing required header "{}")", name));
  };
  check(MessagingKnownHeaders::ExplicitConfirmation, ParseBoolean,
        R"(Unexpected header value type for "{}". Expected Boolean)");
  check(MessagingKnownHeaders::MessageType, std::ranges::size, R"(Empty header value type for "{}")");
  return errors;
}

}  // namespace Messaging
