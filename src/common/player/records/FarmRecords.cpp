/*
 * Ties the farm season records to their JSON keys. The season response is the root and reaches
 * chapters, tasks, skins and decorations through its members, each with its own Describe. Keys and
 * member names drift apart in several places, so look up a JSON field by its key string here and
 * not by the member's name.
 */
#include "common/player/records/FarmRecords.h"

namespace Common {

void FarmTaskData::Describe(Fields<FarmTaskData>& f) {
  f("taskId", &FarmTaskData::TaskId);
  f("price", &FarmTaskData::Price);
  f("state", &FarmTaskData::State);
  f("availableTaskSkins", &FarmTaskData::AvailableSkins);
}
void FarmChapterData::Describe(Fields<FarmChapterData>& f) {
  f("chapterId", &FarmChapterData::ChapterId);
  f("state", &FarmChapterData::State);
  f("tasks", &FarmChapterData::Tasks);
  // The chapter's own rewards; the season's rewards use the key grandPrize instead.
  f("rewards", &FarmChapterData::CompleteRewards);
}
void FarmTaskSkinData::Describe(Fields<FarmTaskSkinData>& f) {
  f("chapterId", &FarmTaskSkinData::ChapterId);
  f("taskId", &FarmTaskSkinData::TaskId);
  f("skinId", &FarmTaskSkinData::SkinId);
}
void DecorationData::Describe(Fields<DecorationData>& f) {
  // Uses the short key decoId, as the deco store items do, for a member called DecorationId.
  f("decoId", &DecorationData::DecorationId);
  f("state", &DecorationData::State);
}
void FarmSeasonProgressResponse::Describe(Fields<FarmSeasonProgressResponse>& f) {
  f("seasonId", &FarmSeasonProgressResponse::SeasonId);
  // The key does not tell the unit; the member's name adds it with Ms.
  f("seasonEndDate", &FarmSeasonProgressResponse::SeasonEndDateMs);
  f("state", &FarmSeasonProgressResponse::SeasonState);
  f("gemsAmount", &FarmSeasonProgressResponse::Gems);
  f("chaptersCount", &FarmSeasonProgressResponse::ChaptersCount);
  f("recompletionLoopCount", &FarmSeasonProgressResponse::RecompletionLoopCount);
  f("farmName", &FarmSeasonProgressResponse::FarmName);
  f("isProgressModifiedExternally", &FarmSeasonProgressResponse::IsProgressModifiedExternally);
  f("currentChapter", &FarmSeasonProgressResponse::CurrentChapter);
  f("grandPrize", &FarmSeasonProgressResponse::SeasonCompleteRewards);
  f("chapterTaskSkins", &FarmSeasonProgressResponse::ChapterTaskSkins);
  f("decoItems", &FarmSeasonProgressResponse::Decorations);
  // Ends in Uuid, while the deco store's similar key ends in Uid, so the two keys cannot be
  // swapped.
  f("biEventSourceUuid", &FarmSeasonProgressResponse::BiEventSourceUuid);
  f("starterKit", &FarmSeasonProgressResponse::StarterKitGems);
}

}  // namespace Common
