/*
 * Points at the farm's badge on the map and, once it is tapped, bubbles a request for the farm's
 * state. It runs only while its flag is due and the farm is active.
 */
#include "tutorials/farm/TutorialFarmLobbyBadgeController.h"

#include "framework/states/StateMirrorEvent.h"
#include "tutorials/core/LaidOutPrompt.h"
#include "tutorials/core/TutorialTerms.h"

namespace Common::Tutorial {

using Features::Farm::FarmLesson;

bool TutorialFarmLobbyBadgeController::IsEnabledTutorial() {
  return _use.Flags->IsDue(FarmLesson::LobbyBadge) && _use.Farm->FarmStatus() == Features::Farm::FarmStatus::Active;
}

Task<bool> TutorialFarmLobbyBadgeController::OnRunningTutorial(CancellationToken token) {
  static const PromptLayout kLayout{
      .Hole = {{.Alpha = 0.82f}}, .ArrowKey = TutorialArrowKey::RoundArrowKey, .Hand = {{{-200, -75}, -55}}};
  auto text = co_await GetTranslation(Localization::Tutorial::FarmBadgeLobbyTutorialText);
  auto find = [badges = _use.Badges] { return badges->GetAlignedBadge(BadgeType::MyFarm); };
  co_await WaitForBadge(find, token);
  // Looked up again because the wait also ends after two seconds without a badge.
  auto* badge = find();
  if (!badge) co_return false;
  LaidOutPrompt prompt(*this, _use.Prompts, *badge, kLayout, text);
  if (!prompt.IsTargetOnScreen()) co_return false;

  co_await prompt.Initialize(token);
  _use.Analytics->SendFarmLobbyTutorialImpression();
  co_await prompt.ShowUntilTapped(token);
  _use.Analytics->SendFarmLobbyTutorialClickImpression();
  // Must come before the true result: MapTutorialState then stops trying steps and waits for this
  // request. The costs are read only now, at the tap.
  BubbleEvent(StateMirrorEvent(*this, RequestFarmStateEvent(_use.Costs->CurrentValue())));
  co_await prompt.Kill();
  _use.Flags->Finish(FarmLesson::LobbyBadge);
  co_return true;
}

}  // namespace Common::Tutorial
