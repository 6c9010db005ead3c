#include "farm/season/api/FarmMessages.h"

#include "base/Fields.h"

namespace Features::Farm {

void FarmChapterHistoryData::Describe(Fields<FarmChapterHistoryData>& f) {
  f("chapterId", &FarmChapterHistoryData::ChapterId);
  f("completionCount", &FarmChapterHistoryData::CompletionCount);
}
void FarmSeasonHistoryData::Describe(Fields<FarmSeasonHistoryData>& f) {
  f("seasonId", &FarmSeasonHistoryData::SeasonId);
  f("completionCount", &FarmSeasonHistoryData::CompletionCount);
  f("chaptersCount", &FarmSeasonHistoryData::ChaptersCount);
  f("chapters", &FarmSeasonHistoryData::Chapters);
}
void FarmHistoryResponse::Describe(Fields<FarmHistoryResponse>& f) { f("seasons", &FarmHistoryResponse::Seasons); }

void FarmCompleteTaskRequest::Describe(Fields<FarmCompleteTaskRequest>& f) {
  f("taskId", &FarmCompleteTaskRequest::TaskId);
}
void FarmCompleteTaskResponse::Describe(Fields<FarmCompleteTaskResponse>& f) {
  f("currentChapter", &FarmCompleteTaskResponse::CurrentChapter);
  f("gemsAmount", &FarmCompleteTaskResponse::Gems);
  f("biEventSourceUuid", &FarmCompleteTaskResponse::BiEventSourceUuid);
}
void FarmSetTaskSkinRequest::Describe(Fields<FarmSetTaskSkinRequest>& f) {
  f("taskId", &FarmSetTaskSkinRequest::TaskId);
  f("skinId", &FarmSetTaskSkinRequest::SkinId);
}
void FarmSetTaskSkinResponse::Describe(Fields<FarmSetTaskSkinResponse>& f) {
  f("chapterTaskSkins", &FarmSetTaskSkinResponse::ChapterTaskSkins);
  f("currentChapter", &FarmSetTaskSkinResponse::CurrentChapter);
}
void FarmClaimChapterRewardsResponse::Describe(Fields<FarmClaimChapterRewardsResponse>& f) {
  f("nextChapter", &FarmClaimChapterRewardsResponse::NextChapter);
}
void FarmDecoPlaceRequest::Describe(Fields<FarmDecoPlaceRequest>& f) { f("decoIds", &FarmDecoPlaceRequest::DecoIds); }
void FarmDecoPlaceResponse::Describe(Fields<FarmDecoPlaceResponse>& f) {
  f("decoItems", &FarmDecoPlaceResponse::Decorations);
}
void FarmGemsExchangeResponse::Describe(Fields<FarmGemsExchangeResponse>& f) {
  f("rewards", &FarmGemsExchangeResponse::Rewards);
}
void FarmSetNameRequest::Describe(Fields<FarmSetNameRequest>& f) { f("name", &FarmSetNameRequest::Name); }

}  // namespace Features::Farm
