/*
 * Moves a ladder from its card to the counter's side of the scene and animates that counter. On
 * the card, the ladder node is lent to another parent by TakeOff, scaled and moved there, and
 * returned by SetToDefault, which must follow before the card can control it again. The counter
 * animates one wrapper node that holds both the number and the finish sign. The movements are
 * separate tasks, so the caller decides their order and can cancel them by token.
 */
#include "playfield/views/obstacles/LadderViews.h"

#include "engine/motion/Tween.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/text/Text.h"
#include "presentation/audio/AudioComponents.h"
#include "presentation/graphics/CanvasSpriteRenderer.h"
#include "presentation/graphics/Shine.h"

namespace Features::Playfield::Views::Ladder {

using Engine::Ease;
using Engine::vec3;

static constexpr float kLadderStep = 0.25f;  // seconds
static constexpr float kLadderSwelling = 1.1f;

// ---- on a card

void LadderView::Describe(Fields<LadderView>& f) {
  f("_ladder", &LadderView::_ladder);
  f("_ladderSpriteRender", &LadderView::_ladderSpriteRender);
  f("_shinyAnimator", &LadderView::_shinyAnimator);
  f("_flyAudio", &LadderView::_flyAudio);
}

void LadderView::ShowOnCard(bool isShown) {
  // Once taken off, the ladder belongs to its flight, and hiding the card must not hide it.
  if (_ladder->Parent() == &Owner()) _ladder->SetActive(isShown);
}

void LadderView::TakeOff(Engine::Node& parent, int order) {
  // Must come before the change of parent, which is what the test looks at. A second TakeOff in
  // flight keeps the first order, not the one used for flying.
  if (_ladder->Parent() == &Owner()) _orderOnCard = _ladderSpriteRender->Sorting()->Order;
  _ladder->SetParent(parent);
  _ladder->SetEuler(Owner().Euler());  // however its card lies
  _ladder->SetActive(true);
  _ladderSpriteRender->SetOrder(order);
}

Task<> LadderView::UpScaleAnimationAsync(vec3 destinationScale, CancellationToken token) {
  // Goes a tenth beyond the goal, so a scale of 2 reaches 2.2; DownScaleAnimationAsync with the
  // same goal then settles it at 2. Together they take half a second.
  return ScaleTo(*_ladder, destinationScale * kLadderSwelling, kLadderStep).By(Ease::OutSine).Await(token);
}

Task<> LadderView::DownScaleAnimationAsync(vec3 destinationScale, CancellationToken token) {
  return ScaleTo(*_ladder, destinationScale, kLadderStep).By(Ease::InSine).Await(token);
}

Task<> LadderView::MoveAnimationAsync(vec3 destination, CancellationToken token) {
  // Aims in world coordinates, since the ladder's parent is whatever TakeOff was given.
  return MoveWorldTo(*_ladder, destination, 0.5f).By(Ease::InSine).Await(token);
}

void LadderView::PlayFlyAudio() { _flyAudio->Play(); }
Task<> LadderView::PlayShinyEffectAsync() { return _shinyAnimator->PlayOnce(Destroyed()); }

void LadderView::SetToDefault() {
  // Hidden first, so the jump back to the card isn't seen; ShowOnCard can bring it back
  // afterwards.
  _ladder->SetActive(false);
  _ladder->SetParent(Owner(), Engine::Keep::LocalPlace);
  // Place, angle and scale count from the parent, so they are cleared after the ladder is back
  // under its card.
  _ladder->SetPosition(vec3(0));
  _ladder->SetEuler(vec3(0));
  _ladder->SetScale(vec3(1));
  // Gives back the order that TakeOff kept.
  _ladderSpriteRender->SetOrder(_orderOnCard);
}

// ---- the counter

void LadderLeafsView::Describe(Fields<LadderLeafsView>& f) { f("_particle", &LadderLeafsView::_particle); }
void LadderLeafsView::Play() { _particle->Play(); }

void LadderUIView::Describe(Fields<LadderUIView>& f) {
  f("_ladderLeafsView", &LadderUIView::_ladderLeafsView);
  f("_animLadderWrapper", &LadderUIView::_animLadderWrapper);
  f("_ladderCounter", &LadderUIView::_ladderCounter).In("_animLadderWrapper");
  f("_ladderFinish", &LadderUIView::_ladderFinish).In("_animLadderWrapper");
  f("_ladderImage", &LadderUIView::_ladderImage).In("_ladderCounter");
  f("_ladderCount", &LadderUIView::_ladderCount).In("_ladderCounter");
  f("_shinyAnimator", &LadderUIView::_shinyAnimator);
  f("_moveInAudio", &LadderUIView::_moveInAudio);
  f("_moveOutAudio", &LadderUIView::_moveOutAudio);
  f("_leavesAudio", &LadderUIView::_leavesAudio);
}

void LadderUIView::OnDestroyed() {
  // Ends whatever still waits on tokens from these two sources before the nodes it moves are gone.
  LaddersTokenSource.Cancel();
  LadderCounterTokenSource.Cancel();
}

std::string LadderUIView::LadderCountText() const { return _ladderCount->Get(); }
void LadderUIView::SetUpLaddersCount(int count) { _ladderCount->Set(std::to_string(count)); }

void LadderUIView::ShowFinish(bool isFinish) {
  // Number and finish sign take turns; exactly one of them is active after this call.
  _ladderCounter->SetActive(!isFinish);
  _ladderFinish->SetActive(isFinish);
}

// Takes no token from the caller: only the end of this view stops the shine.
Task<> LadderUIView::PlayShineAsync() { return _shinyAnimator->PlayOnce(Destroyed()); }

Task<> LadderUIView::UpScaleAnimationAsync(CancellationToken token) {
  return ScaleTo(*_animLadderWrapper, kLadderSwelling, kLadderStep).By(Ease::OutSine).Await(token);
}

Task<> LadderUIView::DownScaleAnimationAsync(CancellationToken token) {
  return ScaleTo(*_animLadderWrapper, 1, kLadderStep).By(Ease::InSine).Await(token);
}

Task<> LadderUIView::MoveOutCounter(CancellationToken token) {
  _moveOutAudio->Play();
  // Leaves upwards with growing speed to 300 above its rest. MoveInCounter comes back to 0 while
  // slowing down, from wherever the wrapper stands.
  return MoveTo(*_animLadderWrapper, vec3(0, 300, 0), kLadderStep).By(Ease::InSine).Await(token);
}

Task<> LadderUIView::MoveInCounter(CancellationToken token) {
  _moveInAudio->Play();
  return MoveTo(*_animLadderWrapper, vec3(0), kLadderStep).By(Ease::OutSine).Await(token);
}

void LadderUIView::PLayLeavesAnimation() {
  _ladderLeafsView->Play();
  _leavesAudio->Play();
}

// Undoes a move or swelling at once, without a tween. Cancel running animations before it, as they
// would go on writing the same place and scale. The number and the finish sign are left as they
// are.
void LadderUIView::PutToRest() {
  _animLadderWrapper->SetPosition(vec3(0));
  _animLadderWrapper->SetScale(vec3(1));
}

}  // namespace Features::Playfield::Views::Ladder
