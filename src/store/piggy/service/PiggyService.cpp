#include "store/piggy/service/PiggyService.h"

#include "base/Guid.h"
#include "common/player/queries/CropQueries.h"
#include "common/player/queries/LevelNumbers.h"

namespace Features::Piggy {

template <class TRequest, class T>
static PiggyServiceResultPackage<T> ResultOf(const Http::NetworkPackage<TRequest, T>& package) {
  if (!package.IsSuccess()) return {PiggyServiceRequestResult::Failed};
  return {PiggyServiceRequestResult::Success, package.Response};
}

void PiggyService::Init() {
  _use.Pushes->Init().Forget();
  _subscriptions.clear();
  _subscriptions.push_back(_use.Online->StatusChanged.Subscribe(this, [this](bool isOnline) {
    if (isOnline) RequestUpdatePiggyStatus();
  }));
  _subscriptions.push_back(_use.Pushes->PiggyMessageDataReceived.Subscribe(this, &PiggyService::OnPush));
  _subscriptions.push_back(_use.PlayerChange->Happened.Subscribe(this, [this] {
    _refresh.Cancel();
    RequestUpdatePiggyStatus();
  }));
  _subscriptions.push_back(_use.Flags->OnUpdateFeatures.Subscribe(this, [this] { RequestUpdatePiggyStatus(); }));
  RequestUpdatePiggyStatus();
}

void PiggyService::Dispose() {
  _subscriptions.clear();
  _refresh.Cancel();
}

void PiggyService::OnPush(const PiggyMessageData& message) {
  if (!_use.Facade->IsPiggyFeatureEnabled()) return;
  Common::Update(*_use.Progress, [&](auto& record) { ModifyWithMessageData(record, message); });
}

Task<> PiggyService::UpdatePiggyStatus(CancellationToken token) {
  if (!_use.Facade->IsPiggyFeatureEnabled()) co_return;
  auto own = CancellationSource::Linked({token});
  std::exchange(_refresh, own).Cancel();
  auto package = co_await _use.Network->GetStatus(own.Token());
  token.ThrowIfCancelled();
  if (own.IsCancelled()) co_return;
  Http::LogNetworkPackage(*_logger, package);
  if (!package.IsSuccess()) co_return;
  Common::Update(*_use.Progress, [&](auto& record) { ModifyWithPiggyStatusResponse(record, *package.Response); });
}

Task<std::int32_t> PiggyService::GetCalculatedBalance(std::string levelEndedId, Playfield::Data::LevelEndedData level,
                                                      CancellationToken token) {
  auto package =
      co_await _use.Network->CalculateBalance({.LevelEndedId = std::move(levelEndedId),
                                               .Level = Common::GetCurrentLevel(*_use.Player->Get()).Number(),
                                               .Payout = level.TotalReward,
                                               .Mode = level.GameCostMode},
                                              token);
  Http::LogNetworkPackage(*_logger, package);
  co_return package.IsSuccess() ? package.Response->Balance : _use.Progress->Get()->Balance;
}

Task<PiggyServiceResultPackage<PiggyPromotionResponse>> PiggyService::GetPromotionDetails(CancellationToken token) {
  if (!_use.Facade->IsPiggyFeatureEnabled() || !_use.Facade->IsPiggyActive()) co_return {};
  auto package = co_await _use.Network->GetPromotionDetails(token);
  Http::LogNetworkPackage(*_logger, package, {PiggyServiceErrorCode::ConfigurationIsMissing});
  co_return ResultOf(package);
}

Task<PiggyServiceResultPackage<PiggyFreemiumCollectResponse>> PiggyService::CollectFreemium(CancellationToken token) {
  if (!_use.Facade->IsPiggyFreemiumFeatureEnabled() || !_use.Facade->IsPiggyActive()) co_return {};
  // Until they are granted or refused, the credits stay on offer: also after a refresh or a restart.
  Common::Update(*_use.Progress, [](auto& record) {
    record.IsFreemiumUnanswered = true;
    if (record.FreemiumReceipt.empty()) record.FreemiumReceipt = "piggy " + NewGuid();
  });
  if (!TryStore(*_use.Progress)) co_return {};
  auto package = co_await _use.Network->CollectFreemium(token);
  Http::LogNetworkPackage(*_logger, package);
  bool isNothingGiven = package.IsSuccess() && package.Response->CreditAmount <= 0;
  bool isRefused = package.HttpStatusCode == Http::NetworkHttpStatus::BadRequest ||
                   (package.ServerError && package.ServerError->Code != 0);
  if (isNothingGiven || isRefused) SettleFreemium();
  co_return ResultOf(package);
}

void PiggyService::SettleFreemium() {
  Common::Update(*_use.Progress, [](auto& record) {
    record.IsFreemiumUnanswered = record.IsFreemiumReady = false;
    record.FreemiumReceipt.clear();
  });
}

}  // namespace Features::Piggy
