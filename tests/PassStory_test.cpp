// Seconds: 120
#include "common/player/records/TutorialRecords.h"
#include "events/pass/api/IMilestones.h"
#include "tests/Newcomer.h"

TEST_CASE("a newcomer meets the farmer pass, and is paid for missions that real levels have completed") {
  TestFolder folder;
  Diary diary;
  Newcomer game(diary, folder.Path, {.Level = 10, .Flags = {{"FarmerPass", true}}});
  auto trail = game.Resolve<Features::Missions::IMilestonesDataProvider>();
  game.GoOnUntil([&] { return trail->GetViewedMilestoneIndex() >= 2 || diary.Started > 12; });
  CHECK(trail->GetViewedMilestoneIndex() >= 2);
  CHECK(game.Player().TutorialFlags->TutorialFarmerPassPopupShown);
}
