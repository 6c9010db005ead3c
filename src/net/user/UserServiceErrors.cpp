#include "net/user/UserServiceErrors.h"

#include <fmt/format.h>

namespace UserService {

void UserServiceErrorResponse::Describe(Fields<UserServiceErrorResponse>& f) {
  f("code", &UserServiceErrorResponse::Code);
  f("message", &UserServiceErrorResponse::Message);
  f("incidentId", &UserServiceErrorResponse::IncidentId);
  f("supportToken", &UserServiceErrorResponse::SupportToken);
}

UserServiceApiError::UserServiceApiError(std::string methodName, const UserServiceErrorResponse& error,
                                         const Http::HttpResponse& response)
    : ApiResponseError(response,
                       fmt::format("API response status code: {} endpoint method name: {}, error code: {}, "
                                   "error description: {}, incident id: {}",
                                   response.StatusCode, methodName, error.Code, error.Message, error.IncidentId)),
      MethodName(std::move(methodName)),
      ErrorCode(error.Code),
      ErrorDescription(error.Message),
      IncidentId(error.IncidentId) {}

}  // namespace UserService
