#pragma once
#include "common/player/records/UnsyncedData.h"
#include "common/player/repositories/IRepository.h"
#include "session/account/ConnectingLoader.h"
#include "session/account/KeepsPayload.h"
#include "session/account/link/ConnectControllers.h"

namespace Common::Account {

struct EvaluateUserProgressPayload {
  Ref<IUserLoginRequest> LoginRequest;
  StackEntry NextState;
};

/// Notes that the device needs a force link when the identity belongs to another account, and goes on in any case.
class EvaluateUserProgressState : public KeepsPayload<State<EvaluateUserProgressPayload>> {
 public:
  EvaluateUserProgressState(Ref<IRepository<UnsyncedData>> device, Factory<EvaluateConnectController> evaluate,
                            Factory<LoaderController> loader)
      : _device(std::move(device)), _evaluate(std::move(evaluate)), _loader(std::move(loader)) {}

 protected:
  Task<StackInstruction> RunningForResult(CancellationToken token) override {
    ConnectingLoader loader(*this, _loader);
    std::optional<UserService::ConnectEvaluationResult> result;
    try {
      result = co_await Children().RunForQuickResult(_evaluate, Payload().LoginRequest, token);
    } catch (const Error&) {
      token.ThrowIfCancelled();
      Logger().Error("EvaluateConnectController exception", std::current_exception());
    }
    Update(*_device, [&](UnsyncedData& device) { device.IsForceLinkNeeded = result && !result->ConnectAvailable; });
    co_return Payload().NextState;
  }

 private:
  Ref<IRepository<UnsyncedData>> _device;
  Factory<EvaluateConnectController> _evaluate;
  Factory<LoaderController> _loader;
};

}  // namespace Common::Account
