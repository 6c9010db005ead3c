#include "common/configurations/SegmentedConfigsServiceController.h"

#include "base/FrameLoop.h"
#include "engine/app/Lifecycle.h"

namespace Common {

static constexpr double kDelayBeforeRequest = 1;

Task<> SegmentedConfigsServiceController::OnInitialize(CancellationToken) {
  Subscriptions().Attach(Engine::Lifecycle::Current().PauseChanged.Subscribe([this](bool isPaused) {
    if (!isPaused) _service->UpdateRegistered();
  }));
  Subscriptions().Attach(
      _userNotifier->UserChanged.Subscribe([this](const std::string& userId) { OnUserChanged(userId); }));
  co_return;
}

void SegmentedConfigsServiceController::OnUserChanged(const std::string& userId) {
  if (userId != _userId) _service->UpdateConfigs();
  _service->UpdateRegistered();
}

Task<> SegmentedConfigsServiceController::Running(CancellationToken token) {
  using State = RawSegmentedConfig::UpdateState;
  while (true) {
    if (std::ranges::any_of(_service->GetConfigs(), [](auto& config) { return config->State != State::Undefined; })) {
      co_await WaitUntil([this] { return _login->IsLoggedIn(); }, token);
      co_await Delay(kDelayBeforeRequest, token);
      co_await SendRequest(token);
    }
    _service->CheckForExpiredConfigs();
    co_await NextFrame(token, FramePoint::End);
  }
}

Task<> SegmentedConfigsServiceController::SendRequest(CancellationToken token) {
  auto device = _unsyncedData->Get();
  _userId = device ? device->UserID : "";
  auto userId = _userId;
  if (auto answers = co_await _requestSender->SendRequest(_service->GetConfigs(), token)) {
    _service->FetchResponse(userId, *answers);
  }
}

}  // namespace Common
