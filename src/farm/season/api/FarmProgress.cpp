#include "farm/season/api/FarmProgress.h"

#include "base/Fields.h"
#include "common/numbers/ScientificNotation.h"
#include "common/rewards/Sku.h"

namespace Features::Farm {

void FarmEndChapterRewardData::Describe(Fields<FarmEndChapterRewardData>& f) {
  f("SeasonId", &FarmEndChapterRewardData::SeasonId);
  f("ChapterId", &FarmEndChapterRewardData::ChapterId);
  f("RecompletionLoopCount", &FarmEndChapterRewardData::RecompletionLoopCount);
  f("BiEventSourceUuid", &FarmEndChapterRewardData::BiEventSourceUuid);
  f("rewards", &FarmEndChapterRewardData::CompleteRewards);
  f("total_task", &FarmEndChapterRewardData::TotalTasks);
}
void FarmExchangeData::Describe(Fields<FarmExchangeData>& f) { f("rewards", &FarmExchangeData::ExchangeRewards); }

void Apply(SeasonProgress& response, const FarmCompleteTaskResponse& answer) {
  response.CurrentChapter = answer.CurrentChapter;
  response.Gems = answer.Gems;
  response.BiEventSourceUuid = answer.BiEventSourceUuid;
}
void Apply(SeasonProgress& response, const FarmSetTaskSkinResponse& answer) {
  response.ChapterTaskSkins = answer.ChapterTaskSkins;
  response.CurrentChapter = answer.CurrentChapter;
}
void Apply(SeasonProgress& response, const FarmClaimChapterRewardsResponse& answer) {
  response.CurrentChapter = answer.NextChapter;
}
void Apply(SeasonProgress& response, const FarmDecoPlaceResponse& answer) { response.Decorations = answer.Decorations; }

Common::DecorationData* GetDecoration(SeasonProgress& response, std::int32_t decoId) {
  auto found = std::ranges::find(response.Decorations, decoId, &Common::DecorationData::DecorationId);
  return found == response.Decorations.end() ? nullptr : &*found;
}

Common::DecorationData& AddDecoration(SeasonProgress& response, std::int32_t decoId) {
  auto& added = response.Decorations.emplace_back();
  added.DecorationId = decoId;
  return added;
}

bool IsDecorationPlaced(const SeasonProgress& response, std::int32_t decoId) {
  auto found = std::ranges::find(response.Decorations, decoId, &Common::DecorationData::DecorationId);
  return found != response.Decorations.end() && found->State == Common::DecorationState::Placed;
}

bool IsRecompleteAvailable(const SeasonProgress& response) {
  auto& chapter = response.CurrentChapter;
  return chapter && chapter->ChapterId == response.ChaptersCount &&
         chapter->State == Common::FarmChapterState::Completed;
}

int GetCompletedTasksAmount(const Common::FarmChapterData& data) {
  return int(std::ranges::count_if(data.Tasks, [](auto& task) {
    return task.State == Common::FarmTaskState::Completed || task.State == Common::FarmTaskState::SkinChoice;
  }));
}

std::string MyFarmGrandPrizeDynamicFieldDataProvider::GetContent(const std::string&) const {
  std::int32_t credits = 0;
  if (auto progress = _progress->Get()) {
    auto& prize = progress->SeasonCompleteRewards;
    auto found = std::ranges::find(prize, std::int32_t(Common::SkuId::Credits), &Common::RewardListData::SkuId);
    if (found != prize.end()) credits = found->SkuData.Amount;
  }
  return Common::ScientificNotation::SetScientificNotationString(credits);
}

}  // namespace Features::Farm
