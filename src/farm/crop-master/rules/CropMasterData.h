#pragma once
#include <array>
#include <vector>

#include "common/player/world/CropType.h"
#include "common/player/world/MainMapLevelNumber.h"
#include "common/rewards/Sku.h"

namespace Features::CropMaster {

enum class FeatureStatus {
  Disabled,           ///< switched off, or without a usable configuration
  Locked,             ///< it begins with a later crop
  Introduction,       ///< the player hasn't met the crate yet
  CropInProgress,     ///< the crop has levels that were never won
  AllLevelsFinished,  ///< the player has to choose between better stars and the prizes
  CropCompletion,     ///< plays for better stars; the crate waits on the map
  MiniGame,           ///< is picking prizes
  MiniGamePlayed,     ///< has the prizes; the next crop opens when the map is entered
  EndOfMaps,
};

/// The crates stand from the worst to the best. A perfect crate has all the stars of its crop; it looks like a diamond
/// one on the map.
enum class CrateType { LockedWooden, Wooden, Silver, Golden, Diamond, PerfectDiamond };
inline constexpr int kCrateTypes = 6;

enum class CompleteCropPopupOrigin { EndOfCrop, PlayerClick };

namespace CropMasterMiniGameConstants {
inline constexpr int MaxPicks = 15;  ///< also the number of places to pick from
}

/// What each crate of a crop costs in stars, and gives. By CrateType.
struct ProgressionConfig {
  std::array<int, kCrateTypes> Picks{}, StarsThresholds{};
  int PicksOf(CrateType crate) const { return Picks[size_t(crate)]; }
  int StarsFor(CrateType crate) const { return StarsThresholds[size_t(crate)]; }
  /// The best crate that so many stars reach.
  CrateType GetCrateByStars(int stars) const;
};

/// The crop of the latest level, as it stands.
struct CropProgressionData {
  CrateType Crate{};
  CropMaster::ProgressionConfig ProgressionConfig;
  int TotalEarnedStars = 0, StarsInCrop = 0;
  bool IsCropCompleted = false;
  Common::MainMapLevelNumber LatestLevel{0}, LatestCompletedLevel{0};
  int SupportExtraPicks = 0;
  bool CropContainsReplayedLevels = false;

  /// Counts the extra picks that the player holds. A crate without picks gets none of them.
  int GetPicksForCrate(CrateType crate) const;
};

struct MiniGameReward {
  int SortIndex = 0;   ///< prizes are revealed in this order, wherever the player taps
  int PickIndex = -1;  ///< the place that was tapped for it; -1: none yet
  Common::RewardSkuId Kind{};
  int Amount = 0;
  bool IsPicked() const { return PickIndex != -1; }
};

struct MiniGameData {
  Common::CropType CropType{};
  CrateType Crate{};
  int TotalEarnedStars = 0, PicksEarned = 0;
  std::vector<MiniGameReward> Rewards;
  bool VideoAdsWatched = false;

  int GetUserPicks() const;
  int GetPicksLeft() const { return PicksEarned - GetUserPicks(); }
  /// The places that no pick is earned for.
  int GetRemainingSlots() const { return CropMasterMiniGameConstants::MaxPicks - PicksEarned; }
  /// None for a place that has revealed nothing.
  const MiniGameReward* FindReward(int place) const;
};

CrateType GetVisualCrateType(CrateType crate);
/// The next crate that players see. The diamond crate is the last, and stays.
CrateType GetNextVisualCrate(CrateType crate);

}  // namespace Features::CropMaster
