#pragma once
#include <string>
#include <vector>

#include "base/Errors.h"

namespace Messaging::Alert {

class MessagingAlertException : public Error {
  using Error::Error;
};

/// The library's version, the message, the failure, and the lines of the emergency log.
std::string BuildAttachment(const std::string& message, const std::exception_ptr& linkedException = nullptr);
/// The class and message of the failure and of each of its causes.
std::string BuildExceptionMessage(const std::exception_ptr& failure);
/// Pieces of so many characters, each beginning "Alert ID (1): " with one new id. None where that leaves no room.
std::vector<std::string> BuildChunks(std::string_view attachment, int maxChunkSize);

}  // namespace Messaging::Alert
