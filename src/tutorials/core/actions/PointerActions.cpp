/*
 * Places arrows and a hand beside what a lesson points at, and fades or animates them in. Each
 * action takes its view under the configured node, the hand already at initialization, the others
 * when they run. Running ends with the showing, except for the arrow at a card, whose bounce goes
 * on detached until its token is cancelled.
 */
#include "tutorials/core/actions/PointerActions.h"

#include "common/scene/ScreenRatio.h"
#include "engine/motion/Tween.h"

namespace Common::Tutorial {

Task<> TutorialAnimatedArrowAction::OnRunningAction(CancellationToken token) {
  TakeView(*Config().TargetTransform).Place(Config().TargetPosition);
  View().Owner().SetWorldEuler(Config().TargetRotation);
  co_await View().Show();
  // Show takes no token, so a cancellation during it is noticed here, before the bounce begins.
  token.ThrowIfCancelled();
  View().StartBounce();
}

Task<> TutorialHandAction::OnInitializeAction(CancellationToken) {
  auto& view = TakeView(*Config().TargetTransform);
  view.Place(Config().TargetPosition, Config().TargetRotation);
  view.Owner().SetScale(Config().TargetScale);
  view.StayAboveLowerEdge();
  return {};
}

Task<> TutorialHandAction::OnRunningAction(CancellationToken token) {
  // Indexed by TutorialHandAnimationType, so the order must be that of the enum.
  static constexpr const char* kTriggers[] = {"hand_tap", "hand_fade", "hand_fade_long", "hand_show"};
  if (Config().DelayBeforeShow > 0) co_await Delay(Config().DelayBeforeShow, token);
  View().Animator().SetTrigger(kTriggers[int(Config().HandAnimationType)]);
  co_await View().FadeTo(1, TutorialView::ShowDuration);
}

Task<> TutorialPlayfieldArrowAction::OnRunningAction(CancellationToken token) {
  StartArrowAction(std::move(token)).Forget();
  return {};
}

/// Such a screen has no room to the left of the outermost cards.
static bool HighlightCardIsIpad() { return (1152 - 2048 / CanvasExtension::GetSurfaceRatio()) * 0.5f < -120; }

Task<> TutorialPlayfieldArrowAction::StartArrowAction(CancellationToken token) {
  constexpr Engine::vec2 kLeftOfCard(-180, -10), kBelowCard(4, -230);
  constexpr float kLeftBorder = -790, kUpperBorder = 100, kBounce = -30, kBounceDuration = 0.5f, kShowDuration = 0.2f;
  co_await Delay(Config().DelayBeforeShow, token);
  auto card = Config().TargetPosition;
  // A card high up, or far left on a screen of low ratio, gets its arrow from below. A ratio of
  // 4/3 gives (1152 - 1536) / 2 = -192, under -120; 16/9 gives 0, so there a card far left keeps
  // its arrow on the left.
  bool isBelow = card.y > kUpperBorder || (card.x < kLeftBorder && HighlightCardIsIpad());
  auto& node = TakeView(*Config().TargetTransform).Owner();
  node.SetPosition({card + (isBelow ? kBelowCard : kLeftOfCard), 0});
  node.SetEuler({0, 0, isBelow ? 90 : 0});
  View().FadeTo(1, kShowDuration, token).Forget();
  // Endless, so it takes the token to end it. For a card at (0, 0) the arrow starts at x = -180,
  // goes to -210 and returns.
  co_await MoveTo(node, isBelow ? Engine::Along::Y : Engine::Along::X, kBounce, kBounceDuration)
      .Relative()
      .Loop(Engine::kEndless, Engine::LoopKind::Yoyo)
      .Await(token);
}

Task<> TutorialPlayfieldArrowAction::HideView(bool) {
  constexpr float kHideDuration = 0.35f;
  return View().FadeTo(0, kHideDuration);
}

Task<> TutorialStaticArrowAction::OnInitializeAction(CancellationToken token) {
  _arrowSprite = co_await Assets().LoadAsync<Engine::Sprite>(Config().SpriteKey, token);
}

Task<> TutorialStaticArrowAction::OnRunningAction(CancellationToken) {
  auto& view = TakeView(*Config().TargetTransform);
  view.ArrowImage().SetPicture(_arrowSprite);
  // Takes the size of the picture just set, so it must come after it.
  view.ArrowImage().SetNativeSize();
  view.ArrowImage().Owner().SetActive(true);  // until the words turn out to have no room for it
  view.Owner().SetScale(Config().ArrowScale);
  view.Place(Config().TargetPosition, Config().TargetRotation);
  view.LeadsFromLabel = Config().LeadsFromLabel;
  return view.FadeTo(1, TutorialView::ShowDuration);
}

Task<> TutorialThreeArrowsAction::OnRunningAction(CancellationToken) {
  TakeView(*Config().TargetTransform).Place(Config().TargetPosition, Config().TargetRotation);
  return View().FadeTo(1, TutorialView::ShowDuration);
}

}  // namespace Common::Tutorial
