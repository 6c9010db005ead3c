/*
 * Runs the narrative lessons inside the missions popup and decides where the popup goes
 * afterwards. The impression lesson lights the cells that pay energy, and its state then moves on
 * to the list; the progression lesson points at the narrative button, and its state then requests
 * the narrative popup and exits. Each lesson stores its flag as its last step, so a cancelled
 * lesson stays due.
 */
#include "events/narrative/lessons/NarrativeMissionsTutorials.h"

#include "tutorials/core/RunLesson.h"
#include "tutorials/core/TutorialTerms.h"

namespace Features::Narrative {

using namespace Common;

bool NarrativeMissionsTutorials::IsFirstProgressionTutorialDue() {
  return _use.Lessons->IsOn &&
         !_use.Tutorials->Get()->TutorialFlags->TutorialMissionsV4NarrativesFirstCollectionCompleted &&
         _use.Feature->IsFeatureActiveAndEnabled() && _use.Data->NotCollectedPiecesCount() > 0 &&
         _use.Configs->IsPuzzle();
}

std::optional<Common::Tutorial::HoleLayout> HighlightOfEnergy(const std::vector<Missions::MissionCellInfo>& cells) {
  constexpr float kCardSize = 500, kHeight = 820, kOffsetY = -256, kStartMagnitude = 5;
  auto first = std::ranges::find(cells, true, &Missions::MissionCellInfo::HasNarrativeEnergy);
  if (first == cells.end()) return std::nullopt;
  // Finds the first cell after the run that pays no energy, or the end, and steps back one. That
  // never falls before first, which itself pays energy.
  auto last = std::ranges::find(first, cells.end(), false, &Missions::MissionCellInfo::HasNarrativeEnergy) - 1;
  float left = first->Transform->Position().x, right = last->Transform->Position().x;
  // Positions are taken as cell centres, so one card's width is added. With energy in the cells at
  // x 500 and 1000, the hole is 1000 by 820, centred on x 750, and shrinks from 5000 by 4100.
  Engine::vec2 size(right - left + kCardSize, kHeight);
  return Common::Tutorial::HoleLayout{{(left + right) / 2, kOffsetY}, size * kStartMagnitude, size};
}

Task<> TutorialMissionsPopupNarrativeFirstImpressionController::OnRunningTutorial(CancellationToken token) {
  if (auto hole = HighlightOfEnergy(_popup->MissionCells())) {
    co_await Explain(_popup->Transform(), *hole, Localization::Tutorial::NarrativeMissionsFirstImpressionText, token);
  } else {
    Logger().Error(
        std::string("Narrative-Mission Tutorial. Terminating tutorial. MissionPopup has no Energy in view but has in "
                    "data in tutorial start. Data.HasReward: ") +
        (_missions->HasRewardInActiveMissions(RewardSkuId::NarrativeEnergy) ? "True" : "False"));
  }
  // Also reached when no cell was found; otherwise the lesson would be chosen again at each
  // opening and log the same error.
  MarkPuzzleKnown();
}

Task<> TutorialMissionsPopupNarrativeFirstProgressionController::OnRunningTutorial(CancellationToken token) {
  // The result is ignored: a button out of sight also counts as taught.
  co_await PointAt(_popup->NarrativeButtonTransform(), {},
                   Localization::Tutorial::NarrativeMissionsFirstProgressionText, token);
  MarkCollectionKnown();
}

// Both go on after a lesson that fails: going back would only choose it again.

Task<StackInstruction> MissionsPopupNarrativeFirstImpressionTutorialStateImplementation::RunningForResult(
    CancellationToken token) {
  co_await Common::Tutorial::HoweverItEnds(Children().RunToDispose(_lesson, {}, {.Token = token}), token);
  co_return GoTo(_list).WithoutPayload();
}

Task<StackInstruction> MissionsPopupNarrativeFirstProgressionTutorialStateImplementation::RunningForResult(
    CancellationToken token) {
  co_await Common::Tutorial::HoweverItEnds(Children().RunToDispose(_use.Lesson, {}, {.Token = token}), token);
  _use.Stream->SendAuthorized(_use.Events->CreateImpressionClick("my_trail", "click_my_trail_narrative_badge"));
  _use.Impressions->RequestNarrativeButtonInMissionsPopupClickEvent();
  // Raised before Exit, while this state is still running.
  _use.Notifier->SetNarrativeRequestedStatus(true);
  co_return Exit();
}

}  // namespace Features::Narrative
