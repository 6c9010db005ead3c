/*
 * Fades and places a view through its canvas group and its owner node; fades run on unscaled time.
 */
#include "tutorials/core/views/TutorialView.h"

#include "engine/motion/Tween.h"

namespace Common::Tutorial {

Task<> TutorialView::FadeTo(float alpha, float seconds, CancellationToken token) {
  // A tween still running would go on writing the same alpha.
  Engine::KillTweens(CanvasGroup());
  return Engine::FadeTo(CanvasGroup(), alpha, seconds).On(Clock::Unscaled).Await(std::move(token));
}

void TutorialView::Place(Engine::vec2 position, Engine::vec3 rotation) {
  Owner().SetWorldPosition({position, 0});
  Owner().SetEuler(rotation);
}

}  // namespace Common::Tutorial
