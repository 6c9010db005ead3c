/*
 * Turns calls on the player's profile into HTTP requests and the service's refusals into
 * exceptions. Reading, updating and validating share one path, with a suffix for validation. Data
 * to be sent is checked for emptiness first, then wrapped in a small request type whose Describe
 * gives the JSON names. CheckStatus, an override of the base class, reads the error body.
 */
#include "session/profile/UserProfileService.h"

namespace Common::Profile {
namespace {
constexpr auto kProfilePath = "v2/public/profile";

struct UpdateUserProfileRequestDto {
  std::string Source;
  UserProfileData Entity;
  static void Describe(Fields<UpdateUserProfileRequestDto>& f) {
    f("source", &UpdateUserProfileRequestDto::Source);
    f("entity", &UpdateUserProfileRequestDto::Entity);
  }
};
struct ValidateUserProfileRequestDto {
  UserProfileData Data;
  static void Describe(Fields<ValidateUserProfileRequestDto>& f) { f("data", &ValidateUserProfileRequestDto::Data); }
};
struct ResponseErrorDto {
  std::string Message;
  std::int32_t Code = 0;
  JsonText Data;
  static void Describe(Fields<ResponseErrorDto>& f) {
    f("message", &ResponseErrorDto::Message);
    f("code", &ResponseErrorDto::Code);
    f("data", &ResponseErrorDto::Data);
  }
};

// The message names the field inside the request, such as dataToUpdateUser.Data, while the
// exception's parameter stays dataToUpdateUser.
void RequireData(const UserProfileData& data, const std::string& parameter, const std::string& operation) {
  if (!data.empty()) return;
  throw ArgumentError("Required parameter '" + parameter + ".Data' is empty when calling " + operation, parameter);
}
}  // namespace

void UserProfileService::CheckStatus(const Http::HttpResponse& response) const {
  // Only 200 counts as success; another 2xx status is treated as a refusal too.
  if (response.StatusCode == 200) return;
  // A body that isn't JSON fails here with InvalidApiResponseException, so the profile exception
  // is thrown only with an error that could be read.
  auto error = ParseStringResponse<ResponseErrorDto>(response);
  throw UserProfileApiResponseException(response, error.Message, error.Code, error.Data);
}

// No coroutine: the address is complete before the task is returned, so the caller's vector
// needn't outlive the call.
Task<UserProfileData> UserProfileService::GetUserProfileAsync(const std::vector<std::string>& fields,
                                                              CancellationToken token) {
  auto url = CompleteUrl(kProfilePath);
  // The separator is ?fields= for the first field and a comma from then on: a and b c give
  // ?fields=a,b%20c. An empty list leaves the address without a query.
  for (auto separator = "?fields="; auto& field : fields) {
    url += std::exchange(separator, ",") + Http::UriUtil::Encode(field);
  }
  return Get<UserProfileData>(std::move(url), std::move(token));
}

Task<UserProfileData> UserProfileService::UpdateUserProfileAsync(std::string source, UserProfileData data,
                                                                 CancellationToken token) {
  // Inside a coroutine, so the ArgumentError comes out through the task when it is awaited.
  RequireData(data, "dataToUpdateUser", "UpdateUserProfileAsync");
  co_return co_await Put<UserProfileData>(CompleteUrl(kProfilePath), UpdateUserProfileRequestDto{source, data}, token);
}

Task<> UserProfileService::ValidateUserProfileAsync(UserProfileData data, CancellationToken token) {
  RequireData(data, "dataToValidateUser", "ValidateUserProfileAsync");
  co_await Post<void>(CompleteUrl(kProfilePath) + "/validate", ValidateUserProfileRequestDto{data}, token);
}

}  // namespace Common::Profile
