#pragma once
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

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

/// The client's end of a line that stays open, such as a WebSocket.
struct LineEnd {
  enum class How { Clean, Failed, Cut };
  std::function<void(std::string message)> Send;
  std::function<void(How)> Close;  ///< unless it is cut, what was sent before still arrives
};

/// The server's end. The line is over when its carrier lets go of it.
class PushLine {
 public:
  virtual ~PushLine() = default;
  virtual void Receive(std::string_view message, Time now) = 0;
};

/// What becomes of a request for a WebSocket.
struct Opening {
  std::shared_ptr<PushLine> Line;
  std::string SubProtocol;
  int Refusal = 0;  ///< without a line: the status of the answer; 0: the connection breaks
};

}  // namespace LocalServices
