/*
 * Turns the narrative data from the server into a rounded configuration and works out what a
 * player's progress has earned. IsValid has to pass before CreateFromDto, which needs the
 * milestones to be present. Rewards and story lines are picked by the same window, above the
 * viewed energy and up to the balance, so that the two match.
 */
#include "events/narrative/config/NarrativeConfig.h"

#include <ranges>

#include "common/regions/LanguageHelper.h"
#include "common/rewards/Sku.h"

namespace Features::Narrative {

using namespace Common;

void NarrativeMilestoneDto::Describe(Fields<NarrativeMilestoneDto>& f) {
  f("pieceId", &NarrativeMilestoneDto::Index);
  f("rewards", &NarrativeMilestoneDto::RewardsDict);
}

// Several keys differ from their members, such as "narrativeAmount" for the cap, so a renamed
// member must keep its key.
void NarrativeConfigDto::Describe(Fields<NarrativeConfigDto>& f) {
  f("eventName", &NarrativeConfigDto::EventName);
  f("narrativeAmount", &NarrativeConfigDto::EnergyCap);
  f("assetKey", &NarrativeConfigDto::AssetKey);
  f("headlineEn", &NarrativeConfigDto::HeadlineEn);
  f("headlineDe", &NarrativeConfigDto::HeadlineDe);
  f("descriptionEn", &NarrativeConfigDto::DescriptionEn);
  f("descriptionDe", &NarrativeConfigDto::DescriptionDe);
  f("eventType", &NarrativeConfigDto::NarrativeType);
  f("pieceRewards", &NarrativeConfigDto::Milestones);
  f("finalRewards", &NarrativeConfigDto::FinalRewardsDict);
}

// The milestones only have to be present; an empty list passes and leaves just the final rewards.
bool NarrativeConfigValidator::IsValid(const NarrativeConfigDto& configDto) {
  return !configDto.EventName.empty() && !configDto.AssetKey.empty() && !configDto.NarrativeType.empty() &&
         configDto.Milestones && !configDto.FinalRewardsDict.empty();
}

Ref<const NarrativeConfig> NarrativeConfig::CreateFromDto(NarrativeConfigDto dto) {
  // An amount of 41 becomes 50, and 40 stays 40. Rounding twice changes nothing, so a
  // configuration can be rebuilt from its own data.
  auto roundGems = [](RewardMap& rewards) {
    if (auto* gems = rewards.Find(int(SkuId::Gems))) gems->SkuData.Amount = RoundUpToDozens(gems->SkuData.Amount);
  };
  roundGems(dto.FinalRewardsDict);
  for (auto& milestone : dto.Milestones.value()) roundGems(milestone.RewardsDict);
  auto config = std::make_shared<NarrativeConfig>();
  config->_data = std::move(dto);
  return config;
}

NarrativeEventType NarrativeConfig::EventType() const {
  if (_data.NarrativeType == "PUZZLE") return NarrativeEventType::Puzzle;
  return _data.NarrativeType == "ONE_BY_ONE" ? NarrativeEventType::OneByOne : NarrativeEventType::Unknown;
}

// With milestones at 3, 6 and 10, a cap of 10, 3 viewed and a balance of 10, this gives 6, 10 and
// then the final one. Once 10 are viewed it gives none.
MilestoneList NarrativeConfig::MilestonesReached(int viewed, int balance) const {
  auto reached = Milestones();
  std::erase_if(reached, [=](auto& milestone) { return milestone.Index <= viewed || milestone.Index > balance; });
  if (viewed < balance && balance == EnergyCap()) reached.push_back(FinalMilestone());
  return reached;
}

static bool IsGerman(std::string_view locale) {
  return LanguageHelper::GetLanguageFromISOFormat(locale) == SystemLanguage::German;
}

const std::string& NarrativeConfig::GetTitleByLanguage(std::string_view locale) const {
  return IsGerman(locale) ? _data.HeadlineDe : _data.HeadlineEn;
}

std::string NarrativeConfig::GetStoryByLanguage(std::string_view locale, int viewed, int balance) const {
  std::string story;
  size_t number = 0;
  for (auto line : std::views::split(IsGerman(locale) ? _data.DescriptionDe : _data.DescriptionEn, '\n')) {
    // Lines pair with milestones by position, and those past the last milestone take the cap. With
    // milestones at 5 and 10, a cap of 12, 5 viewed and a balance of 12, the second and third
    // lines are joined.
    int energy = number < Milestones().size() ? Milestones()[number].Index : EnergyCap();
    ++number;
    if (energy > viewed && energy <= balance) story.append(story.empty() ? "" : " ").append(std::string_view(line));
  }
  return story;
}

}  // namespace Features::Narrative
