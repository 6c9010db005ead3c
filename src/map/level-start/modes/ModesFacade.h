/*
 * Declares the price modes' config and the facade that answers for them. The facade holds one
 * piece of state of its own, the chosen mode; the rest is read afresh from the config, flags,
 * wallet and progress at each question. Initialize has to run before the stored choice counts and
 * before a change of user is noticed. The chosen mode and the current one differ while the feature
 * is inactive.
 */
#pragma once
#include "common/flags/ISegmentationProvider.h"
#include "common/player/configs/SegmentedConfig.h"
#include "common/session/Session.h"
#include "common/startup/Initialize.h"
#include "map/level-start/api/ICostOptionProvider.h"
#include "map/level-start/api/IModesFacade.h"
#include "map/level-start/costs/PlayerProgressNeeds.h"
#include "session/compliance/api/IPlayerTraces.h"

namespace Features::Modes {

/// The built-in default has no hash, which keeps the modes off.
struct ModesConfigData : Common::SegmentedConfig {
  static constexpr auto ConfigId = "new_game_modes_opening";
  std::int32_t Mode2Level = 0, Mode3Level = 0;  ///< from which they are open; 0: never
  std::int32_t TutorialVersion = 0;
  // The key is the number of the free round's id, as GetRewardsForMode looks it up.
  Common::RewardMap Rewards;  ///< of the introductions, by the mode's kind of free round
  static void Describe(Fields<ModesConfigData>& f);
};

/// The chosen mode stays on the device, in its preferences, until another user plays there.
class ModesFacade : public Object,
                    public IModesFacade,
                    public Common::IBootstrapInitialize,
                    public Compliance::IPlayerTraces {
 public:
  // The stored choice is found by this name; with another one players would start in the first
  // mode again.
  static constexpr auto GamePriceModeKey = "game_mode_type";
  // Holds for the feature as a whole. With Mode2Level at 10, a player at level 15 has reached
  // Mode2 but still plays and pays in Mode1.
  static constexpr Common::MainMapLevelNumber LevelToOpenModes{19};

  struct Needs {
    PlayerProgressNeeds Progress;
    Ref<Common::IRepository<Common::ITutorialDataPart>> Tutorials;
    Ref<Common::IRepository<Common::IWalletDataPart>> Wallet;
    Ref<LevelCost::ICostOptionProvider<LevelCost::ProgressLevelsCostConfig>> ProgressCosts;
    Ref<LevelCost::ICostOptionProvider<LevelCost::GladeLevelsCostConfig>> GladeCosts;
    Ref<Common::IOptionsMonitor<ModesConfigData>> Config;
    Ref<Common::ISegmentationProvider> Flags;
    Ref<Common::IUserSessionNotifier> Sessions;
  };
  explicit ModesFacade(Needs needs) : _use(std::move(needs)) {}

  Task<> Initialize() override;
  // Sets the member directly, so no ModeChanged is raised.
  void Erase() override { _chosenMode = GamePriceMode::Mode1; }

  bool IsActive() const override;
  // The choice is kept while the feature is inactive and takes effect again once it is active.
  GamePriceMode CurrentMode() const override { return IsActive() ? _chosenMode : GamePriceMode::Mode1; }
  bool IsPossibleToIncreaseMode() const override;
  // Goes by the chosen mode, not the current one, as its counterpart for increasing does.
  bool IsPossibleToDecreaseMode() const override { return _chosenMode != GamePriceMode::Mode1; }
  void IncreaseMode() override;
  void DecreaseMode() override;
  void SetMode(GamePriceMode gameMode) override;

  int ModeTutorialVersion() const override { return _use.Config->CurrentValue()->TutorialVersion; }
  // Gives level 0 for Mode1, and for a mode the config leaves closed.
  Common::MainMapLevelNumber GetLevelUnlockLevel(GamePriceMode gameMode) const override;
  bool IsModeTutorialShown(GamePriceMode gameMode) const override;
  bool CanShowTutorial(GamePriceMode gameMode) const override;
  GameModeRewardsContainer GetRewardsForMode(GamePriceMode gameMode) const override;

  Ref<Common::PriceWithAmount> GetFreeRoundPriceForMode(GamePriceMode gameMode) const override;
  // Counts the rounds of the current mode, so Mode1 rounds while the feature is inactive.
  std::int64_t GetFreeRounds() const override { return GetFreeRounds(CurrentMode()); }
  bool HasFreeRoundsForMode(GamePriceMode gameMode) const override { return GetFreeRounds(gameMode) > 0; }
  bool IsFreeRoundDiscountActive() const override;

  LevelCost::LevelCostByMode GetLevelModeCost(const Common::CropLevelIndex& index) const override;
  LevelCost::LevelCostByMode GetGladeLevelModeCost(const Common::CropGladeIndex& index) const override;
  std::vector<LevelCost::Sku> GetGladeRowPrizes(const Common::CropGladeIndex& index) const override;

 private:
  // Compares levels only; whether the feature is active is a separate question.
  bool IsModeOpened(GamePriceMode gameMode) const;
  std::int64_t GetFreeRounds(GamePriceMode gameMode) const;

  Needs _use;
  // May only hold a known mode, since the lookups throw for others.
  GamePriceMode _chosenMode = GamePriceMode::Mode1;
  // Kept as a member because its callback uses this object.
  Subscription _userChanged;
};

}  // namespace Features::Modes
