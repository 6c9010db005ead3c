#pragma once
#include "common/session/Session.h"
#include "net/http/ApiServiceBase.h"

namespace Common::Profile {

/// Values by the names of their fields.
using UserProfileData = std::map<std::string, JsonText, std::less<>>;

class UserProfileApiResponseException : public Http::ApiResponseException {
 public:
  UserProfileApiResponseException(Http::HttpResponse response, const std::string& message, std::int32_t code,
                                  JsonText data)
      : ApiResponseException(std::move(response), message), ErrorCode(code), ErrorData(std::move(data)) {}
  const std::int32_t ErrorCode;
  const JsonText ErrorData;
};

/// The client of the profile service. Empty data fails with ArgumentError before anything is sent.
class UserProfileService : public Http::ApiServiceBase {
 public:
  UserProfileService(Ref<ServerSideInfo> server, Http::AuthorizedHttpService http)
      : ApiServiceBase(server->SelectedBaseUrl + "user-profile-service/", std::move(http)) {}

  /// All fields where none is named.
  Task<UserProfileData> GetUserProfileAsync(const std::vector<std::string>& fields, CancellationToken token);
  /// The profile after the update. The source is the name of the application.
  Task<UserProfileData> UpdateUserProfileAsync(std::string source, UserProfileData data, CancellationToken token);
  /// Ends well when the service would accept the values.
  Task<> ValidateUserProfileAsync(UserProfileData data, CancellationToken token);

 private:
  void CheckStatus(const Http::HttpResponse& response) const override;
};

}  // namespace Common::Profile
