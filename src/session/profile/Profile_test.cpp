/*
 * Tests the profile client against a scripted HTTP service that records requests and plays back
 * answers. One case covers the address, the check for empty data, the body sent and both kinds of
 * refusal.
 */
#include <doctest/doctest.h>

#include "base/RunToEnd.h"
#include "net/http/ScriptedHttp.h"
#include "session/profile/UserProfileService.h"

using namespace Common::Profile;

TEST_CASE("the profile client escapes field names, sends no empty data and reads the service's refusals") {
  auto http = std::make_shared<Http::ScriptedHttp>();
  auto api = std::make_shared<UserProfileService>(std::make_shared<Common::ServerSideInfo>("https://host/"),
                                                  Http::AuthorizedHttpService{http});
  RunToEnd(api->GetUserProfileAsync({"firstName", "contest name"}, {}));
  CHECK(http->Requests[0].Url == "https://host/user-profile-service/v2/public/profile?fields=firstName,contest%20name");
  CHECK_THROWS_AS(RunToEnd(api->UpdateUserProfileAsync("game", {}, {})), ArgumentError);
  // Still the one request from the read above: the empty update failed before it reached HTTP.
  CHECK(http->Requests.size() == 1);

  // The value is JSON text with its own quotes, so it has to reach the body unchanged, not quoted
  // twice.
  UserProfileData name{{"firstName", {"\"?\""}}};
  http->Answers = {{400, {}, R"({"message":"bad name","code":7})"}, {400, {}, "<"}};
  CHECK_THROWS_WITH_AS(RunToEnd(api->ValidateUserProfileAsync(name, {})), "bad name", UserProfileApiResponseException);
  CHECK(http->Requests[1].Content->Content == R"({"data":{"firstName":"?"}})");
  // The second answer, a lone <, isn't JSON, so the failure is about the response and carries no
  // message of the service.
  CHECK_THROWS_AS(RunToEnd(api->ValidateUserProfileAsync(name, {})), Http::InvalidApiResponseException);
}
