/*
 * Animates a bomb through tweens on nested nodes: the outer root shakes and swells, the view root
 * below it scales when the bomb comes or goes, and the counter rolls inside that. Glow and idle
 * shake are loops that begin when the component is enabled and start themselves again on
 * completion, so changed settings are picked up by the next round. Fire and fuse are driven on
 * request. IsShowed follows the coming and going, but is set at different moments for each.
 */
#include "playfield/views/obstacles/BombView.h"

#include "base/WhenAll.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/ui/CanvasGroup.h"
#include "presentation/graphics/CanvasSpriteRenderer.h"
#include "presentation/graphics/ParticleHelpers.h"

namespace Features::Playfield::Views {

using Engine::Along;
using Engine::Ease;
using Engine::vec3;
using Engine::vec4;

static constexpr float kBombSwing = 0.1f;  // seconds of each step of a shake
static constexpr float kCounterWay = 50;

void BombView::Describe(Fields<BombView>& f) {
  f("_sortingGroup", &BombView::_sortingGroup);
  f("_bombRoot", &BombView::_bombRoot);
  f("_viewRoot", &BombView::_viewRoot).In("_bombRoot");
  f("_viewSortingGroup", &BombView::_viewSortingGroup);
  f("_canvasGroup", &BombView::_canvasGroup);
  f("_glowImage", &BombView::_glowImage).In("_viewRoot");
  f("_fuseTransform", &BombView::_fuseTransform).In("_viewRoot");
  f("_vfxController", &BombView::_vfxController).In("_fuseTransform");
  f("_rootCounter", &BombView::_rootCounter).In("_viewRoot");
  f("_counterImages", &BombView::_counterImages).In("_rootCounter");
  f("_skullImage", &BombView::_skullImage).In("_rootCounter");
}

void BombView::OnEnabled() {
  StartShakeLoop();
  StartGlow();
}

// Both loops begin anew from their completion, so they are killed here and not completed.
void BombView::OnDisabled() {
  _glowSequence.Kill();
  _shakeSequence.Kill();
}

// ---- glow, shake and fuse

void BombView::StartGlow() {
  constexpr vec4 kDim(1, 1, 1, 80 / 255.f);
  // The starting scale of 0.5 gives one second down and one second up; a scale of 1 halves both.
  // It must be above zero.
  float half = 0.5f / _glowTimeScale;
  _glowSequence = Engine::Sequence()
                      .Append(ColorTo(*_glowImage, kDim, half).By(Ease::InOutSine))
                      .Append(ColorTo(*_glowImage, vec4(1), half).By(Ease::InOutSine))
                      .For(*this)
                      .OnComplete([this] { StartGlow(); });
}

void BombView::ChangeGlow(float timeScale, vec3 scale) {
  _glowTimeScale = timeScale;
  _glowImage->Owner().SetScale(scale);
}

// After the rest come four ever smaller swings and a return to upright, five steps of 0.1 seconds,
// so the shake itself lasts half a second.
Engine::Sequence BombView::Shake(float rest) {
  Engine::Sequence shake;
  shake.Wait(rest);
  for (float degrees : {10.f, -8.f, 6.f, -4.f})
    shake.Append(TurnTo(*_bombRoot, Along::Z, degrees, kBombSwing).By(Ease::InOutSine));
  shake.Append(TurnTo(*_bombRoot, Along::Z, 0, kBombSwing)).For(*this);
  return shake;
}

void BombView::StartShakeLoop() {
  _shakeSequence = Shake(_shakeLoopEndTime).OnComplete([this] { StartShakeLoop(); });
}

void BombView::ResetShake(float time) {
  // Set before the completion below, because that starts the next loop, which reads it. A time of
  // 10 gives 9.9 seconds of rest, so the first swing is at its widest at 10.
  _shakeLoopEndTime = time - kBombSwing;
  if (_shakeSequence.IsActive()) _shakeSequence.Complete();
}

void BombView::ShakeOnUndo(float time) {
  // Finishing the older undo shake first leaves a single one turning the root when the new one
  // starts.
  if (_undoShakeSequence.IsActive()) _undoShakeSequence.Complete();
  ResetShake(time);
  _undoShakeSequence = Shake(0);
}

void BombView::PlayFire() { _vfxController->Play(); }
void BombView::SetFireLooping(bool isOn) { _vfxController->SetLoop(isOn); }
void BombView::StopFire() { _vfxController->Stop(); }

Task<> BombView::MoveFuse(vec3 endPosition, CancellationToken token) {
  KillTweens(*_fuseTransform);
  return MoveTo(*_fuseTransform, endPosition, 0.4f).By(Ease::InOutSine).Await(token);
}

// ---- the counter

void BombView::ChangeCounterImage(const Engine::Sprite& first, const Engine::Sprite& second) {
  auto& units = _counterImages[1]->Owner();
  units.SetActive(bool(second));
  // The second digit's place serves as the measure for both: if it stands at x 20, the first goes
  // to -20, and a lone first digit goes to 0.
  _counterImages[0]->Owner().SetPosition({second ? -units.Position().x : 0, units.Position().y, 0});
  _counterImages[0]->SetPicture(first);
  _counterImages[1]->SetPicture(second);
}

void BombView::SetSkullSprite(const Engine::Sprite& skull) {
  for (auto& digit : _counterImages) digit->SetEnabled(false);
  _skullImage->SetEnabled(true);
  _skullImage->SetPicture(skull);
}

// Squeezing the width while moving sideways makes the flat counter seem to turn round the bomb.
Task<> BombView::RollCounter(float x, float width, Ease ease, CancellationToken token) {
  constexpr float kDuration = 0.4f;
  return WhenAll(TaskList(ScaleTo(*_rootCounter, Along::X, width, kDuration).By(ease).Await(token),
                          MoveTo(*_rootCounter, Along::X, x, kDuration).By(ease).Await(token)));
}

Task<> BombView::CounterMoveRight(CancellationToken token) { return RollCounter(kCounterWay, 0, Ease::OutSine, token); }
Task<> BombView::CounterMoveLeft(CancellationToken token) { return RollCounter(0, 1, Ease::InSine, token); }

Task<> BombView::CounterMiddleDelay(CancellationToken token) {
  co_await Delay(0.2f, token);
  // The jump from 50 to -50 happens while the width is 0, so it isn't seen; CounterMoveLeft then
  // opens the counter from the other side towards 0.
  _rootCounter->SetPosition(_rootCounter->Position() - vec3(2 * kCounterWay, 0, 0));
}

void BombView::SetRotationViewAfterUndo() {
  // Clears only x, the one coordinate a roll changes; height and depth stay.
  _rootCounter->SetPosition(_rootCounter->Position() * vec3(0, 1, 1));
  _rootCounter->SetScale(vec3(1));
  _rootCounter->SetActive(true);
}

// ---- coming and going

Task<> BombView::ChangePresence(float to, CancellationToken token) {
  constexpr float kDuration = 0.5f;
  // Show and Fade drive the same scale and alpha, so whichever was running must stop before the
  // other begins.
  KillTweens(*_viewRoot);
  KillTweens(*_canvasGroup);
  return WhenAll(
      TaskList(ScaleTo(*_viewRoot, to, kDuration).Await(token), FadeTo(*_canvasGroup, to, kDuration).Await(token)));
}

Task<> BombView::Show() {
  co_await ChangePresence(1, Destroyed());
  // Set only after the half second of appearing, whereas Fade clears it at once.
  IsShowed = true;
}

Task<> BombView::Fade(CancellationToken token) {
  auto fading = ChangePresence(0, token);
  HideBeforePowerUp();
  return fading;
}

void BombView::TakeViewRootBack() {
  // The parent comes first, as place and angle count from it. Scale and alpha are left as they
  // are; Show brings those back.
  _viewRoot->SetParent(*_bombRoot, Engine::Keep::LocalPlace);
  _viewRoot->SetPosition(vec3(0));
  _viewRoot->SetEuler(vec3(0));
}

// The three run together, but the fade waits for the swelling: with 0.2 and 0.5 seconds it ends at
// 0.7. The shake keeps the task going for at least half a second.
Task<> BombView::HideAfterExplode(float scaleTime, float hideTime, vec3 endScale) {
  IsShowed = false;
  auto token = Destroyed();
  return WhenAll(TaskList(ScaleTo(*_bombRoot, endScale, scaleTime).By(Ease::OutQuad).Await(token),
                          Shake(0).Await(token),
                          FadeTo(*_canvasGroup, 0, hideTime).By(Ease::Linear).After(scaleTime).Await(token)));
}

void BombView::HideBeforePowerUp() {
  StopFire();
  IsShowed = false;
}

}  // namespace Features::Playfield::Views
