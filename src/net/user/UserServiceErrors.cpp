/*
 * Describes the error record's JSON fields, the base's before its own.
 */
#include "net/user/UserServiceErrors.h"

void UserService::UserServiceErrorResponse::Describe(Fields<UserServiceErrorResponse>& f) {
  f.Base<ApiErrorRecord>();
  f("supportToken", &UserServiceErrorResponse::SupportToken);
}
