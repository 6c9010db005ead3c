#include "net/http/MethodApiService.h"

#include <fmt/format.h>

namespace Http {

MethodApiError::MethodApiError(const std::string& methodName, const NetworkServerError& error,
                               const HttpResponse& response)
    : ApiResponseError(response,
                       fmt::format("API response status code: {}, endpoint method name: {}, error code: {}, "
                                   "error description: {}, incident id: {}",
                                   response.StatusCode, methodName, error.Code, error.Message, error.IncidentId)),
      MethodName(methodName),
      ErrorDescription(error.Message),
      IncidentId(error.IncidentId),
      ErrorCode(error.Code) {}

void MethodApiService::ValidateResponse(const HttpResponse& response, const char* methodName) {
  if (response.IsSuccessStatusCode()) return;
  std::optional<NetworkServerError> error;
  try {
    error = DtoFormatter::Deserialize<std::optional<NetworkServerError>>(response.Content);
  } catch (const DtoFormatterError&) {  // the status alone has to do
  }
  if (error) throw MethodApiError(methodName, *error, response);
  throw ApiResponseError(response);
}

}  // namespace Http
