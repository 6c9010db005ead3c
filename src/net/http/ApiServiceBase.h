#pragma once
#include "base/Container.h"
#include "net/http/DtoFormatter.h"
#include "net/http/HttpService.h"
#include "net/http/Uri.h"

namespace Http {

/// For a constructor: the chain with the player's session token. A plain Ref<IHttpService> is the chain without it.
using AuthorizedHttpService = Named<IHttpService, "authorized">;

/// "NotFound" for 404; the number where a status has no name.
std::string StatusName(int code);

/// An answer came, with a status that the client doesn't accept.
class ApiResponseException : public Error {
 public:
  explicit ApiResponseException(HttpResponse response) : ApiResponseException(response, GetResponseMessage(response)) {}
  ApiResponseException(HttpResponse response, const std::string& message)
      : Error(message), Response(std::move(response)) {}
  static std::string GetResponseMessage(const HttpResponse& response);
  const HttpResponse Response;
};
/// An accepted answer doesn't hold the record.
class InvalidApiResponseException : public Error {
 public:
  InvalidApiResponseException(HttpResponse response, const std::string& message, std::exception_ptr inner = nullptr)
      : Error(message, std::move(inner)), Response(std::move(response)) {}
  const HttpResponse Response;
};
class NoApiResponseException : public Error {
  using Error::Error;
};

/// The call failed because of maintenance, or because the game is open on another device: worth a warning, no error.
bool IsExceptionBlockedRequest(const std::exception_ptr& failure);

/// Base of the clients of the services platform, which fail with the three errors above. An endpoint is one line:
///
///   Task<Profile> GetAsync(CancellationToken token) { return Get<Profile>(CompleteUrl("v2/public/profile"), token); }
///
/// A result of void ignores the content; an optional or a Ref is none where the content is empty.
class ApiServiceBase : public Object {
 protected:
  ApiServiceBase(std::string serviceUrl, Ref<IHttpService> httpService);
  std::string CompleteUrl(std::string_view path) const { return UriUtil::Combine(_serviceUrl, path); }

  template <class T>
  Task<T> Get(std::string url, CancellationToken token) {
    return Send<T>({.Url = std::move(url)}, std::move(token));
  }
  template <class T, class TBody>
  Task<T> Post(std::string url, const TBody& body, CancellationToken token) {
    return Send<T>(WithJson(HttpMethod::Post, std::move(url), body), std::move(token));
  }
  template <class T, class TBody>
  Task<T> Put(std::string url, const TBody& body, CancellationToken token) {
    return Send<T>(WithJson(HttpMethod::Put, std::move(url), body), std::move(token));
  }
  template <class T>
  Task<T> PostForm(std::string url, const UriQueryBuilder& form, CancellationToken token) {
    return Send<T>({HttpMethod::Post, std::move(url), {}, RequestContent::Form(form.Build())}, std::move(token));
  }
  template <class T>
  Task<T> Send(HttpRequest request, CancellationToken token) {
    auto response = co_await GetAcceptedResponse(std::move(request), std::move(token));
    if constexpr (!std::is_void_v<T>) co_return ParseStringResponse<T>(response);
  }

  template <class TBody>
  static HttpRequest WithJson(HttpMethod method, std::string url, const TBody& body) {
    return {method, std::move(url), {}, RequestContent::Json(DtoFormatter::Serialize(body))};
  }
  /// Serves a client that also reads the headers of the answer.
  Task<HttpResponse> GetAcceptedResponse(HttpRequest request, CancellationToken token);
  template <class T>
  static T ParseStringResponse(const HttpResponse& response) {
    try {
      return DtoFormatter::Deserialize<T>(response.Content);
    } catch (const DtoFormatterException&) {
      throw InvalidApiResponseException(response, "Failed to parse result.", std::current_exception());
    }
  }
  /// Accepts 200 alone. A client that accepts more, or reads the service's error record, has its own.
  virtual void CheckStatus(const HttpResponse& response) const;
  /// Fails where a text that the operation needs is blank.
  static void Require(std::string_view value, const std::string& parameter, const std::string& operation);

 private:
  std::string _serviceUrl;
  Ref<IHttpService> _httpService;
};

}  // namespace Http
