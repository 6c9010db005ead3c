/*
 * Runs the two lessons of the daily harvest, one on the map's harvest button and one inside the
 * harvest popup, and the popup part that starts the second. Each lesson checks its own flag
 * through IsComplete before it runs and stores it through SetComplete afterwards, so the two don't
 * depend on each other.
 */
#include "tutorials/map/steps/DailyHarvestTutorials.h"

#include "common/localization/Localization.h"
#include "common/player/records/TutorialRecords.h"
#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"
#include "map/harvest/api/HarvestPopupViews.h"
#include "tutorials/core/RunLesson.h"
#include "tutorials/core/TutorialTerms.h"
#include "tutorials/map/PressButton.h"

namespace Common::Tutorial {

using Features::Harvest::DailyHarvestPopupView;
using DailyFlag = bool DailyHarvestTutorialFlags::*;

// Every record on the way to the flag may be absent. A missing one reads as not complete, so a
// player without farm flags still gets the lessons.
static bool IsComplete(IRepository<ITutorialDataPart>& tutorials, DailyFlag flag) {
  auto flags = tutorials.Get()->TutorialFlags;
  return flags && flags->Farm && flags->Farm->DailyHarvest && (*flags->Farm->DailyHarvest).*flag;
}

// Creates whichever of the nested records are missing, from the outside in, and then sets the flag
// in the innermost. Records that exist are kept, and with them their other flags.
static void SetComplete(IRepository<ITutorialDataPart>& repository, DailyFlag flag) {
  auto made = []<class T>(Ref<T>& record) -> T& { return *(record ? record : record = std::make_shared<T>()); };
  Update(repository,
         [&](auto& tutorials) { made(made(made(tutorials.TutorialFlags).Farm).DailyHarvest).*flag = true; });
}

// While the harvest isn't ready its button is a countdown that takes no tap.
bool TutorialDailyHarvestButtonController::IsEnabledTutorial() {
  return _use.Daily->IsDailyHarvestReady() && _use.Timer->IsHarvestReady() &&
         !IsComplete(*_base.Tutorials, &DailyHarvestTutorialFlags::DailyHarvestButtonComplete);
}

Task<bool> TutorialDailyHarvestButtonController::OnRunningTutorial(CancellationToken token) {
  auto text = co_await GetTranslation(Localization::Tutorial::DailyHarvestMapButtonTutorialText);
  // Checked after the wait for the text, as the button may have gone by then. Leaving here stores
  // nothing, so the lesson stays due.
  if (!_use.Area->Button || !_use.Area->Button->Owner().IsActiveInTree()) co_return false;
  auto& button = _use.Area->Button->CurrentButton();
  // Set by the canvas's own click event and not by the prompt, so it proves that the harvest
  // button's click has really arrived. The subscription is held in a local and has to outlive the
  // wait for the tap.
  bool isPressed = false;
  auto presses = _base.Canvas->OnHarvestClick.Subscribe([&isPressed] { isPressed = true; });

  TargetedPrompt prompt(*this, _base.Prompts, button.Owner(), _base.Canvas->UICamera());
  prompt.AddText(text);
  prompt.AddHighlighter({.Alpha = 0.82f});
  prompt.AddArrow(TutorialArrowKey::SemiStraightArrowKey);
  prompt.AddCloneButton(button.Owner().Size(), button);
  co_await prompt.Initialize(token);
  _use.Analytics->SendLobbyDailyHarvestYieldTutorial();
  // The wait starts before the prompt is shown, so a tap made while it is still appearing counts
  // too.
  auto tapped = prompt.WaitForTap(token);
  co_await prompt.Show(token);
  co_await std::move(tapped);
  co_await prompt.Kill();
  // Without a real click neither the click event is sent nor the flag stored.
  if (!isPressed) co_return false;

  _use.Analytics->SendLobbyDailyHarvestYieldTutorialClick();
  SetComplete(*_base.Tutorials, &DailyHarvestTutorialFlags::DailyHarvestButtonComplete);
  co_return _use.Timer->IsHarvestReady();
}

bool TutorialDailyHarvestPopupController::IsEnabledTutorial() {
  return _use.Daily->IsDailyHarvestReady() &&
         !IsComplete(*_use.Tutorials, &DailyHarvestTutorialFlags::DailyHarvestPopupComplete);
}

Task<bool> TutorialDailyHarvestPopupController::OnRunningTutorial(CancellationToken token) {
  // Buttons are numbered in the order they are added below: the screen button is 0 and the clone
  // of the collect button is 1.
  constexpr size_t kCollectButton = 1;
  auto text = co_await GetTranslation(Localization::Tutorial::DailyHarvestPopupBonusTutorialText);
  // This reference cast throws for any other kind of view. DailyHarvestTutorialPart::Running tests
  // the type before it starts the lesson.
  Engine::Link view = dynamic_cast<DailyHarvestPopupView&>(Payload()->HarvestPopupView());
  auto* camera = Engine::Canvas::Around(view->Owner())->ViewCamera();
  auto& collect = view->GetCurrentActiveHarvestButton().Owner();

  TargetedPrompt buttons(*this, _use.Prompts, collect, camera);
  buttons.AddButton(_use.Prompts.Actions.ScreenButton, {_use.Prompts.Overlay->Owner()});
  buttons.AddCloneButton(collect.Size());
  // Last, as the arrow leads to the target of the newest prompt.
  TargetedPrompt words(*this, _use.Prompts, view->BonusSectionAvailableTransform(), camera);
  words.AddGlow();
  words.AddArrow(TutorialArrowKey::SemiStraightArrowKey);
  words.AddText(text);
  co_await buttons.Initialize(token);
  co_await words.Initialize(token);

  _use.Analytics->SendDailyHarvestYieldTutorial();
  co_await view->DoubleHarvestVideoAdView().WaitForVideoButtonAnimationEnd(token);
  co_await words.Show(token);
  auto tapped = buttons.WaitForTap(token);
  // Waiting for the tap alone would hang once the popup has been answered by other means, so both
  // are polled.
  co_await WaitUntil([&] { return tapped.IsDone() || Payload()->IsAnswered(); }, token);  // the back key answers
  // The clone was added without a real button, so its tap has to be passed on by hand. A tap
  // elsewhere gives 0 and presses nothing.
  if (tapped.IsDone() && co_await std::move(tapped) == kCollectButton) co_await PressButton(collect, token);
  // Reached after a tap on either button and after the back key alike, so each of these ends the
  // lesson for good.
  SetComplete(*_use.Tutorials, &DailyHarvestTutorialFlags::DailyHarvestPopupComplete);
  co_await words.Kill();
  co_await buttons.Kill();
  co_return true;
}

Task<> DailyHarvestTutorialPart::Running(CancellationToken token) {
  // A null result of the pointer cast means another kind of harvest popup, which gets no lesson.
  if (!_lessons->IsOn || !dynamic_cast<DailyHarvestPopupView*>(&_popup->HarvestPopupView())) co_return;
  co_await RunLesson(Children().Create(_step), _popup, token);
}

}  // namespace Common::Tutorial
