/*
 * Decides which price mode the player is in, which modes can be reached, and what levels cost in
 * the current one. A small table gives each mode its free round, unlock level and introduction
 * flag, and most questions are answered by looking there and then in the config or the player's
 * records. Changes of mode go through SetMode, which stores the choice and tells the listeners.
 * Costs are asked with CurrentMode, which falls back to the first mode while the feature is
 * inactive.
 */
#include "map/level-start/modes/ModesFacade.h"

#include "common/finance/RewardConversion.h"
#include "common/player/queries/LevelNumbers.h"
#include "common/player/records/TutorialRecords.h"
#include "engine/device/Preferences.h"
#include "map/level-start/api/LevelStartFlags.h"
#include "map/level-start/costs/GladeLevelCostUtils.h"

namespace Features::Modes {

using namespace Common;
using LevelCost::LevelCostByMode;

namespace {
/// The first mode needs neither a level nor an introduction.
struct GameModeInfo {
  RewardSkuId FreeRound;
  // Null here makes the unlock level 0; null in the next field makes the introduction count as
  // shown.
  std::int32_t ModesConfigData::* UnlockLevel = nullptr;
  bool TutorialFlags::* IsTutorialShown = nullptr;
};

const GameModeInfo& InfoOf(GamePriceMode mode) {
  // The mode's number is the index, so the rows must keep the order of the enum.
  static constexpr GameModeInfo kModes[] = {
      {RewardSkuId::FreeRoundsMode1},
      {RewardSkuId::FreeRoundsMode2, &ModesConfigData::Mode2Level, &TutorialFlags::TutorialMode2InfoComplete},
      {RewardSkuId::FreeRoundsMode3, &ModesConfigData::Mode3Level, &TutorialFlags::TutorialMode3InfoComplete},
  };
  // A negative mode turns into a huge size_t and is refused here too.
  if (size_t(mode) >= std::size(kModes)) throw Error("GamePriceMode " + ToText(mode) + " is not implemented");
  return kModes[size_t(mode)];
}

// Does no range check, so callers rule out the ends first.
GamePriceMode Beside(GamePriceMode mode, int step) { return GamePriceMode(int(mode) + step); }
}  // namespace

void ModesConfigData::Describe(Fields<ModesConfigData>& f) {
  f("openingLevelMode2", &ModesConfigData::Mode2Level);
  f("openingLevelMode3", &ModesConfigData::Mode3Level);
  f("tutorialVersion", &ModesConfigData::TutorialVersion);
  f("rewards", &ModesConfigData::Rewards);
}

Task<> ModesFacade::Initialize() {
  auto stored = GamePriceMode(Engine::Preferences::Current().GetInt(GamePriceModeKey));
  // A stored number that is not a known mode is ignored, and the first mode stays.
  if (std::ranges::count(kGamePriceModes, stored)) _chosenMode = stored;
  // Another user starts in the first mode, and SetMode also overwrites the choice stored on the
  // device.
  _userChanged = _use.Sessions->UserChanged.Subscribe(this, [this](auto&) { SetMode(GamePriceMode::Mode1); });
  return {};
}

bool ModesFacade::IsActive() const {
  return _use.Flags->IsActiveFeature(FeaturesID::NewGamePriceModesOpening) &&
         _use.Progress.LatestLevel() >= LevelToOpenModes && !_use.Config->CurrentValue()->GetHash().empty();
}

bool ModesFacade::IsModeOpened(GamePriceMode gameMode) const {
  auto level = GetLevelUnlockLevel(gameMode);
  // An unlock level of 0 lies below the first level, so such a mode is never open. That includes
  // Mode1, which has no unlock level.
  return level >= MainMapLevelNumber::First && _use.Progress.LatestLevel() >= level;
}

bool ModesFacade::IsPossibleToIncreaseMode() const {
  if (_chosenMode == GamePriceMode::Mode3) return false;
  auto next = Beside(_chosenMode, 1);
  // A mode whose introduction was seen stays within reach even if the config later raises its
  // level, say from 30 to 40 for a player at 35.
  return IsModeOpened(next) || IsModeTutorialShown(next);
}

void ModesFacade::IncreaseMode() {
  if (IsPossibleToIncreaseMode()) SetMode(Beside(_chosenMode, 1));
}

void ModesFacade::DecreaseMode() {
  if (IsPossibleToDecreaseMode()) SetMode(Beside(_chosenMode, -1));
}

void ModesFacade::SetMode(GamePriceMode gameMode) {
  // The new mode is in place and stored before the event, so listeners that ask for it get the new
  // one. The event is raised even if the mode is the same as before.
  _chosenMode = gameMode;
  auto& preferences = Engine::Preferences::Current();
  preferences.SetInt(GamePriceModeKey, int(gameMode));
  preferences.TrySave();
  ModeChanged();
}

MainMapLevelNumber ModesFacade::GetLevelUnlockLevel(GamePriceMode gameMode) const {
  auto level = InfoOf(gameMode).UnlockLevel;
  return MainMapLevelNumber(level ? (*_use.Config->CurrentValue()).*level : 0);
}

bool ModesFacade::IsModeTutorialShown(GamePriceMode gameMode) const {
  auto isShown = InfoOf(gameMode).IsTutorialShown;
  auto flags = _use.Tutorials->Get()->TutorialFlags;
  // Without a record of flags an introduction counts as not shown yet.
  return !isShown || (flags && (*flags).*isShown);
}

bool ModesFacade::CanShowTutorial(GamePriceMode gameMode) const {
  // Introductions come in order: that of Mode3 waits for that of Mode2. For Mode1 the first check
  // is already false, so the mode before it, which InfoOf would refuse, is never looked up.
  return IsModeOpened(gameMode) && !IsModeTutorialShown(gameMode) && IsModeTutorialShown(Beside(gameMode, -1));
}

GameModeRewardsContainer ModesFacade::GetRewardsForMode(GamePriceMode gameMode) const {
  // Rewards are filed under the id of the mode's free round; for Mode1, or without an entry, the
  // container stays empty.
  auto key = std::int32_t(ToSkuId(InfoOf(gameMode).FreeRound));
  auto config = _use.Config->CurrentValue();
  auto* reward = config->Rewards.Find(key);
  GameModeRewardsContainer rewards;
  if (gameMode == GamePriceMode::Mode1 || !reward) return rewards;
  rewards.RewardsData = GetRewardsData({{key, *reward}}, LevelCost::DefaultLevelCostInCredits, {});
  rewards.RewardListData.SkuId = key;
  rewards.RewardListData.SkuData = reward->SkuData;
  return rewards;
}

Ref<PriceWithAmount> ModesFacade::GetFreeRoundPriceForMode(GamePriceMode gameMode) const {
  return std::make_shared<PriceWithAmount>(InfoOf(gameMode).FreeRound, 1);
}

std::int64_t ModesFacade::GetFreeRounds(GamePriceMode gameMode) const {
  return _use.Wallet->Get()->Get(InfoOf(gameMode).FreeRound);
}

bool ModesFacade::IsFreeRoundDiscountActive() const {
  auto mode = CurrentMode();
  // Example: in Mode2 with no Mode2 rounds but three of Mode1 this is true; a single Mode2 round
  // makes it false.
  return mode != GamePriceMode::Mode1 &&
         _use.Flags->IsActiveFeature(FeaturesID::LevelCostWithFreeRoundDiscountEnabled) &&
         !HasFreeRoundsForMode(mode) && HasFreeRoundsForMode(GamePriceMode::Mode1);
}

LevelCostByMode ModesFacade::GetLevelModeCost(const CropLevelIndex& index) const {
  auto player = _use.Progress.Player->Get();
  // The tables are those of the player's present map, whichever level the index names.
  auto& tables = LevelCost::GetLevelCostConfig(_use.ProgressCosts->Config(), player->MapIndex);
  return LevelCost::TryGetLevelCost(tables, GetLevelNumber(*player, index), CurrentMode(), IsActive())
      .value_or(LevelCostByMode());
}

LevelCostByMode ModesFacade::GetGladeLevelModeCost(const CropGladeIndex& index) const {
  // The empty value stands in only when no cost is returned. A crop beyond the last range of the
  // table still throws LevelCostException.
  return LevelCost::TryGetGladeLevelCost(_use.GladeCosts->Config(), index, CurrentMode(), IsActive())
      .value_or(LevelCostByMode());
}

std::vector<LevelCost::Sku> ModesFacade::GetGladeRowPrizes(const CropGladeIndex& index) const {
  // The prizes don't depend on the mode.
  return LevelCost::GetGladeRowCompletedPrizes(_use.GladeCosts->Config(), index);
}

}  // namespace Features::Modes
