#pragma once
#include "net/http/ApiServiceBase.h"
#include "net/http/NetworkPackage.h"

namespace Http {

/// A refusal with the service's error record.
class MethodApiException : public ApiResponseException {
 public:
  MethodApiException(const std::string& methodName, const NetworkServerError& error, const HttpResponse& response);
  const std::string MethodName, ErrorDescription, IncidentId;
  const std::int32_t ErrorCode;
};

/// Base of the platform's clients whose calls have no body and whose failures name the operation.
class MethodApiService : public ApiServiceBase {
 protected:
  using ApiServiceBase::ApiServiceBase;

  /// Without a result every status from 200 to 299 is a success, with one only 200.
  template <class T>
  Task<T> Call(const char* methodName, HttpMethod method, std::string url, CancellationToken token) {
    auto response = co_await GetAcceptedResponse({method, std::move(url)}, std::move(token));
    ValidateResponse(response, methodName);
    if constexpr (!std::is_void_v<T>) {
      ApiServiceBase::CheckStatus(response);
      co_return ParseStringResponse<T>(response);
    }
  }

 private:
  void CheckStatus(const HttpResponse&) const final {}
  static void ValidateResponse(const HttpResponse& response, const char* methodName);
};

}  // namespace Http
