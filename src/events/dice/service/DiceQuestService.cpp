#include "events/dice/service/DiceQuestService.h"

#include "base/FrameLoop.h"
#include "base/Guid.h"
#include "base/RaisedFlag.h"
#include "common/player/queries/UserQueries.h"

namespace Features::DiceQuest {

using Common::RewardSkuId;

bool DiceQuestEnergyToDiceConverter::Convert() {
  auto config = _data->EventConfig();
  if (!config || config->BarSize < 1) return false;
  Ref<Common::IPrice> bar = std::make_shared<Common::PriceWithAmount>(RewardSkuId::DiceQuestEnergy, config->BarSize);
  if (!_finance->IsEnough(*bar) || !_finance->Process(bar, Common::SkuChangeSource::DiceQuest, false)) return false;
  Ref<Common::IReward> dice =
      std::make_shared<Common::RewardWithAmount>(RewardSkuId::DiceQuestDice, config->DicePerBar);
  _finance->Process(dice, Common::SkuChangeSource::DiceQuest, false);
  _save->RequestSave();
  return true;
}

void DiceQuestService::SetState(DiceQuestServiceState state) {
  if (std::exchange(_state, state) != state) StateChanged();
}

void DiceQuestService::Initialize() {
  SetState(DiceQuestServiceState::Active);
  if (_use.Data->EventConfig() && _use.Data->IsTimeUp() && OwedPrizes().empty()) ResetRecord();

  _subscriptions.clear();
  _subscriptions.push_back(_use.Online->StatusChanged.Subscribe(this, [this](bool isOnline) {
    if (!isOnline) return;
    _logger->Information("OnUserOnlineStatusChanged");
    UpdateAndActivateDiceQuest().Forget();
  }));
  _subscriptions.push_back(_use.Lifecycle->ApplicationFocuses.Subscribe(this, [this](bool isInFront) {
    if (!isInFront) return;
    _logger->Information("OnApplicationFocuses");
    UpdateAndActivateDiceQuest().Forget();
  }));
  _subscriptions.push_back(_use.PlayerChange->Happened.Subscribe(this, [this] {
    _logger->Information("OnUserChanged");
    UpdateAndActivateDiceQuest().Forget();
  }));
  _subscriptions.push_back(_use.Pushes->DiceQuestBalanceUpdate.Subscribe(this, &DiceQuestService::OnBalancePushed));
  _use.Pushes->Initialize().Forget();
  _use.Analytics->UpdateAppearanceId();
  if (_use.Data->IsActivated()) _use.Energy->ConvertAllExtraEnergy();
  UpdateAndActivateDiceQuest().Forget();
}

void DiceQuestService::Dispose() {
  _subscriptions.clear();
  _use.Pushes->Dispose();
  std::exchange(_stopped, {}).Cancel();
  if (auto refresh = std::exchange(_refresh, std::nullopt)) refresh->Cancel();
  SetState(DiceQuestServiceState::Inactive);
}

void DiceQuestService::LookForNextRun() {
  // A run that the player hasn't been let into, since an answer was lost, is tried again.
  if (_state != DiceQuestServiceState::Active || (!_use.Data->IsTimeUp() && _use.Data->IsActivated())) return;
  UpdateAndActivateDiceQuest().Forget();
}

void DiceQuestService::OnBalancePushed(const DiceQuestMessageData& message) {
  // It never takes dice away: those that were won since are still on their way to the server.
  if (message.DiceBalance <= _use.Dice->Get()->DiceBalance) return;
  Common::Update(*_use.Dice, [&](auto& dice) { dice.DiceBalance = message.DiceBalance; });
  UpdateDiceQuestStatus({}).Forget();  // the message may be older than the latest throw
}

std::vector<CollectableReward> DiceQuestService::OwedPrizes() const {
  auto record = _use.Record->Get();
  return _use.Data->IsTimeUp() ? record->RewardsToCollect : record->UnansweredRewards;
}

Task<> DiceQuestService::UpdateAndActivateDiceQuest() {
  if (!_use.Online->IsOnline()) co_return;
  if (!OwedPrizes().empty()) {
    constexpr int kMostRefusals = 3;
    bool isAnswered = co_await CollectOwedPrizes(_stopped.Token());
    _refusals = OwedPrizes().empty() ? 0 : _refusals + isAnswered;
    // The next run makes them forgotten, so it waits for their answer, but not for ever for what is always refused.
    if (_use.Data->IsTimeUp() && !OwedPrizes().empty() && _refusals < kMostRefusals) co_return;
  }
  co_await UpdateDiceQuestStatus({});
  if (!_refresh || _refresh->IsCancelled() || !_use.Data->EventConfig() || _use.Data->IsActivated()) co_return;
  if (_use.Data->IsTimeUp()) co_return;  // the next run hasn't been told yet
  auto package = co_await _use.Network->Activate(_use.Data->CacheData(), _refresh->Token());
  TakeAnswer(package);  // without one the next refresh tries again
}

Task<bool> DiceQuestService::CollectOwedPrizes(CancellationToken token) {
  if (_isCollecting) co_return false;
  RaisedFlag collecting(_isCollecting);
  co_await WaitUntil([this] { return _use.Prizes->CanCollect(); }, token);
  using enum DiceQuestRewardType;
  bool areAnswered = true;
  for (auto [type, source] : {std::pair{TASK_REWARD, Common::SkuChangeSource::DiceQuestTaskCompleted},
                              {TILE_REWARD, Common::SkuChangeSource::DiceQuestTile}}) {
    auto owed = OwedPrizes();
    std::erase_if(owed, [type](auto& prize) { return prize.RewardType != type; });
    if (owed.empty()) continue;
    auto collected = co_await _use.Prizes->Collect(owed, source, token, true);
    areAnswered &= !collected.IsUnanswered;
    for (auto& prize : collected.Paid) {
      if (type == TASK_REWARD) _use.Analytics->SendTaskCompletion(_use.Prizes->Convert(prize.Rewards));
    }
  }
  co_return areAnswered;
}

void DiceQuestService::WelcomeToRun() {
  auto run = _use.Data->EventConfig();
  double start = run ? double(run->StartTs) / 1000 : 0;
  if (!run || !_use.Data->IsActivated() || DicePlayerOf(*_use.Player).ActivationTimestamp >= start) return;
  UpdateDicePlayer(*_use.Player, [&](auto& player) {
    player.IsLastShowUsed = player.StarterKitCollected = false;
    player.ActivationTimestamp = std::max(_use.Time->GetCurrentTime(), start);
  });
}

Task<NetworkResult> DiceQuestService::UpdateDiceQuestStatus(CancellationToken token) {
  if (_state == DiceQuestServiceState::Inactive) co_return {};
  auto isOwnFarm = [this] { return IsPlayerDataOfUser(*_use.Device->Get()); };
  if (!isOwnFarm()) co_await WaitUntil(isOwnFarm, GetLinkedToken(token, _stopped.Token()));
  if (_refresh) {
    _refresh->Cancel();
    _logger->Information("Getting state canceled");
  }
  auto own = CancellationSource();
  _refresh = own;
  _logger->Information("Request dice state");
  auto linked = CancellationSource::Linked({own.Token(), token});
  int known = _use.Data->AnswersCount();
  auto package = co_await _use.Network->UpdateState(_use.Data->CacheData(), linked.Token());
  if (package.IsSuccess() && known != _use.Data->AnswersCount()) co_return NetworkResult{.IsCompleted = true};
  co_return TakeAnswer(package);
}

NetworkResult DiceQuestService::TakeAnswer(const DiceQuestNetworkModule::StatePackage& package) {
  Http::LogNetworkPackage(*_logger, package);
  if (!package.IsSuccess()) return {.IsUnanswered = !package.HasServerError()};
  _isPlaceUnknown = false;
  _use.Data->UpdateConfig(*package.Response);
  WelcomeToRun();
  return {.IsCompleted = true};
}

Task<NetworkResult> DiceQuestService::ThrowDice(CancellationToken token) {
  const Common::PriceWithAmount die(RewardSkuId::DiceQuestDice, 1);
  auto before = _use.Data->UserProgress();
  if (!_use.Finance->IsEnough(die)) {
    _logger->Debug("Don't enough DiceQuestDice price:1, player has: " + std::to_string(before.DiceBalance));
    co_return {};
  }
  auto package = co_await _use.Network->Throw(_use.Data->CacheData(), NewGuid(), token);
  auto result = TakeAnswer(package);
  if (result.IsCompleted || token.IsCancelled()) co_return result;

  _isPlaceUnknown = result.IsUnanswered;
  if (_use.Data->IsTimeUp()) co_return result;  // asking may begin the next run, which makes owed prizes forgotten
  co_await UpdateDiceQuestStatus(token);
  auto now = _use.Data->UserProgress();
  bool hasMoved = now.TileId != before.TileId || now.LapId != before.LapId || now.TaskId != before.TaskId;
  if (!_isPlaceUnknown && hasMoved) result = {.IsCompleted = true};  // also when a later attempt has failed
  co_return result;
}

}  // namespace Features::DiceQuest
