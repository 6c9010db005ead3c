#pragma once
#include "common/player/configs/SegmentedConfig.h"

namespace Features::WinStreak {

struct WinStreakMainConfigData : Common::SegmentedConfig {
  std::string Name;
  std::int32_t MinNode = 0;
  bool IsPermanent = false;
  /// The free carrots of a transition, by the carrots held: "0" to "5".
  std::map<std::string, std::int32_t> CarrotsToAddDictionary;

  /// 0: none.
  double GetEndTimestamp() const { return Raw ? Raw->GetEndTimestamp() : 0; }
  static void Describe(Fields<WinStreakMainConfigData>& f);
};
struct WinStreakCrmConfigData : WinStreakMainConfigData {
  static constexpr auto ConfigId = "win_streak";
  static void Describe(Fields<WinStreakCrmConfigData>& f);
};
struct WinStreakPermanentConfigData : WinStreakMainConfigData {
  static constexpr auto ConfigId = "win_streak_event";
  static void Describe(Fields<WinStreakPermanentConfigData>& f);
};

struct WinStreakConstraintsStagesData {
  std::int32_t MaxDeckCards = 0;         ///< taken from the bound of the stack
  std::int32_t ExtraPlayfieldCards = 0;  ///< added to the bound of the board
  static void Describe(Fields<WinStreakConstraintsStagesData>& f);
};
struct WinStreakConstraintsConfigData : Common::SegmentedConfig {
  static constexpr auto ConfigId = "win_streak_constraints";
  std::map<std::string, WinStreakConstraintsStagesData> Stages;  ///< by the carrots held
  static void Describe(Fields<WinStreakConstraintsConfigData>& f);
};

// These two are built in.

struct WinStreakRewardConfigData {
  int Progress;  ///< the carrots needed
  int CarrotCards, StreakCarrots;
};
struct WinStreakRewardsConfigData {
  std::vector<WinStreakRewardConfigData> Rewards{{1, 1, 0}, {2, 2, 0}, {3, 3, 0}, {4, 2, 1}, {5, 1, 2}};
};

struct WinStreakScopeConfigData {
  bool ShouldWorkOnMap = true, ShouldWorkOnGlade = false, ShouldWorkOnVip = false, ShouldWorkOnMastersLeague = true;
};

}  // namespace Features::WinStreak
