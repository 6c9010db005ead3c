#include "farm/hall/lessons/HallOfFarmsBadgeLessons.h"

#include "common/player/records/TutorialRecords.h"
#include "tutorials/core/TutorialTerms.h"

namespace Features::HallOfFarms {

using namespace Common::Tutorial;

static const PromptLayout kLayout{.Hole = {{.Alpha = 0.82f}}, .ArrowKey = TutorialArrowKey::RoundArrowKey};

/// Ends with the player's tap on the badge; false when that can't be tapped.
static Task<bool> PointAtBadge(Ref<ControllerBase> step, HallOfFarmsLessonNeeds use, std::function<void()> onBegin,
                               CancellationToken token) {
  auto text = co_await Common::GetTranslation(Common::Localization::Tutorial::HallOfFarmsBadgeLobbyTutorialText);
  token.ThrowIfCancelled();
  auto* badge = use.Badge();
  if (!badge) co_return false;
  LaidOutPrompt prompt(*step, use.Prompts, *badge, kLayout, text);
  if (!prompt.IsTargetOnScreen()) co_return false;
  co_await prompt.Initialize(token);
  if (onBegin) onBegin();
  co_await prompt.ShowUntilTapped(token);
  co_await prompt.Kill();
  co_return true;
}

bool TutorialHallOfFarmsLobbyBadgeController::IsEnabledTutorial() {
  return !_use.Flags->Get()->TutorialFlags->HallOfFarmsLobbyBadgeComplete && _use.CanOpenBook() &&
         _use.Service->HasMapBadge();
}

Task<bool> TutorialHallOfFarmsLobbyBadgeController::OnRunningTutorial(CancellationToken token) {
  co_await WaitForBadge([use = _use] { return use.Badge(); }, token);
  auto onBegin = [analytics = _use.Analytics] { analytics->SendTutorialSeasonEnd(); };
  if (!co_await PointAtBadge(Self(this), _use, onBegin, token)) co_return false;
  _use.Analytics->SendTutorialSeasonEndOnClick();
  Update(*_use.Flags, [](auto& tutorials) { tutorials.TutorialFlags->HallOfFarmsLobbyBadgeComplete = true; });
  _observer->NotifyAboutClick();
  co_return true;
}

bool TutorialHallOfFarmsFarmBadgeController::IsEnabledTutorial() {
  return !_use.Flags->Get()->TutorialFlags->HallOfFarmsFarmBadgeComplete && _use.CanOpenBook() && _use.Badge();
}

Task<bool> TutorialHallOfFarmsFarmBadgeController::OnRunningTutorial(CancellationToken token) {
  bool isTapped = co_await PointAtBadge(Self(this), _use, {}, token);
  if (isTapped) _use.Analytics->SendTutorialFirstPopup();
  co_return isTapped;
}

Task<StackInstruction> FarmTutorialHallOfFarmsBadgeState::RunningForResult(CancellationToken token) {
  if (_flags->Get()->TutorialFlags->HallOfFarmsFarmBadgeComplete) co_return GoBack();
  _canvas->Show().Forget();  // with the badge
  if (!co_await Children().RunToDisposeForResult(_lesson, {}, {.Token = GetCancellationToken(token)}))
    co_return GoBack();
  Update(*_flags, [](auto& tutorials) { tutorials.TutorialFlags->HallOfFarmsFarmBadgeComplete = true; });
  BubbleEvent(Common::CloseFarmStateEvent(Common::FarmExitType::HallOfFarms));
  co_return co_await WaitForAnswer(Answer, std::move(token));  // the farm closes
}

}  // namespace Features::HallOfFarms
