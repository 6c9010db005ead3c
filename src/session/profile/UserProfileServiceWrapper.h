/*
 * Declares the keeper of the player's profile, which follows the user's sessions by itself.
 */
#pragma once
#include "base/Log.h"
#include "common/session/SessionFollower.h"
#include "session/profile/UserProfileService.h"
#include "session/profile/api/UserProfile.h"

namespace Common::Profile {

/// A newer fetch takes the place of one that still runs.
class UserProfileServiceWrapper : public Object, public IUserProfileServiceWrapper {
 public:
  UserProfileServiceWrapper(Ref<UserProfileService> service, Ref<IUserSessionNotifier> sessions);

  // Refers to the live profile, whose contents change with later fetches; copy it to keep a
  // snapshot.
  const ZebProfile& CurrentProfile() const override { return _profile; }
  Task<> FetchProfile() override;
  Task<> UpdateUserProfile(std::string contestPlayerName) override;

 private:
  void OnUserChanged();

  Ref<UserProfileService> _service;
  Ref<ILogger> _logger = GetLogger<UserProfileServiceWrapper>();
  ZebProfile _profile;
  CancellationSource _fetch, _user;
  // Declared after the fields that their callbacks use, so those are built before and destroyed
  // after the two followers.
  Subscription _userChanged;
  SessionFollower _sessions;
};

}  // namespace Common::Profile
