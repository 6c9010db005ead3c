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
  f("receipt", &FarmEndChapterRewardData::Receipt);
}
void FarmExchangeData::Describe(Fields<FarmExchangeData>& f) {
  f("rewards", &FarmExchangeData::ExchangeRewards);
  f("isUnanswered", &FarmExchangeData::IsUnanswered);
  f("seasonId", &FarmExchangeData::SeasonId);
  f("gems", &FarmExchangeData::Gems);
  f("receipt", &FarmExchangeData::Receipt);
}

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

Ref<SeasonProgress> GetPlayedSeason(SeasonProgressRepository& repository) {
  auto progress = repository.Get();
  return progress && progress->CurrentChapter ? progress : nullptr;
}

std::optional<Common::FarmTaskData> FindTask(const Common::FarmChapterData& chapter, Common::FarmTaskState state) {
  auto found = std::ranges::find(chapter.Tasks, state, &Common::FarmTaskData::State);
  return found == chapter.Tasks.end() ? std::nullopt : std::optional(*found);
}

bool IsBuilt(const Common::FarmTaskData& task) {
  return task.State == Common::FarmTaskState::Completed || task.State == Common::FarmTaskState::SkinChoice;
}

int GetCompletedTasksAmount(const Common::FarmChapterData& data) {
  return int(std::ranges::count_if(data.Tasks, IsBuilt));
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
