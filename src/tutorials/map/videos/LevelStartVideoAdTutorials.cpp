/*
 * Runs at most one of two lessons about video offers in the level start popup. The part decides in
 * OnInitialize whether a lesson may come at all; Running then picks the badge lesson or, failing
 * that, the one about a frozen discount timer, and gives it the node to point at. Each lesson
 * builds its prompt around that node, initializes it before showing it, and kills it before it
 * returns true.
 */
#include "tutorials/map/videos/LevelStartVideoAdTutorials.h"

#include "base/FrameLoop.h"
#include "base/RaisedFlag.h"
#include "base/WhenAll.h"
#include "common/localization/Localization.h"
#include "common/player/records/VideoAdRecords.h"
#include "engine/ui/Button.h"
#include "map/level-start/popup/views/LevelProposalCostView.h"
#include "tutorials/core/RunLesson.h"
#include "tutorials/core/TutorialData.h"
#include "tutorials/core/TutorialTerms.h"

namespace Common::Tutorial {

Task<bool> LevelStartVideoAdTutorialController::OnRunningTutorial(CancellationToken token) {
  constexpr float kHandActionDelay = 5;
  auto text = co_await GetTranslation(Localization::Tutorial::LevelStartVideoAdTutorialText);
  auto& button = Payload()->Button->Owner();
  auto prompt = PromptAround(button);
  prompt.AddHighlighter({.Alpha = 0.7f});
  prompt.AddArrow(TutorialArrowKey::StraightArrowKey);
  prompt.AddText(text);
  prompt.AddCloneButton(button.Size());
  auto hand = PromptAround(button);
  hand.AddHand(
      {.Offset = {200, 0}, .Angle = 90, .Animation = TutorialHandAnimationType::Fade, .Delay = kHandActionDelay});
  _base.Analytics->SendPlacementTutorialImpressionEvent(VideoAdPlacement::LevelStart);
  co_await prompt.Initialize(token);
  co_await hand.Initialize(token);
  co_await prompt.Show(token);
  // Not awaited, so the wait for the tap starts without waiting for the hand, which has a delay of
  // its own.
  hand.Show(token).Forget();

  auto tapped = prompt.WaitForTap(token);
  // The badge can turn inactive while the prompt is open. Without the second condition the lesson
  // would then go on waiting for a tap.
  co_await WaitUntil([&] { return tapped.IsDone() || !Payload()->IsActive(); }, token);
  // Only a tap is passed to the real button and sets the flag. If the badge went away first, the
  // prompts just close and the lesson can come again.
  if (tapped.IsDone()) {
    Payload()->Button->Clicked();
    FinishTutorial();
  }
  co_await WhenAll(TaskList(hand.Kill(), prompt.Kill()));
  co_return true;
}

Task<bool> LevelStartFrozenVideoAdTutorialController::OnRunningTutorial(CancellationToken token) {
  constexpr double kStartTutorialDelay = 1;
  co_await Delay(kStartTutorialDelay, token);
  auto text = co_await GetTranslation(Localization::Tutorial::LevelStartFrozenVideoAdTutorialText);
  auto prompt = PromptAround(*Payload());
  prompt.AddGlow();
  prompt.AddArrow(TutorialArrowKey::SemiStraightArrowKey);
  prompt.AddText(text);
  prompt.AddButton(_base.Prompts.Actions.ScreenButton, {_base.Prompts.Overlay->Owner()});
  co_await prompt.Initialize(token);
  co_await prompt.Show(token);
  co_await prompt.WaitForTap(token);
  FinishTutorial();
  co_await prompt.Kill();
  co_return true;
}

Task<> LevelStartVideoAdTutorialsPart::OnInitialize(Features::LevelProposal::ILevelProposalPopup* popup,
                                                    CancellationToken) {
  if (_use.Lessons->IsOn && !popup->IsAnyTutorialActive()) _view = popup->View();
  return {};
}

Task<> LevelStartVideoAdTutorialsPart::Running(CancellationToken token) {
  if (!_view) co_return;
  RaisedFlag teaching(_isTeaching);
  if (_view->AdOfferBadge().IsActive()) {
    // The badge goes first: with an active badge and a frozen timer, only the badge lesson runs.
    co_await RunLesson(Children().Create(_use.Offer), _view->AdOfferBadge(), token);
  } else if (_use.Discount->IsDiscountExists() && _use.Timer->IsFrozen()) {
    co_await RunLesson(Children().Create(_use.Frozen), _view->CostView().LevelDiscountTimer(), token);
  }
}

}  // namespace Common::Tutorial
