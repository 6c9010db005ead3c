/*
 * Declares the gathering of Facebook profile data and a refresh that starts it only when needed.
 * The refresh looks at the picture cache alone, and runs the gathering as a child when that is
 * empty. Results go to the device's record and the picture service, not back to the caller.
 */
#pragma once
#include "common/player/records/UnsyncedData.h"
#include "common/player/repositories/IRepository.h"
#include "session/account/api/SignIn.h"
#include "session/account/facebook/FacebookAccount.h"
#include "session/account/facebook/FacebookLimitedLogin.h"

namespace Common::Account {

/// Stores the first name, the id and the picture of the Facebook player on the device. Never fails.
class FacebookGatherLoginInfoController : public Controller<> {
 public:
  struct Needs {
    Ref<Engine::IFacebookSdk> Sdk;
    Ref<IRepository<UnsyncedData>> Device;
    Ref<FacebookPictureService> Pictures;
    // Picks the way of gathering by the same rule as a new login.
    Ref<IFacebookLimitedLoginService> LimitedLogin;
  };
  explicit FacebookGatherLoginInfoController(Needs needs) : _use(std::move(needs)) {}

 protected:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<> Running(CancellationToken token) override;

 private:
  Task<> GatherClassicLoginInfo(CancellationToken token);
  // Needs no request for the name and id, only a download when the profile has an image address.
  Task<> GatherLimitedLoginInfo(CancellationToken token);
  void StoreProfile(const Engine::FacebookProfile& profile);
  Task<> StorePicture(Ref<const Engine::Picture> picture, CancellationToken token);

  Needs _use;
};

/// Gathers where no picture is cached.
class FacebookProfileRefreshControllerImplementation : public FacebookProfileRefreshController {
 public:
  FacebookProfileRefreshControllerImplementation(Ref<FacebookPictureService> pictures,
                                                 Factory<FacebookGatherLoginInfoController> gather)
      : _pictures(std::move(pictures)), _gather(std::move(gather)) {}

 protected:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<> Running(CancellationToken token) override {
    // With a cached picture the empty task ends the run at once, so the name and id aren't fetched
    // again either.
    return _pictures->ContainImage() ? Task<>() : Children().RunToDispose(_gather, {}, {.Token = std::move(token)});
  }

 private:
  Ref<FacebookPictureService> _pictures;
  Factory<FacebookGatherLoginInfoController> _gather;
};

}  // namespace Common::Account
