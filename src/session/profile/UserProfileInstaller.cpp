/*
 * Binds the profile client and its wrapper, and has the profile fetched again at each entry to the
 * map.
 */
#include "session/profile/UserProfileInstaller.h"

#include "map/scene/api/MapEntry.h"
#include "session/profile/UserProfileServiceWrapper.h"

namespace Common::Profile {
namespace {
class UserProfileServiceUpdateController : public Features::Map::SingleTimeActionBaseController {
 public:
  explicit UserProfileServiceUpdateController(Ref<IUserProfileServiceWrapper> profile) : _profile(std::move(profile)) {}

 private:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<> Running(CancellationToken) override {
    // Not awaited, so a slow profile service doesn't hold up the map; the outcome shows in
    // CurrentProfile.
    _profile->FetchProfile().Forget();
    return {};
  }

  Ref<IUserProfileServiceWrapper> _profile;
};
}  // namespace

void InstallUserProfile(Container& container) {
  container.Bind<UserProfileService>().Single();
  container.Bind<UserProfileServiceUpdateController>().Joins<Features::Map::MapEntryUpdates>();
  // The wrapper subscribes to users and sessions in its constructor. Built on first use, it would
  // miss those announced earlier.
  container.Bind<UserProfileServiceWrapper>().As<IUserProfileServiceWrapper>().Eager();
}

}  // namespace Common::Profile
