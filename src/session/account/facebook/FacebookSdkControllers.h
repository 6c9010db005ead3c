#pragma once
#include "common/lifecycle/IApplicationLifecycleNotifier.h"
#include "common/player/records/UnsyncedData.h"
#include "common/player/repositories/IRepository.h"
#include "session/account/facebook/FacebookAccount.h"
#include "session/account/facebook/FacebookLimitedLogin.h"
#include "session/login/api/Session.h"

namespace Common::Account {

class FacebookIsNotInitializedException : public Error {
 public:
  FacebookIsNotInitializedException() : Error("Facebook is not initialized") {}
};

/// Initializes the SDK where that is still to do, and reports the application's activation.
class FacebookInitController : public Controller<> {
 public:
  explicit FacebookInitController(Ref<Engine::IFacebookSdk> sdk) : _sdk(std::move(sdk)) {}

 protected:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> Running(CancellationToken token) override;

 private:
  Ref<Engine::IFacebookSdk> _sdk;
};

/// Facebook's share of the start of the services. Keeps the SDK's tracking in step with the privacy policy, and logs
/// out of a Facebook login that never reached the player's account.
class FacebookStartController : public Controller<> {
 public:
  struct Needs {
    Factory<FacebookInitController> Init;
    Ref<Engine::IFacebookSdk> Sdk;
    Ref<IPrivacyPolicyFacade> Policy;
    Ref<IRepository<UnsyncedData>> Device;
    Ref<FacebookPictureService> Pictures;
  };
  explicit FacebookStartController(Needs needs) : _use(std::move(needs)) {}

 protected:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<> Running(CancellationToken token) override;

 private:
  void PrivacyUpdate();

  Needs _use;
};

enum class FacebookLoginStatus { Success, FailedWithTimeout, CanceledByUser, FailedWithError };

struct FacebookLoginResult {
  FacebookLoginStatus Status;
  std::string Token = {};  ///< of the kind of login that was asked for
};

/// One login with the SDK. Every outcome is a status; a cancelled run counts as a time-out.
class FacebookLoginController : public ControllerWithResult<FacebookLoginKind, FacebookLoginResult> {
 public:
  /// Time in which the player sees the SDK's screen or another application doesn't count.
  static constexpr double TimeOutSec = 5;
  FacebookLoginController(Ref<Engine::IFacebookSdk> sdk, Ref<IApplicationLifecycleNotifier> lifecycle)
      : _sdk(std::move(sdk)), _lifecycleNotifier(std::move(lifecycle)) {}

 protected:
  Task<> OnInitialize(FacebookLoginKind kind, CancellationToken token) override;
  Task<FacebookLoginResult> RunningForResult(CancellationToken token) override;

 private:
  Task<> TimeOutCancelInForeground(CancellationSource login);

  Ref<Engine::IFacebookSdk> _sdk;
  Ref<IApplicationLifecycleNotifier> _lifecycleNotifier;
  FacebookLoginKind _kind{};
  bool _isInForeground = true;
};

}  // namespace Common::Account
