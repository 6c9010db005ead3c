#pragma once
#include <optional>

#include "common/player/configs/SegmentedConfig.h"
#include "common/rewards/RewardRecords.h"

namespace Features::Narrative {

enum class NarrativeEventType { Unknown, Puzzle, OneByOne };

struct NarrativeMilestoneDto {
  std::int32_t Index = 0;  ///< the energy at which it is reached
  Common::RewardMap RewardsDict;
  static void Describe(Fields<NarrativeMilestoneDto>& f);
};
using MilestoneList = std::vector<NarrativeMilestoneDto>;

/// One run of the story puzzle; another name is another run.
struct NarrativeConfigDto : Common::SegmentedConfig {
  static constexpr auto ConfigId = "narrative";

  std::string EventName;
  std::int32_t EnergyCap = 0;  ///< also the number of pieces
  std::string AssetKey, HeadlineEn, HeadlineDe;
  std::string DescriptionEn, DescriptionDe;  ///< the story: a line for each milestone, and a last one for the picture
  std::string NarrativeType;
  std::optional<MilestoneList> Milestones;
  Common::RewardMap FinalRewardsDict;
  static void Describe(Fields<NarrativeConfigDto>& f);
};

namespace NarrativeConfigValidator {
bool IsValid(const NarrativeConfigDto& configDto);
}

/// A valid configuration, with its gems rounded up to tens.
class NarrativeConfig {
 public:
  static Ref<const NarrativeConfig> CreateFromDto(NarrativeConfigDto dto);
  static int RoundUpToDozens(int amount) { return int((std::int64_t(amount) + 9) / 10 * 10); }

  const NarrativeConfigDto& Data() const { return _data; }
  const std::string& EventName() const { return _data.EventName; }
  const std::string& AssetKey() const { return _data.AssetKey; }
  int EnergyCap() const { return _data.EnergyCap; }
  NarrativeEventType EventType() const;
  const MilestoneList& Milestones() const { return *_data.Milestones; }
  NarrativeMilestoneDto FinalMilestone() const { return {EnergyCap(), _data.FinalRewardsDict}; }
  /// The milestones above `viewed` up to `balance`; at the cap the final one follows them.
  MilestoneList MilestonesReached(int viewed, int balance) const;

  // Gives the German title for a German locale, else the English one.
  const std::string& GetTitleByLanguage(std::string_view locale) const;
  /// The lines of the story that belong to MilestonesReached.
  std::string GetStoryByLanguage(std::string_view locale, int viewed, int balance) const;

 private:
  NarrativeConfigDto _data;
};

}  // namespace Features::Narrative
