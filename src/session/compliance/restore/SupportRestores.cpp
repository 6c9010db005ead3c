#include "session/compliance/restore/SupportRestores.h"

#include "common/player/queries/LevelNumbers.h"
#include "common/player/queries/PlayerQueries.h"
#include "common/player/queries/SetToLevel.h"
#include "common/player/world/MapIndex.h"

namespace Features::Compliance {

RestoreData SupportServiceRestoreProcessor::GetRestoreData(const Common::Bonus& bonus) const {
  auto player = _use.Player->Get();
  RestoreBalances balances{.Player = *player};
  balances.TurboMilliseconds =
      std::int64_t(std::max(player->DoubleHarvestEndTime - _use.Time->GetCurrentTime(), 0.) * 1000);
  if (auto season = _use.Season->Get()) balances.Gems = season->Gems;
  if (auto dice = _use.Dice->Get()) balances.Dice = dice->DiceBalance;
  if (auto deco = _use.DecoCurrency->Get()) balances.DecoCurrency = deco->DecoCurrency;
  if (_use.Pass->IsMyTrailReady()) {
    balances.TargetOfMilestone = [this](std::int32_t number) {
      auto milestone = _use.Milestones->GetMilestone(0, number - 1);
      return milestone ? milestone->Target : -1;
    };
  }
  return ConvertToRestoreData(bonus, balances);
}

static void MoveToLevel(Common::PlayerData& player, int number) {
  constexpr int kStarsPerLevel = 1;
  auto level = std::min(Common::MainMapLevelNumber(std::max(number, 1)), Common::GetMaxNumberOfProgressLevels(player));
  Common::SetProgressToLevel(player, player, level, kStarsPerLevel);
  Common::SetMapIndex(player, Common::GetMapIndexByCropIndex(player.LevelIndex.CropIndex));
}

void SupportServiceRestoreProcessor::ApplyRestore(const RestoreData& restore) const {
  Update(*_use.Unsynced, [](auto& device) { device.TriggerMetaDataSync = false; });
  auto process = [&](const auto& transaction) {
    auto kind = transaction->Kind;
    bool fliesFromPopup = !restore.IsPopupHidden() && std::ranges::count(kCustomAnimatedParticles, kind) &&
                          restore.IsAvailableToShow(kind);
    _use.Finance->Process(transaction, Common::SkuChangeSource::Restore, !fliesFromPopup);
  };
  std::ranges::for_each(restore.Rewards, process);
  std::ranges::for_each(restore.Prices, process);

  Update(*_use.Player, [&](Common::PlayerData& player) {
    if (restore.Data.HelpingHandLevels != -1) {
      player.LevelsWonSinceLastSupportHelpingHand = 0;
      player.SupportNumberOfHelpingHands = restore.Data.HelpingHandLevels;
    }
    if (restore.IsReloadRequired()) MoveToLevel(player, restore.Data.SetToProgressionLevel);
  });
  _use.Stream->SendAuthorized(WithRestoreFields(_use.Events->Create("gift_to_many"), restore));
}

Task<> SupportServiceRewardsController::Initialize() {
  GetLogger<SupportServiceRewardsController>()->Debug("[Support service] Initialize");
  _updated = _bonuses->OnBonusesUpdated.Subscribe(this, &SupportServiceRewardsController::UpdateRewards);
  // The record that takes the place of this one may have been paid already: what it is still owed comes again.
  _playerChanged = _player->Happened.Subscribe(this, [this] { _availableBonuses.clear(); });
  return {};
}

void SupportServiceRewardsController::UpdateRewards() {
  for (auto& bonus : _bonuses->GetBonusesByType(Common::BonusType::Restore)) {
    bool isKnown = std::ranges::count(_availableBonuses, bonus.Id, &Common::Bonus::Id);
    if (!isKnown) _availableBonuses.push_back(std::move(bonus));
  }
  if (!_availableBonuses.empty()) RestoreReceived();
}

Ref<const RestoreData> SupportServiceRewardsController::GetRestoreData() {
  for (; !_availableBonuses.empty(); _availableBonuses.pop_front()) {
    try {
      return std::make_shared<RestoreData>(_processor->GetRestoreData(_availableBonuses.front()));
    } catch (const JsonError&) {
      GetLogger<SupportServiceRewardsController>()->Warning(
          "[Support service] The restore " + std::to_string(_availableBonuses.front().Id) + " can't be read",
          std::current_exception());
    }
  }
  return nullptr;
}

void SupportServiceRewardsController::ApplyRestore(const RestoreData& restore) {
  if (!std::erase_if(_availableBonuses, [&](auto& bonus) { return bonus.Id == restore.BonusId; })) return;
  _processor->ApplyRestore(restore);
  _bonuses->CollectBonus(restore.BonusId);  // saves the player
}

}  // namespace Features::Compliance
