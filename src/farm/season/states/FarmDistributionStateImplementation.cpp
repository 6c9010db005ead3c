#include "farm/season/states/FarmDistributionStateImplementation.h"

namespace Features::Farm {

StackInstruction FarmDistributionStateImplementation::Decide() {
  auto progress = GetPlayedSeason(*_use.Stored);
  if (!progress) return GoBack();  // the machine ends, and the farm with it
  auto& chapter = *progress->CurrentChapter;

  auto lesson = _use.Lessons->GetNextState(chapter);
  if (!lesson) lesson = MakeFarmState(_use.Others, "DecoStoreInfoPopupState");
  if (lesson) return lesson;

  // The next task that waits for a skin comes with the next dispatch.
  for (auto& task : chapter.Tasks) {
    if (task.State == Common::FarmTaskState::SkinChoice && _use.Chapters->AreSkinsValid(chapter.ChapterId, task) &&
        chapter.State == Common::FarmChapterState::Active) {
      return GoTo(_use.ChooseSkin).IgnoreInHistory().WithPayload({chapter.ChapterId, task.TaskId, task.AvailableSkins});
    }
  }
  if (_use.Reward->Get() || chapter.State == Common::FarmChapterState::ClaimReward) return EndOfChapter();
  if (progress->SeasonState != Common::SeasonState::Participated) return GoTo(_use.SeasonEnd).WithoutPayload();
  return GoTo(_use.Idle).WithoutPayload();
}

// Each of these goes back at once when it has nothing to show.
StackInstruction FarmDistributionStateImplementation::EndOfChapter() {
  const StackEntry inOrder[] = {MakeFarmState(_use.Others, "SnapshotState"),
                                MakeFarmState(_use.Others, "FarmTutorialHallOfFarmsBadgeState"),
                                GoTo(_use.ChapterReward).WithoutPayload(),
                                GoTo(_use.SeasonEnd).WithoutPayload(),
                                GoTo(_use.Recompletion).WithoutPayload(),
                                GoTo(_use.FinalPrize).WithoutPayload(),
                                GoTo(_use.Intro).WithoutPayload()};
  StackInstruction batch;
  for (auto& entry : inOrder | std::views::reverse) {
    if (entry) batch.Many.push_back(entry);
  }
  return batch;
}

}  // namespace Features::Farm
