/*
 * Fetches the player's name, id and picture after the way of the login: a classic one asks the
 * Graph API, a limited one reads the profile that the SDK holds. Both ways end in the same two
 * storing methods, which skip what is missing.
 */
#include "session/account/facebook/FacebookGatherLoginInfoController.h"

#include <fmt/format.h>

#include "base/Timeout.h"
#include "base/WhenAll.h"
#include "engine/graphics/Picture.h"

namespace Common::Account {
namespace {
// Adds only the JSON names to the SDK's profile and no fields of its own, so StoreProfile can take
// it as the base type.
struct GraphProfile : Engine::FacebookProfile {
  static void Describe(Fields<GraphProfile>& f) {
    f("first_name", &GraphProfile::FirstName);
    f("id", &GraphProfile::UserId);
  }
};
}  // namespace

Task<> FacebookGatherLoginInfoController::Running(CancellationToken token) {
  bool isLimited = KindOfNewLogin(*_use.LimitedLogin) == FacebookLoginKind::Limited;
  try {
    // One time limit spans all the steps. What was stored before an error stays stored.
    co_await WithTimeout(isLimited ? GatherLimitedLoginInfo(token) : GatherClassicLoginInfo(token));
  } catch (const Error& error) {
    Logger().Warning(std::string("Can not gather facebook login info - ") + error.what());
  }
}

Task<> FacebookGatherLoginInfoController::GatherClassicLoginInfo(CancellationToken token) {
  // Both requests run together; the results keep the order of the list, profile first and picture
  // second.
  auto results = co_await WhenAll(TaskList(_use.Sdk->Request("me?fields=first_name,id", token),
                                           _use.Sdk->Request("/me/picture?width=256&height=256", token)));
  if (!results[0].Text.empty()) StoreProfile(ParseJson<GraphProfile>(results[0].Text));
  co_await StorePicture(results[1].Picture, token);
}

Task<> FacebookGatherLoginInfoController::GatherLimitedLoginInfo(CancellationToken token) {
  auto profile = _use.Sdk->CurrentProfile();
  if (!profile) co_return;
  StoreProfile(*profile);
  if (profile->ImageUrl.empty()) co_return;
  auto download = co_await _use.Sdk->DownloadPicture(profile->ImageUrl, token);
  // Only logged, because StorePicture passes over a missing picture.
  if (!download.Error.empty()) Logger().Error("[LimitedLogin] GetRequest " + download.Error);
  co_await StorePicture(download.Picture, token);
}

void FacebookGatherLoginInfoController::StoreProfile(const Engine::FacebookProfile& profile) {
  Update(*_use.Device, [&](UnsyncedData& device) {
    // An empty field keeps the old value: a profile with the id 42 and no name changes only the
    // id.
    if (!profile.FirstName.empty()) device.FacebookFirstName = profile.FirstName;
    if (!profile.UserId.empty()) device.FacebookId = profile.UserId;
  });
}

/// Awaited, so that a logout that follows finds the picture and deletes it.
Task<> FacebookGatherLoginInfoController::StorePicture(Ref<const Engine::Picture> picture, CancellationToken token) {
  if (!picture) co_return;
  Logger().Information(fmt::format("Facebook profile pictures loaded. Size:{}:{}", picture->Width, picture->Height));
  co_await _use.Pictures->SetImage(picture, token);
}

}  // namespace Common::Account
