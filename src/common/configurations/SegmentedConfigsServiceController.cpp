#include "common/configurations/SegmentedConfigsServiceController.h"

#include "base/FrameLoop.h"
#include "engine/app/Lifecycle.h"

namespace Common {

static constexpr double kDelayBeforeRequest = 1;

Task<> SegmentedConfigsServiceController::OnInitialize(CancellationToken) {
  Subscriptions().Attach(Engine::Lifecycle::Current().PauseChanged.Subscribe([this](bool isPaused) {
    if (!isPaused) _use.Service->UpdateRegistered();
  }));
  Subscriptions().Attach(
      _use.UserNotifier->UserChanged.Subscribe([this](const std::string& userId) { OnUserChanged(userId); }));
  co_return;
}

void SegmentedConfigsServiceController::OnUserChanged(const std::string& userId) {
  if (std::exchange(_userId, userId) != userId) _use.Service->UpdateConfigs();
  _use.Service->UpdateRegistered();
}

Task<> SegmentedConfigsServiceController::Running(CancellationToken token) {
  using State = RawSegmentedConfig::UpdateState;
  while (true) {
    if (std::ranges::any_of(_use.Service->GetConfigs(),
                            [](auto& config) { return config->State != State::Undefined; })) {
      co_await WaitUntil([this] { return MayAsk(); }, token);
      co_await Delay(kDelayBeforeRequest, token);
      if (!MayAsk()) continue;  // another user has signed in
      co_await SendRequest(token);
    }
    _use.Service->CheckForExpiredConfigs();
    co_await NextFrame(token, FramePoint::End);
  }
}

Task<> SegmentedConfigsServiceController::SendRequest(CancellationToken token) {
  auto device = _use.Unsynced->Get();
  _userId = device ? device->UserID : "";
  auto userId = _userId;
  if (auto answers = co_await _use.RequestSender->SendRequest(_use.Service->GetConfigs(), token)) {
    _use.Service->FetchResponse(userId, *answers);
  }
}

}  // namespace Common
