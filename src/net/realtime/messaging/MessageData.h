#pragma once
#include "net/realtime/shared/Message.h"

namespace Messaging {

namespace MessagingKnownHeaders {
inline constexpr const char* MessageType = "message-type";
/// Also the type of the messages that confirm.
inline constexpr const char* ExplicitConfirmation = "explicit-confirmation";
}  // namespace MessagingKnownHeaders

/// "true" or "false" in any letter case; none for anything else.
std::optional<bool> ParseBoolean(std::string_view text);

/// A message that has come.
struct MessageData {
  static MessageData FromMessage(const Corvane::Message& message);

  std::string Id;
  bool RequireConfirmation = false;
  std::string PayloadType, Payload;
};

namespace TransportMessageValidator {
/// What is wrong with the message's headers; empty where nothing is.
std::vector<std::string> Validate(const Corvane::Message& message);
}  // namespace TransportMessageValidator

}  // namespace Messaging
