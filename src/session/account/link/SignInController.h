#pragma once
#include "common/player/repositories/RuntimeData.h"
#include "framework/controllers/KeepsPayload.h"
#include "session/account/ConnectingLoader.h"
#include "session/compliance/api/AgeGate.h"
#include "session/login/api/UserService.h"

namespace Common::Account {

/// Logs in with a social account behind the loader "Connecting". Where the account has to know the player's age, the
/// question takes the loader's place for as long as the player needs.
class SignInController : public KeepsPayload<ControllerWithResult<Ref<IUserLoginRequest>, UserServiceResponse>> {
 public:
  struct Needs {
    Factory<LoginController> Login;
    Factory<LoaderController> Loader;
    Ref<Features::Compliance::IAgeGateUserInfoProvider> Age;
    Factory<Features::Compliance::AgeQuestionController> AgeQuestion;
    Ref<IRepository<RuntimeData>> Runtime;
  };
  explicit SignInController(Needs needs) : _use(std::move(needs)) {}

 protected:
  Task<UserServiceResponse> RunningForResult(CancellationToken token) override;

 private:
  Needs _use;
};

}  // namespace Common::Account
