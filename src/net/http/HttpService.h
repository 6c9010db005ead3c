#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "base/Cancellation.h"
#include "base/Errors.h"
#include "base/Task.h"

namespace Http {

enum class HttpMethod { Get, Post, Put, Delete, Patch, Options };
/// By name, with one value or several.
using HttpHeaders = std::map<std::string, std::vector<std::string>>;

struct RequestContent {
  std::string Content;  ///< the bytes as they are sent
  std::string MediaType;
  std::string Charset = {};
};
struct HttpRequest {
  HttpMethod Method = HttpMethod::Get;
  std::string Url;
  HttpHeaders Headers = {};
  std::optional<RequestContent> Content = {};
  double Timeout = 0;  ///< seconds; 0: the service's own
};
struct HttpResponse {
  std::int32_t StatusCode = 0;
  HttpHeaders Headers = {};
  std::string Content = {};
};

/// No usable answer came.
class NoResponseError : public Error {
  using Error::Error;
};

/// What every call to a server goes through. Decorators stand around the one that sends. Main thread only.
class IHttpService {
 public:
  virtual ~IHttpService() = default;
  /// An answer of any status; NoResponseError without one.
  virtual Task<HttpResponse> SendRequestAsync(HttpRequest request, CancellationToken cancellationToken) = 0;
};

}  // namespace Http
