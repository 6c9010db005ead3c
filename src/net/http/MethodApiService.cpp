/*
 * Turns an unsuccessful answer into an exception. Where the body can be read as the service's
 * error record, the exception carries that record and the operation's name; otherwise it carries
 * the response alone.
 */
#include "net/http/MethodApiService.h"

#include <fmt/format.h>

namespace Http {

MethodApiException::MethodApiException(const std::string& methodName, const NetworkServerError& error,
                                       const HttpResponse& response)
    : ApiResponseException(response,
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
    // An empty optional and a DtoFormatterException both end at the plain ApiResponseException
    // below, so a body without a usable record never hides the failed status.
    error = DtoFormatter::Deserialize<std::optional<NetworkServerError>>(response.Content);
  } catch (const DtoFormatterException&) {  // the status alone has to do
  }
  if (error) throw MethodApiException(methodName, *error, response);
  throw ApiResponseException(response);
}

}  // namespace Http
