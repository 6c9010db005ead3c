#pragma once
#include <cstdint>
#include <functional>
#include <map>
#include <optional>
#include <string>

// What goes over the wire between a client and the local services.

namespace LocalServices {

/// Milliseconds since 1970.
using Time = std::int64_t;
inline constexpr Time kSecond = 1000, kMinute = 60 * kSecond, kHour = 60 * kMinute, kDay = 24 * kHour;

struct Request {
  std::string Method;                          ///< "POST"
  std::string Target;                          ///< "/login-service/me?full=True"
  std::map<std::string, std::string> Headers;  ///< by their names in lower case
  std::string Body;
};

struct Response {
  int Status = 200;
  std::map<std::string, std::string> Headers;
  std::string Body;
};

/// Called once for a request. Without a response the connection breaks.
using Reply = std::function<void(std::optional<Response>)>;

}  // namespace LocalServices
