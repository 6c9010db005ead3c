/*
 * Holds whether the mirror is shown in a flag of its own, apart from the animator. A change made
 * while the view is inactive is only stored, and OnEnabled later puts the animator into the
 * matching state.
 */
#include "playfield/views/obstacles/ReflectionCardView.h"

#include "engine/motion/Animator.h"
#include "engine/ui/CanvasGroup.h"
#include "presentation/graphics/CanvasSpriteRenderer.h"

namespace Features::Playfield::Views::Reflection {

void ReflectionCardView::Describe(Fields<ReflectionCardView>& f) {
  f("_canvasGroup", &ReflectionCardView::_canvasGroup);
  f("_animator", &ReflectionCardView::_animator);
  f("_glow", &ReflectionCardView::_glow);
  f("_trans", &ReflectionCardView::_trans);
  f("_frame", &ReflectionCardView::_frame);
}

// A card that turns face up shows the mirror as it is by now, without a motion.
void ReflectionCardView::OnEnabled() { _animator->Play(_isShown ? UndoKey : TransformKey, 1); }

void ReflectionCardView::Change(bool isShown) {
  _isShown = isShown;
  // Showing fires UndoKey and hiding fires TransformKey, the same pairing as in OnEnabled, so the
  // two places have to change together.
  if (IsActiveAndEnabled()) _animator->SetTrigger(isShown ? UndoKey : TransformKey);
}

void ReflectionCardView::TurnBackgroundOff(int frameOrder) {
  _glow->SetActive(false);
  _trans->SetActive(false);
  _frame->SetOrder(frameOrder);
}

}  // namespace Features::Playfield::Views::Reflection
