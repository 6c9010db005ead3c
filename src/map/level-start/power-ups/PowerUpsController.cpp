#include "map/level-start/power-ups/PowerUpsController.h"

#include "common/player/queries/TutorialQueries.h"
#include "map/level-start/api/LevelStartFlags.h"
#include "playfield/data/LevelQueries.h"

namespace Features::PowerUps {

using namespace Common;
using Playfield::Data::LevelPropertyBase;
using Playfield::Data::Extensions::GetLevelFeatures;

Task<> PowerUpsController::Initialize() {
  GrantInitialStock();
  _configChanged = _use.Config->OnChange([this](auto&) { GrantInitialStock(); });
  return {};
}

/// Until the player has used one of the first three power-ups, the stock grows with what the configuration grants. No
/// unit is granted twice and none is taken away.
void PowerUpsController::GrantInitialStock() {
  auto tutorials = _use.Tutorials->Get();
  if (tutorials->TutorialPowerUpRemoveCardsAtStartShown || tutorials->TutorialPowerUpClearPlayablesShown ||
      tutorials->TutorialPowerUpWildDropShown) {
    return;
  }
  auto& grants = FlagsOf(*tutorials).PowerUpsInitialStock;
  auto config = _use.Config->CurrentValue();
  auto wallet = _use.Wallet->Get();
  bool isAnyGranted = false;
  for (auto& powerUp : AllPowerUps()) {
    int initial = ((*config).*powerUp.Config).InitialAmount;
    auto held = wallet->Get(powerUp.Item);
    // A record from before the grants were noted holds its stock already.
    auto& granted = grants.try_emplace(ToText(powerUp.Type), int(std::min<std::int64_t>(held, initial))).first->second;
    if (granted >= initial) continue;
    wallet->Set(powerUp.Item, held + initial - std::exchange(granted, initial));
    isAnyGranted = true;
  }
  if (!isAnyGranted) return;
  _use.Wallet->Update(wallet);
  _use.Tutorials->Update(tutorials);
}

bool PowerUpsController::IsEnabledPowerUpsFeature() const {
  return _use.Flags->IsActiveFeature(FeaturesID::PowerUpFeature);
}

bool PowerUpsController::CanUsePowerUpsFeature(const LevelPropertyBase& level) const {
  if (!IsEnabledPowerUpsFeature()) return false;
  if (_use.Progress.LatestLevel() < GetOpeningLevel(PowerUpsType::RemoveCardsAtStart)) return false;
  return GetLevelFeatures(level).HasChallenge ||
         std::ranges::none_of(_use.TutorialLevels, [&](auto& lessons) { return lessons->IsTutorialLevel(level); });
}

LevelProposalPowerUpsRequest PowerUpsController::InitNewPowerUpRequest(const LevelPropertyBase& level) const {
  using enum PowerUpsType;
  auto features = GetLevelFeatures(level);
  auto first = features.HasCodeBreaker    ? RemoveCodeBreaker
               : features.HasAddonSuicide ? RemoveSuicide
               : features.HasAddonChanger ? RemoveValueChanger
                                          : RemoveCardsAtStart;
  return {{first, ClearPlayables, WildDrop}};
}

void PowerUpsController::UseSelectedPowerUps(Playfield::Data::StartLevelConfig& startLevelConfig) {
  for (auto type : PowerUpsSet(_use.Selection->GetSelectedPowerUps())) {
    if (_use.Finance->Process(GetPowerUpPrice(type, 1), SkuChangeSource::InLevel)) {
      startLevelConfig.*InfoOf(type).StartFlag = true;
    }
  }
}

bool PowerUpsController::IsEnabledTutorial(PowerUpsType type) const {
  auto latest = _use.Progress.LatestLevel();
  bool isItsTime = type == PowerUpsType::WildDrop ? latest >= GetOpeningLevel(type) : latest == GetOpeningLevel(type);
  return isItsTime && GetPowerUpAmount(*_use.Wallet->Get(), type) > 0 && IsEnabledPowerUpsFeature() &&
         !IsPowerUpTutorialShown(*_use.Tutorials->Get(), type);
}

}  // namespace Features::PowerUps
