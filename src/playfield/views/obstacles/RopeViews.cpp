/*
 * Draws ropes between pins, the overlay on a roped card, and the board's slide when it is dealt. A
 * rope's length is worked out anew in each update from the distance of its pins, a factor and a
 * bounce offset; the length tweens write only the factor or the offset and leave the simulator to
 * OnUpdate. Ropes and pins each keep a cancellation source for their running fade, and a new fade
 * or an instant switch cancels the old one first.
 */
#include "playfield/views/obstacles/RopeViews.h"

#include "assets/provider/ViewTemplate.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/ui/CanvasGroup.h"
#include "playfield/data/PlayfieldConstants.h"
#include "presentation/graphics/CanvasSpriteRenderer.h"
#include "presentation/graphics/Ropes.h"

namespace Features::Playfield::Views {
namespace Ropes {

using Data::Constants::DepthOrderConfiguration;
using Engine::CanvasGroup;
using Engine::SortingGroup;

// ---- the rope

void RopeView::Describe(Fields<RopeView>& f) {
  f("_duration", &RopeView::_duration);
  f("_fadeOutFastDuration", &RopeView::_fadeOutFastDuration);
  f("_bounceDuration", &RopeView::_bounceDuration);
  f("_bounceLength", &RopeView::_bounceLength);
  f("_bounceLoopsNum", &RopeView::_bounceLoopsNum);
  f("_minRopeLengthFactor", &RopeView::_minRopeLengthFactor);
}

Common::DravRope& RopeView::Simulator() const { return Owner().GetOrAdd<Common::DravRope>(); }
void RopeView::StartSimulation() { Simulator().StartSimulation(); }
void RopeView::StopSimulation() { Simulator().StopSimulation(); }
// What UpdateSorting sets already includes RopeDepthOffset, so this is the order that a pin's
// UpdateSorting expects, not that of the card.
int RopeView::SortingOrder() const { return Owner().GetOrAdd<SortingGroup>().Sorting().Order; }

void RopeView::UpdateSorting(int order) {
  // An inactive rope ignores the order, so it has to be set again once the rope is shown.
  if (Owner().IsActive()) Owner().GetOrAdd<SortingGroup>().SetOrder(order + DepthOrderConfiguration::RopeDepthOffset);
}

// Both ends are measured in the space of the rope's parent, so the rope must have one, and
// _bounceLength counts in those units too. A distance of 300 with factor 0.8 and offset 50 gives
// 290; a distance of 0 without a bounce gives 1.
float RopeView::GetLength(const Engine::Node& start, const Engine::Node& end) const {
  auto& space = *Owner().Parent();
  float distance = glm::distance(space.ToLocal(start.WorldPosition()), space.ToLocal(end.WorldPosition()));
  return std::max(1.f, distance * _lengthFactor + _bounceLengthOffset);  // pins on the tray lie on each other
}

void RopeView::BindPins(Engine::Node& start, Engine::Node& end, float lengthFactor) {
  // Both factors are set before GetLength reads one and FadeInAsync copies the other back. The
  // initial one stays as bound, so a later fade-in undoes a ReduceLength.
  _initialLengthFactor = _lengthFactor = lengthFactor;
  Simulator().Bind(GetLength(start, end), start, end);
  FadeInAsync(_fadeOutFastDuration);
  _isPinned = true;
}

// Moving pins and running length tweens reach the simulator here. A rope with either end missing
// is left as it is.
void RopeView::OnUpdate() {
  auto& rope = Simulator();
  if (!rope.StartPointTransform() || !rope.EndPointTransform()) return;
  rope.UpdateLength(GetLength(*rope.StartPointTransform(), *rope.EndPointTransform()));
}

void RopeView::StopLengthMotion() {
  _lengthMotion.Kill();
  // A killed bounce leaves its offset wherever it was, and the rope would stay too long by that
  // much. The factor is kept, so that RestoreLength can go on from its present value.
  _bounceLengthOffset = 0;
}

// With the default values the offset goes from 0 to 50 and back in two loops of 0.15 seconds. The
// loop count has to be even: after an odd one the offset would end at _bounceLength.
void RopeView::Bounce() {
  if (_isHidden || _lengthMotion.IsActive()) return;
  _lengthMotion = TweenValue(*this, 0.f, _bounceLength, _bounceDuration, [this](float offset) {
                    _bounceLengthOffset = offset;
                  }).Loop(_bounceLoopsNum, Engine::LoopKind::Yoyo);
}

void RopeView::RestoreLength(float lengthFactor, float duration) {
  StopLengthMotion();
  _lengthMotion =
      TweenValue(*this, _lengthFactor, lengthFactor, duration, [this](float factor) { _lengthFactor = factor; });
}

// The old fade is cancelled before the new one starts, so that two tweens never write the alpha
// together. The fresh source gives the new fade a token that is not cancelled yet.
Task<> RopeView::Fade(float alpha, float duration) {
  _fade.Cancel();
  _fade = CancellationSource();
  return FadeTo(Owner().GetOrAdd<CanvasGroup>(), alpha, duration).Await(_fade.Token());
}

void RopeView::FadeInAsync(float duration) {
  _isHidden = false;
  StopLengthMotion();
  _lengthFactor = _initialLengthFactor;
  Owner().SetActive(true);
  StartSimulation();
  Fade(1, duration).Forget();
}

// The rope counts as hidden from the start of the fade, so Bounce refuses at once, while the
// simulation runs on for as long as the rope can be seen. The last two lines rely on a cancelled
// wait not getting this far; otherwise they would switch off a rope that has just faded in.
Task<> RopeView::FadeOutAsync(float duration) {
  _isHidden = true;
  co_await Fade(0, duration);
  StopSimulation();
  Owner().SetActive(false);
}

// ---- a pin

void RopePinView::Describe(Fields<RopePinView>& f) {
  f("RedSprite", &RopePinView::_redSprite);
  f("GreenSprite", &RopePinView::_greenSprite);
  f("PinRenderer", &RopePinView::_pinRenderer);
  f("_duration", &RopePinView::_duration);
}

// The picture itself is the state, so there is no flag to keep in step with it.
bool RopePinView::IsGreen() const { return _pinRenderer->Picture() == _greenSprite; }
void RopePinView::SignalRed() { _pinRenderer->SetPicture(_redSprite); }
void RopePinView::SignalGreen() { _pinRenderer->SetPicture(_greenSprite); }

void RopePinView::UpdatePosition(Engine::vec3 position) {
  constexpr float kSeen = 0.01f;  // a pin at rest asks for no new picture
  // The distance is taken from where the pin stands, so small steps add up: of two steps of 0.006
  // the first is skipped, and the second, now 0.012 away, moves the pin.
  if (Owner().IsActive() && glm::distance(position, Owner().WorldPosition()) > kSeen)
    Owner().SetWorldPosition(position);
}

void RopePinView::UpdateSorting(int ropeOrder) {
  if (Owner().IsActive())
    Owner().GetOrAdd<SortingGroup>().SetOrder(ropeOrder + DepthOrderConfiguration::RopePinDepthOffset);
}

void RopePinView::ShowAtOnce(bool isShown) {
  _isHidden = !isShown;
  // A fade still running would go on writing the alpha and would switch the pin off at its end.
  _fade.Cancel();
  Owner().GetOrAdd<CanvasGroup>().SetAlpha(isShown ? 1 : 0);
  Owner().SetActive(isShown);
}

Task<> RopePinView::FadeOutAsync() {
  _isHidden = true;
  _fade.Cancel();
  _fade = CancellationSource();
  co_await FadeTo(Owner().GetOrAdd<CanvasGroup>(), 0, _duration).Await(_fade.Token());
  Owner().SetActive(false);
}

// ---- on a card

void RopeOverlayView::Describe(Fields<RopeOverlayView>& f) {
  f("_canvasGroup", &RopeOverlayView::_canvasGroup);
  f("_ropeOverlayVisibleAlpha", &RopeOverlayView::_ropeOverlayVisibleAlpha);
  f("_fadeDuration", &RopeOverlayView::_fadeDuration);
}

void RopeOverlayView::Fade(float alpha) {
  // Without this, a fade towards the other alpha could still be running and both would write to
  // the group.
  KillTweens(*_canvasGroup);
  FadeTo(*_canvasGroup, alpha, _fadeDuration).By(Engine::Ease::InOutSine);
}

}  // namespace Ropes

// ---- the board

void RopesPlayfieldView::Describe(Fields<RopesPlayfieldView>& f) {
  f("_startAnchorMin", &RopesPlayfieldView::_startAnchorMin);
  f("_startAnchorMax", &RopesPlayfieldView::_startAnchorMax);
  f("_duration", &RopesPlayfieldView::_duration);
}

Ropes::RopeView& RopesPlayfieldView::CreateRope(const Common::ViewTemplate<Ropes::RopeView>& rope) {
  return rope.MakeUnder(Owner());
}
Ropes::RopePinView& RopesPlayfieldView::CreateRopePin(const Common::ViewTemplate<Ropes::RopePinView>& pin) {
  return pin.MakeUnder(Owner());
}

// The anchors at the time of the call are taken as the destination, so the board must be at rest
// when this is called. A resting y of 0 with a start of 1.5 is at 0.75 when the share is 0.5.
Task<> RopesPlayfieldView::PlayRopesDealAnimationAsync() {
  auto slide = [this, min = Owner().AnchorMin(), max = Owner().AnchorMax()](float share) {
    Owner().SetAnchors(glm::mix(_startAnchorMin, min, share), glm::mix(_startAnchorMax, max, share));
  };
  // Puts the board at its start now, so that it isn't seen at rest before the tween's first step.
  slide(0);
  return TweenValue(*this, 0.f, 1.f, _duration, slide).Await(Destroyed());
}

}  // namespace Features::Playfield::Views
