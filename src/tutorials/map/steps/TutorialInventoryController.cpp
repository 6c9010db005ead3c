/*
 * Points at the player's marker on the map and opens the inventory when it is tapped. Two prompts
 * share the marker as target: one darkens the surroundings, the other carries text, hand and
 * button. The tap is answered by an event sent up from here, after which the lesson is stored as
 * shown.
 */
#include "tutorials/map/steps/TutorialInventoryController.h"

#include "common/localization/Localization.h"
#include "framework/states/StateMirrorEvent.h"
#include "map/scene/api/MapRequests.h"
#include "map/scene/marker/MapPlayerMarkerView.h"
#include "tutorials/core/TutorialTerms.h"

namespace Common::Tutorial {

bool TutorialInventoryController::IsEnabledTutorial() {
  // A minimum level, unlike the single level of IsDueAt, so a player who is already past it still
  // gets the lesson.
  return !_mapFieldView->PlayerMarkerView->IsOutOfMap && LatestLevel() >= TutorialLevelIndex::InventoryTutorialLevel &&
         !IsShown(&ITutorialDataPart::TutorialBigMeProfileWithInventoryShown);
}

Task<bool> TutorialInventoryController::OnRunningTutorial(CancellationToken token) {
  auto text = co_await GetTranslation(Localization::Tutorial::InventoryTutorialText);
  auto& marker = _mapFieldView->PlayerMarkerView->Owner();
  TargetedPrompt mask(*this, _base.Prompts, marker, &*_mapCamera), words(*this, _base.Prompts, marker, &*_mapCamera);
  // With the marker out of view the run ends before anything is initialized, and the flag stays
  // unset.
  if (!mask.IsTargetOnScreen()) co_return false;

  mask.AddHighlighter({{0, 100}, {800, 800}, {400, 400}, 0.5f});
  words.AddText(text);
  words.AddHand({{-110, 70}, -70, 0.5f});
  // The null stands for the real button, as the marker has none to pass the tap to.
  words.AddCloneButton({200, 200}, nullptr, {0, 150});
  co_await mask.Initialize(token);
  co_await words.Initialize(token);
  co_await mask.Show(token);
  // Not awaited, so that a tap is accepted while the words are still appearing.
  words.Show(token).Forget();
  co_await words.WaitForTap(token);

  BubbleEvent(StateMirrorEvent(*this, PlayerInventoryEvent()));
  FinishTutorial(&ITutorialDataPart::TutorialBigMeProfileWithInventoryShown);
  words.Kill().Forget();
  co_await mask.Kill();
  co_return true;
}

}  // namespace Common::Tutorial
