#pragma once
#include "base/Random.h"
#include "common/configurations/SegmentedOptionProvider.h"
#include "common/rewards/RewardRecords.h"
#include "farm/crop-master/rules/CropMasterData.h"

namespace Features::CropMaster {

struct PickReward {
  std::string TypeName;  ///< as the server calls it: "COINS"
  std::int32_t Value = 0, Index = 0;
  Common::RewardType Type{};  ///< follows from the name
  static void Describe(Fields<PickReward>& f);
};
struct MiniGamePickRewardProbabilityConfig {
  float Probability = 0;            ///< against the others of its range; hundredths count
  std::vector<PickReward> Rewards;  ///< in the order in which they are revealed
  static void Describe(Fields<MiniGamePickRewardProbabilityConfig>& f);
};
/// For these levels one of the lists is drawn.
struct MiniGamePickRewardLevelRangeConfig {
  std::vector<MiniGamePickRewardProbabilityConfig> ProbabilityConfigs;
  Common::MainMapLevelNumber StartLevel, EndLevel;
  static void Describe(Fields<MiniGamePickRewardLevelRangeConfig>& f);
};

struct CropMasterConfig : Common::SegmentedConfig {
  static constexpr auto ConfigId = "crop_master";
  static constexpr int CrateCount = 5;  ///< a perfect crate gives what a diamond one does

  std::vector<MiniGamePickRewardLevelRangeConfig> MiniGameConfigs;
  Common::CropType StartCrop{};
  std::vector<float> StarsThresholds;  ///< percent of the crop's stars, by CrateType
  std::vector<std::int32_t> MiniGamePicks;

  bool IsValid() const;
  /// The server has chosen it, and for now.
  bool HasActiveValue(double now) const { return IsActive(now) && !GetHash().empty(); }

  int GetStarsForCrate(CrateType crate, Common::CropType crop) const;
  int GetPicksForCrate(CrateType crate) const;
  /// None when no range has the level, or when nothing in it may come.
  const std::vector<PickReward>* DrawMiniGameRewards(Common::MainMapLevelNumber level, IRandom& random) const;

  /// Throws when the text is not such a configuration: also for an unknown prize, or with too few of them.
  static CropMasterConfig Parse(const std::string& text);
  static void Describe(Fields<CropMasterConfig>& f);
};

class CropMasterConfigProvider : public Common::SegmentedOptionProvider<CropMasterConfig> {
 public:
  using SegmentedOptionProvider::SegmentedOptionProvider;

 protected:
  CropMasterConfig Read(const JsonText& value) override { return CropMasterConfig::Parse(value.Text); }
};

int GetNumberOfLevelsInCrop(Common::CropType crop);
inline int GetCapNumberOfStarsInCrop(Common::CropType crop) { return GetNumberOfLevelsInCrop(crop) * 3; }

}  // namespace Features::CropMaster
