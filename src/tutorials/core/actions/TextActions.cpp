/*
 * Fills text views with a lesson's words and brings them into sight. Initialization takes the view
 * and sets its words and place, so running finds it ready and only needs to show it. The plain
 * text also plays a sound and may slide in; the other two only fade in.
 */
#include "tutorials/core/actions/TextActions.h"

#include "base/WhenAll.h"
#include "common/animation/DravEase.h"
#include "engine/motion/Tween.h"
#include "presentation/audio/AudioComponents.h"

namespace Common::Tutorial {

Task<> TutorialTextAction::OnInitializeAction(CancellationToken) {
  auto& config = Config();
  auto& view = TakeView(*config.TargetTransform);
  view.Text().Set(config.Text);
  view.Text().SetFontSize(config.FontSize);
  view.Text().SetAlign(config.TextAlignmentOptions);
  view.SetSpacing(config.LineSpacing, config.WordSpacing);
  view.SetRectSize(config.RectSize);
  view.Place(config.TargetPosition);
  view.SetPivot(config.PivotPreset);
  return {};
}

Task<> TutorialTextAction::OnRunningAction(CancellationToken token) {
  View().Owner().GetOrAdd<Audio>().Play();
  // Fade and slide take the same duration; without a slide the second task is finished at once.
  return WhenAll(TaskList(View().FadeTo(1, TutorialView::ShowDuration, token), AnimateTextSlide(token)));
}

Task<> TutorialTextAction::AnimateTextSlide(CancellationToken token) {
  constexpr Engine::vec3 kSlide(0, 50, 0);
  if (!Config().NeedSlideAnimation) return {};
  // Only the patch is moved, from y = -50 to 0, whatever TargetPosition the view was given.
  auto& node = View().Patch();
  node.SetPosition(-kSlide);
  return MoveTo(node, Engine::vec3(0), TutorialView::ShowDuration)
      .By(DravEase::INTERPOLATION_SMOOTHERSTEP_OUT)
      .On(Clock::Unscaled)
      .Await(std::move(token));
}

Task<> TutorialTextWithImageAction::OnInitializeAction(CancellationToken) {
  auto& config = Config();
  auto& view = TakeView(*config.TargetTransform);
  view.SetText(config.TopLeftText, config.TopRightText, config.BottomText);
  view.SetFontSize(config.FontSize);
  view.SetImage(config.Sprite);
  view.Place(config.TargetPosition);
  return {};
}

Task<> TutorialPlayfieldTextWithGlowAction::OnInitializeAction(CancellationToken) {
  auto& config = Config();
  auto& view = TakeView(*config.TargetTransform);
  view.Text().Set(config.Text);
  view.SetRectSize(config.RectSize);
  view.Text().SetAlign(config.TextAlignmentOptions);
  view.SetGlowScale(config.GlowScale);
  // Set directly as the position in the parent, where the other texts go through Place.
  view.Owner().SetPosition({config.TargetPosition, 0});
  return {};
}

}  // namespace Common::Tutorial
