#pragma once
#include <functional>

#include "base/Errors.h"

namespace Messaging {

/// An attempt to connect has failed. Its message is the text below.
class MessagingConnectException : public Error {
  using Error::Error;
};

using MessagingConnectExceptionTextBuilder = std::function<std::string(const std::exception_ptr&)>;

/// The stage and the reason, in one line: "Matching -> Api -> Http code '401'".
std::string BuildConnectExceptionText(const std::exception_ptr& failure);
/// The same after the library's version.
std::string BuildConnectExceptionTextWithVersion(const std::exception_ptr& failure);

}  // namespace Messaging
