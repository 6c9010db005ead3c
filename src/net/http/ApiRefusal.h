#pragma once
#include "net/http/ApiServiceBase.h"

namespace Http {

/// What a service says of its refusal.
struct ApiErrorRecord {
  std::string Code, Message, IncidentId;
  static void Describe(Fields<ApiErrorRecord>& f);
};

/// Base of the refusals that come with such a record.
class ApiRefusalException : public ApiResponseException {
 public:
  ApiRefusalException(std::string methodName, const ApiErrorRecord& error, const HttpResponse& response);
  const std::string MethodName, ErrorCode, ErrorDescription, IncidentId;
};

}  // namespace Http
