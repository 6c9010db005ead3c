/*
 * Explains the video ad offers of the harvest popup. The popup part starts at most one lesson, and
 * each lesson builds its own explanation around the offer's button. Both then go through Explain,
 * which lays clones over the real buttons, waits for an answer, and presses the real button that
 * belongs to the tapped clone.
 */
#include "tutorials/map/videos/HarvestVideoAdTutorials.h"

#include "base/FrameLoop.h"
#include "common/localization/Localization.h"
#include "common/player/records/VideoAdRecords.h"
#include "engine/scene/Node.h"
#include "engine/ui/Button.h"
#include "tutorials/core/RunLesson.h"
#include "tutorials/core/TutorialTerms.h"
#include "tutorials/map/PressButton.h"

namespace Common::Tutorial {

// Runs the part both lessons share. When canBeDismissed is set, a tap anywhere else ends the
// lesson without pressing a button; otherwise only the two clones take an answer.
Task<> HarvestVideoAdTutorial::Explain(TutorialPrompt& explanation,
                                       Engine::Link<Features::Harvest::BaseHarvestVideoAdView> offer,
                                       bool canBeDismissed, CancellationToken token) {
  Engine::Link<Engine::Node> real[] = {offer->VideoAdButton().Owner(), offer->CollectButton().Owner()};
  auto buttons = PromptAround(*real[0]);
  if (canBeDismissed) buttons.AddButton(_base.Prompts.Actions.ScreenButton, {_base.Prompts.Overlay->Owner()});
  for (auto& button : real) {
    auto* space = real[0]->Parent();
    // Offsets are counted from the video button, in its parent's space, since the two buttons may
    // have different parents. With the video button at (100, 0) and the collect button at (-300,
    // 0) there, the clones get (0, 0) and (-400, 0).
    buttons.AddCloneButton(button->Size(), nullptr, space->ToLocal(button->WorldPosition()) - real[0]->Position());
  }
  _base.Analytics->SendPlacementTutorialImpressionEvent(VideoAdPlacement::Harvest);
  co_await buttons.Initialize(token);
  co_await explanation.Initialize(token);
  co_await explanation.Show(token);

  auto tapped = buttons.WaitForTap(token);
  // The back key answers the popup, and the offer goes with the network.
  co_await WaitUntil([&] { return tapped.IsDone() || Payload()->IsAnswered() || !offer->IsViewActive(); }, token);
  if (tapped.IsDone()) {
    // Numbers follow the order of adding. With the screen button they are 0 for the screen, 1 for
    // the video and 2 for collecting, so 1 is subtracted to index real; without it, 0 and 1 fit as
    // they are.
    size_t button = co_await std::move(tapped), firstOfOffer = canBeDismissed ? 1 : 0;
    if (button >= firstOfOffer) co_await PressButton(real[button - firstOfOffer], token);
    // Only a tap finishes the lesson. If the popup was answered or the offer vanished first, it
    // isn't marked as finished here.
    FinishTutorial();
  }
  co_await explanation.Kill();
  co_await buttons.Kill();
}

Task<bool> TurboHarvestVideoAdTutorialController::OnRunningTutorial(CancellationToken token) {
  auto text = co_await GetTranslation(Localization::Tutorial::TurboHarvestVideoAdTutorialText);
  auto& offer = Payload()->HarvestPopupView().TurboHarvestVideoAdView();
  auto& button = offer.VideoAdButton().Owner();
  offer.PlayButtonAnimation();
  auto explanation = PromptAround(button);
  // Both buttons, with the hint below the offer's.
  float toCollect = button.Parent()->ToLocal(offer.CollectButton().Owner().WorldPosition()).x - button.Position().x;
  // With the collect button 600 to the left, toCollect is -600: the centre lies at x -300, midway
  // between the buttons, and the third pair becomes (1210, 350). The absolute value makes this
  // work for either side.
  explanation.AddHighlighter(
      {{toCollect / 2, -80}, {3000, 800}, {std::abs(toCollect) + 610, 350}, 0.7f, TutorialHighlighterMaskType::Square});
  explanation.AddArrow(TutorialArrowKey::StraightArrowKey);
  explanation.AddText(text);
  co_await Explain(explanation, offer, false, token);
  co_return true;
}

Task<bool> DoubleHarvestVideoAdTutorialController::OnRunningTutorial(CancellationToken token) {
  auto text = co_await GetTranslation(Localization::Tutorial::DoubleHarvestVideoAdTutorialText);
  Engine::Link offer = Payload()->HarvestPopupView().DoubleHarvestVideoAdView();
  // The prompt is built after the animation has ended, so that it is placed around a button at
  // rest.
  co_await offer->WaitForVideoButtonAnimationEnd(token);
  auto explanation = PromptAround(offer->VideoAdButton().Owner());
  explanation.AddGlow();
  explanation.AddArrow(TutorialArrowKey::SemiStraightArrowKey);
  explanation.AddText(text);
  co_await Explain(explanation, *offer, true, token);
  co_return true;
}

Task<> HarvestVideoAdTutorialsPart::Running(CancellationToken token) {
  if (!_use.Lessons->IsOn) co_return;
  auto& view = _popup->HarvestPopupView();
  // Turbo comes first: when both offers are active, only its lesson is started for this popup.
  // With neither active, nothing runs.
  if (view.TurboHarvestVideoAdView().IsViewActive()) {
    co_await RunLesson(Children().Create(_use.Turbo), _popup, token);
  } else if (view.DoubleHarvestVideoAdView().IsViewActive()) {
    co_await RunLesson(Children().Create(_use.Double), _popup, token);
  }
}

}  // namespace Common::Tutorial
