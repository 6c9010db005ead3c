/*
 * Shows a number sprite on a card and turns a diamond at long intervals for as long as the view is
 * enabled.
 */
#include "playfield/views/boosters/AddNCardView.h"

#include "presentation/graphics/CanvasSpriteRenderer.h"

namespace Features::Playfield::Views {

void AddNCardView::Describe(Fields<AddNCardView>& f) {
  f("_diamondTransform", &AddNCardView::_diamondTransform);
  f("_plusCardImage", &AddNCardView::_plusCardImage);
}

void AddNCardView::SetPlusCardImage(const Engine::Sprite& number) {
  // An empty sprite hides the node and leaves the old picture in it.
  _plusCardImage->Owner().SetActive(bool(number));
  if (number) _plusCardImage->SetPicture(number);
}

void AddNCardView::OnEnabled() {
  constexpr float kStartDelay = 4, kRotateTime = 1, kAfterRotateDelay = 25;
  auto turn = TurnTo(*_diamondTransform, Engine::Along::Z, 360, kRotateTime, Engine::Turning::Full);
  // Both waits are inside the loop, so after the first turn the next one starts 30 seconds later.
  _diamondAnimSequence = Engine::Sequence()
                             .Wait(kStartDelay)
                             .Append(turn.By(Engine::Ease::InOutSine))
                             .Wait(kAfterRotateDelay)
                             .Loop(Engine::kEndless)
                             .For(_diamondTransform);
}

void AddNCardView::StopAnimation() {
  _diamondAnimSequence.Kill();
  // Killing may leave the diamond at any angle, so it is set upright, if it still exists.
  if (_diamondTransform) _diamondTransform->SetEuler(Engine::vec3(0));
}

}  // namespace Features::Playfield::Views
