/*
 * Darkens the screen and shrinks a hole onto what a lesson speaks of, or fades in a glow there.
 * One path gives a highlight its own mask, and first waits until the hole's place, cut beside the
 * words, has come to rest. The other shares one dark sheet: its renderer puts its view into the
 * TutorialCanvas, and highlighters started later take their own views under it. Both leave the
 * shrinking to ShrinkHole. The hole's tweens use the unscaled clock, so slowed game time doesn't
 * hold them up.
 */
#include "tutorials/core/actions/HighlightActions.h"

#include <glm/geometric.hpp>

#include "base/FrameLoop.h"
#include "base/WhenAll.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Canvas.h"
#include "tutorials/core/SeenWords.h"
#include "tutorials/core/TutorialCanvas.h"
#include "tutorials/core/TutorialLabels.h"

namespace Common::Tutorial {

static constexpr float kHoleDuration = 0.5f;

// Serves both kinds of highlighter, whose configurations name these fields alike. The hole gets
// its starting place, rotation and size at once, and only the size is animated here; a flight is
// the caller's affair.
template <class TConfig>
static Task<> ShrinkHole(TutorialHoleView& view, Engine::vec2 from, const TConfig& config, CancellationToken token) {
  view.ShrinksTo = {Engine::vec2(view.Owner().ToLocal({config.TargetPosition, 0})), config.EndRectSize};
  auto& hole = view.HighlightedAreaRectTransform();
  hole.SetWorldPosition({from, 0});
  hole.SetEuler(config.TargetRotation);
  hole.SetSizeDelta(config.StartRectSize);
  return ResizeTo(hole, config.EndRectSize, kHoleDuration).On(Clock::Unscaled).Await(std::move(token));
}

TutorialHighlighterActionConfig HoleAround(const Engine::Rect& area, Engine::Node& targetTransform) {
  constexpr float kMargin = 32, kStart = 3;
  // World size becomes the parent's units before the margin is added. An area of 200 x 100 under
  // scale 2 gives 132 x 82, and a start of 396 x 246.
  auto size = area.Size() / Engine::vec2(targetTransform.WorldScale()) + kMargin;
  return {.TargetTransform = targetTransform,
          .TargetPosition = area.Center(),
          .StartRectSize = size * kStart,
          .EndRectSize = size,
          .MaskType = TutorialHighlighterMaskType::Square};
}

Task<> TutorialHighlighterAction::OnInitializeAction(CancellationToken) {
  auto& view = TakeView(*Config().TargetTransform);
  view.CanvasGroup().SetBlocksTouches(Config().BlockRaycasts);
  view.SetMaskType(Config().MaskType);
  view.SetMaskImageType(Config().MaskImageType);
  view.ShrinksTo.reset();
  return {};
}

/// The hole goes along with the target, and leaves whole what lies around it: titles and numbers, or the cards in play.
static TutorialHighlighterActionConfig BesideWords(TutorialHighlighterActionConfig config, const Engine::Node& view) {
  auto* canvas = Engine::Canvas::Around(view);
  if (!canvas) return config;
  auto scale = Engine::vec2(view.WorldScale());
  // Half the hole in world units: 132 wide at scale 2 reaches 132 to each side. The division by
  // the scale at the end turns the cut size back into the parent's units.
  auto half = config.EndRectSize * scale / 2.f;
  auto& lessons = canvas->Root().Owner();
  auto seen = FindSeenWords(lessons);
  if (auto* labels = lessons.Get<TutorialLabels>()) {
    for (auto& [area, weight] : labels->KeptInSight()) {
      if (weight >= 1) seen.push_back({nullptr, area, false});
    }
  }
  // The config is a copy, so the drift is added once to the configured place, however often this
  // is called.
  if (auto* target = lessons.Get<TutorialCanvas>()) config.TargetPosition += target->Drift();
  auto cut = CutBesideWords({config.TargetPosition - half, config.TargetPosition + half}, seen);
  config.TargetPosition = cut.Center();
  config.EndRectSize = cut.Size() / scale;
  return config;
}

Task<> TutorialHighlighterAction::OnRunningAction(CancellationToken token) {
  constexpr double kPatience = 1;
  constexpr float kRest = 1;
  constexpr int kFramesAtRest = 3;
  // Badges may still make room for a new one: the hole must not be cut beside words that are elsewhere a moment later.
  auto config = BesideWords(Config(), View().Owner());
  Deadline patience(kPatience, Clock::Unscaled);
  // Both place and size must change by less than kRest for three frames running. Shifts of 0.4,
  // 0.2, 5, 0, 0, 0 count 1, 2, 0, 1, 2, 3. When patience ends first, the latest cut is used.
  for (int still = 0; still < kFramesAtRest && !patience.IsOver();) {
    co_await NextFrame(token);
    auto former = std::exchange(config, BesideWords(Config(), View().Owner()));
    bool rests = glm::distance(former.TargetPosition, config.TargetPosition) < kRest &&
                 glm::distance(former.EndRectSize, config.EndRectSize) < kRest;
    still = rests ? still + 1 : 0;
  }
  if (auto* canvas = Engine::Canvas::Around(View().Owner())) {  // all that is shown must be where the target is now
    if (auto* lessons = canvas->Root().Owner().Get<TutorialCanvas>()) lessons->CatchUp();
  }
  co_await WhenAll(TaskList(View().FadeTo(config.TargetAlpha, TutorialView::ShowDuration),
                            ShrinkHole(View(), config.TargetPosition, config, token)));
}

Task<> TutorialGPURendererAction::OnInitializeAction(CancellationToken) {
  _canvas->GPURenderView = TakeView(*Config().TargetTransform);
  return {};
}

Task<> TutorialGPURendererAction::OnRunningAction(CancellationToken) {
  return View().FadeTo(Config().TargetAlpha, TutorialView::ShowDuration);
}

Task<> TutorialGPURendererAction::HideView(bool isForced) {
  // Kept before the base hides the view. Another renderer may have put its own view into the
  // canvas during the wait, and that one must stay.
  Engine::Link shown(View());
  co_await PooledTutorialAction::HideView(isForced);
  if (_canvas->GPURenderView == shown) _canvas->GPURenderView = nullptr;
}

Task<> TutorialGPUHighlighterAction::OnRunningAction(CancellationToken token) {
  if (!_canvas->GPURenderView) throw InvalidOperation("A highlight has no dark sheet to cut its hole in.");
  auto& view = TakeView(_canvas->GPURenderView->Owner());
  auto shrinking = ShrinkHole(view, Config().SpawnPosition, Config(), token);
  // The hole starts at SpawnPosition; size and flight share one duration and so arrive together.
  auto flying = MoveWorldTo(view.HighlightedAreaRectTransform(), {Config().TargetPosition, 0}, kHoleDuration)
                    .On(Clock::Unscaled)
                    .Await(token);
  return WhenAll(TaskList(std::move(shrinking), std::move(flying)));
}

Task<> TutorialGlowAction::OnRunningAction(CancellationToken) {
  auto& view = TakeView(*Config().TargetTransform);
  view.Owner().SetScale(Config().TargetScale);
  view.Place(Config().TargetPosition);
  return view.FadeTo(1, TutorialView::ShowDuration);
}

}  // namespace Common::Tutorial
