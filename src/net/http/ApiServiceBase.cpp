#include "net/http/ApiServiceBase.h"

#include "base/Utf8.h"
#include "net/http/GateDecorators.h"

namespace Http {

std::string StatusName(int code) {
  static const std::map<int, const char*> kNames = {{100, "Continue"},
                                                    {101, "SwitchingProtocols"},
                                                    {201, "Created"},
                                                    {202, "Accepted"},
                                                    {203, "NonAuthoritativeInformation"},
                                                    {204, "NoContent"},
                                                    {205, "ResetContent"},
                                                    {206, "PartialContent"},
                                                    {304, "NotModified"},
                                                    {400, "BadRequest"},
                                                    {401, "Unauthorized"},
                                                    {402, "PaymentRequired"},
                                                    {403, "Forbidden"},
                                                    {404, "NotFound"},
                                                    {405, "MethodNotAllowed"},
                                                    {406, "NotAcceptable"},
                                                    {407, "ProxyAuthenticationRequired"},
                                                    {408, "RequestTimeout"},
                                                    {409, "Conflict"},
                                                    {410, "Gone"},
                                                    {411, "LengthRequired"},
                                                    {412, "PreconditionFailed"},
                                                    {413, "RequestEntityTooLarge"},
                                                    {414, "RequestUriTooLong"},
                                                    {415, "UnsupportedMediaType"},
                                                    {416, "RequestedRangeNotSatisfiable"},
                                                    {417, "ExpectationFailed"},
                                                    {426, "UpgradeRequired"},
                                                    {500, "InternalServerError"},
                                                    {501, "NotImplemented"},
                                                    {502, "BadGateway"},
                                                    {503, "ServiceUnavailable"},
                                                    {504, "GatewayTimeout"},
                                                    {505, "HttpVersionNotSupported"}};
  auto found = kNames.find(code);
  return found == kNames.end() ? std::to_string(code) : found->second;
}

std::string ApiResponseException::GetResponseMessage(const HttpResponse& response) {
  switch (response.StatusCode) {
    case 404: return "Not Found";
    case 500: return "Internal server error";
    default: return StatusName(response.StatusCode);
  }
}

bool IsExceptionBlockedRequest(const std::exception_ptr& failure) {
  auto* api = As<NoApiResponseException>(failure);
  auto* http = api ? As<NoResponseException>(api->Inner()) : nullptr;
  return http && (As<BlackoutMaintenanceModeException>(http->Inner()) || As<MultipleTabsExceptions>(http->Inner()));
}

ApiServiceBase::ApiServiceBase(std::string serviceUrl, Ref<IHttpService> httpService)
    : _serviceUrl(std::move(serviceUrl)), _httpService(std::move(httpService)) {
  if (IsBlank(_serviceUrl)) throw ArgumentError("Service url cannot be empty.", "serviceUrl");
  if (!_httpService) throw ArgumentNull("httpService");
}

Task<HttpResponse> ApiServiceBase::GetAcceptedResponse(HttpRequest request, CancellationToken token) {
  auto url = UriUtil::WithoutQuery(request.Url);
  HttpResponse response;
  try {
    response = co_await _httpService->GetStringResponseAsync(std::move(request), token);
  } catch (const NoResponseException&) {
    throw NoApiResponseException("Failed to get response. Url: " + url, std::current_exception());
  }
  CheckStatus(response);
  co_return response;
}

void ApiServiceBase::CheckStatus(const HttpResponse& response) const {
  if (response.StatusCode != 200) throw ApiResponseException(response);
}

void ApiServiceBase::Require(std::string_view value, const std::string& parameter, const std::string& operation) {
  if (!IsBlank(value)) return;
  throw ArgumentError("Missing required parameter '" + parameter + "' when calling " + operation, parameter);
}

}  // namespace Http
