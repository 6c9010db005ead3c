/*
 * Points at the store's badge on the map until it is tapped, then opens the store. It starts when
 * store, farm and connection are ready and enough of the event is left, and it can end early
 * without a badge to show.
 */
#include "farm/deco/lessons/TutorialDecoStoreLobbyBadgeController.h"

#include "tutorials/core/LaidOutPrompt.h"
#include "tutorials/core/TutorialTerms.h"

namespace Features::Deco {

bool TutorialDecoStoreLobbyBadgeController::IsEnabledTutorial() {
  // The comparison is strict: at exactly 600 the lesson doesn't start.
  constexpr double kShortestTime = 600;
  auto& tutorials = *_use.Lesson.Tutorials;
  return !tutorials.IsDecoStoreLobbyBadgeComplete() && tutorials.IsLastFarmTutorialCompleted() &&
         _use.Store->IsFeatureAvailable() && _use.Farm->FarmStatus() == Farm::FarmStatus::Active &&
         _use.Online->IsOnline() && _use.Store->GetTimeToEnd() > kShortestTime;
}

Task<bool> TutorialDecoStoreLobbyBadgeController::OnRunningTutorial(CancellationToken token) {
  using namespace Common::Tutorial;
  static const PromptLayout kLayout{.Hole = {{.Alpha = 0.82f}}, .ArrowKey = TutorialArrowKey::RoundArrowKey};
  auto text = co_await Common::GetTranslation(Common::Localization::Tutorial::DecoStoreBadgeLobbyTutorialText);
  auto find = [badges = _use.Badges] { return badges->GetAlignedBadge(Common::BadgeType::DecoStore); };
  co_await WaitForBadge(find, token);
  // The badge is looked up again, since the wait itself returns nothing.
  auto* badge = find();
  if (!badge) co_return false;
  LaidOutPrompt prompt(*this, _use.Lesson.Prompts, *badge, kLayout, text);
  // Leaving here sets no flag, so the lesson remains enabled.
  if (!prompt.IsTargetOnScreen()) co_return false;

  namespace Names = DecoCollectionEventNames;
  co_await prompt.Initialize(token);
  _use.Lesson.Analytics->SendTutorialImpression(Names::DecoStoreBadgeTutorial);
  co_await prompt.ShowUntilTapped(token);
  co_await prompt.Kill();
  // Completion is recorded before the request, because DecoLessonAnswer reacts to the request by
  // leaving the screen.
  _use.Lesson.Tutorials->SetDecoStoreLobbyBadgeComplete();
  _use.Lesson.Analytics->SendClick(Names::DecoStoreBadgeTutorial);
  _use.Requests->RequestOpen(true);
  co_return true;
}

}  // namespace Features::Deco
