#pragma once
#include "base/FrameLoop.h"
#include "base/Timeout.h"
#include "common/player/records/UnsyncedData.h"
#include "common/player/repositories/IRepository.h"
#include "common/session/Session.h"
#include "framework/controllers/KeepsPayload.h"
#include "session/account/ConnectingLoader.h"
#include "session/account/link/ConnectControllers.h"
#include "session/compliance/api/AgeGate.h"

namespace Common::Account {

struct EvaluateUserProgressPayload {
  Ref<IUserLoginRequest> LoginRequest;
  StackEntry NextState;
};

/// Notes that the device needs a force link when the identity belongs to another account, and goes on in any case. The
/// service compares the identity with the device's guest, whose own login may be a slow one, or wait for the age.
class EvaluateUserProgressState : public KeepsPayload<State<EvaluateUserProgressPayload>> {
 public:
  struct Needs {
    Ref<IRepository<UnsyncedData>> Device;
    Ref<ILoginState> Login;
    Factory<EvaluateConnectController> Evaluate;
    Factory<LoaderController> Loader;
    Ref<Features::Compliance::IAgeGateUserInfoProvider> Age;
    Factory<Features::Compliance::AgeQuestionController> AgeQuestion;
  };
  explicit EvaluateUserProgressState(Needs needs) : _use(std::move(needs)) {}

 protected:
  Task<StackInstruction> RunningForResult(CancellationToken token) override {
    if (_use.Age->IsAgeRequired()) co_await Children().RunToDispose(_use.AgeQuestion, {}, {.Token = token});
    token.ThrowIfCancelled();
    ConnectingLoader loader(*this, _use.Loader);
    Deadline patience(kLongestWait, Clock::Scaled);
    co_await WaitUntil([&] { return _use.Login->IsLoggedIn() || patience.IsOver(); }, token);
    std::optional<UserService::ConnectEvaluationResult> result;
    try {
      result = co_await WithTimeout(Children().RunForQuickResult(_use.Evaluate, Payload().LoginRequest, token));
    } catch (const Error&) {
      token.ThrowIfCancelled();
      Logger().Error("EvaluateConnectController exception", std::current_exception());
    }
    Update(*_use.Device, [&](UnsyncedData& device) { device.IsForceLinkNeeded = result && !result->ConnectAvailable; });
    co_return Payload().NextState;
  }

 private:
  Needs _use;
};

}  // namespace Common::Account
