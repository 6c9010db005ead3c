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

namespace Headers {
inline constexpr const char* CacheControl = "Cache-Control";
inline constexpr const char* UserAgent = "User-Agent";
inline constexpr const char* ContentEncoding = "Content-Encoding";
inline constexpr const char* ContentType = "Content-Type";
inline constexpr const char* SessionToken = "sessionToken";
}  // namespace Headers

namespace MediaTypes {
inline constexpr const char* FormUrlEncoded = "application/x-www-form-urlencoded";
inline constexpr const char* Json = "application/json";
inline constexpr const char* OctetStream = "application/octet-stream";
inline constexpr const char* Text = "text/plain";
}  // namespace MediaTypes

enum class HttpMethod { Get, Post, Put, Delete, Patch, Options };
/// The method's name on the wire, such as "GET".
const char* NameOf(HttpMethod method);

/// A name has one value or several.
using HttpHeaders = std::map<std::string, std::vector<std::string>>;

struct RequestContent {
  std::string Content;  ///< the bytes as they are sent
  std::string MediaType;
  std::string Charset = {};

  static RequestContent Json(std::string json) { return {std::move(json), MediaTypes::Json, "utf-8"}; }
  static RequestContent Form(std::string form) { return {std::move(form), MediaTypes::FormUrlEncoded, "utf-8"}; }
  static RequestContent Text(std::string text) { return {std::move(text), MediaTypes::Text, "utf-8"}; }
  /// The value of the header: "application/json; charset=utf-8".
  std::string ContentType() const { return Charset.empty() ? MediaType : MediaType + "; charset=" + Charset; }
};

struct HttpRequest {
  HttpMethod Method = HttpMethod::Get;
  std::string Url;
  HttpHeaders Headers = {};
  std::optional<RequestContent> Content = {};
  double Timeout = 0;      ///< seconds for one attempt; 0: the service's own
  bool WantsText = false;  ///< set by GetStringResponseAsync
  /// How often it has been sent. Copies share the number, so the caller reads it after the call, also a failed one.
  Ref<int> Attempts = std::make_shared<int>(1);

  void AddHeader(const std::string& name, std::string value) { Headers[name].push_back(std::move(value)); }
  void SetHeader(const std::string& name, std::string value) { Headers[name] = {std::move(value)}; }
  void WithNoCache() { AddHeader(Headers::CacheControl, "no-cache"); }
  void WithNoStore() { AddHeader(Headers::CacheControl, "no-store"); }
};

struct HttpResponse {
  std::int32_t StatusCode = 0;
  HttpHeaders Headers = {};
  std::string Content = {};

  bool IsSuccessStatusCode() const { return StatusCode >= 200 && StatusCode <= 299; }
  /// The values of a header, found in any letter case; none when it is missing or has no value.
  const std::vector<std::string>* TryGetHeader(std::string_view name) const;
  /// Turns the content into UTF-8 where the "Content-Type" names another character set that is known.
  void DecodeText();
};

/// No usable answer came.
class NoResponseException : public Error {
  using Error::Error;
};

/// An answer began, but its content could not be read.
class NoContentError : public NoResponseException {
  using NoResponseException::NoResponseException;
};

/// What every call to a server goes through. Decorators stand around the service that sends. An answer is read to its
/// end before the caller gets it. Main thread only.
class IHttpService {
 public:
  virtual ~IHttpService() = default;
  /// An answer of any status; NoResponseException without one.
  virtual Task<HttpResponse> SendRequestAsync(HttpRequest request, CancellationToken cancellationToken) = 0;
  /// The same with the content as text.
  Task<HttpResponse> GetStringResponseAsync(HttpRequest request, CancellationToken cancellationToken) {
    request.WantsText = true;
    return SendRequestAsync(std::move(request), std::move(cancellationToken));
  }
};

/// Base of the services that stand around another.
class HttpDecorator : public Object, public IHttpService {
 protected:
  explicit HttpDecorator(Ref<IHttpService> inner) : _inner(std::move(inner)) {}
  const Ref<IHttpService> _inner;
};

}  // namespace Http
