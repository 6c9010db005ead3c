#include "net/http/ApiRefusal.h"

#include <fmt/format.h>

namespace Http {

void ApiErrorRecord::Describe(Fields<ApiErrorRecord>& f) {
  f("code", &ApiErrorRecord::Code);
  f("message", &ApiErrorRecord::Message);
  f("incidentId", &ApiErrorRecord::IncidentId);
}

ApiRefusalException::ApiRefusalException(std::string methodName, const ApiErrorRecord& error,
                                         const HttpResponse& response)
    : ApiResponseException(response,
                           fmt::format("API response status code: {} endpoint method name: {}, error code: {}, "
                                       "error description: {}, incident id: {}",
                                       response.StatusCode, methodName, error.Code, error.Message, error.IncidentId)),
      MethodName(std::move(methodName)),
      ErrorCode(error.Code),
      ErrorDescription(error.Message),
      IncidentId(error.IncidentId) {}

}  // namespace Http
