/*
 * Links the pointer's rotation, measured in turns, with wedge numbers, and plays the lights and
 * win clips. SetRotate turns the arrow, moves the highlight and raises SectorChanged when the
 * wedge differs from the former one. PlayWin passes the clip's blinks on as
 * SectorVisibilityChanged. GetSpinTarget and GetWedgeAt must stay each other's inverse, or the
 * highlight would end on a wedge other than the chosen one.
 */
#include "store/wheel/views/LuckyWheelSpinWheelAnimator.h"

#include <cmath>
#include <string>

#include "common/animation/AnimatorTasks.h"
#include "store/wheel/LuckyWheelConfigs.h"

namespace Features::LuckyWheel {

using LuckyWheelConsts::EdgesCount;

// Wedge 0 gives 4 turns and wedge 7 gives 3.125, so a spin from 0 makes more than three turns.
float GetSpinTarget(int wedge) { return 4 - float(wedge) / EdgesCount; }

int GetWedgeAt(float turns) {
  // The borders lie half a wedge off the centres: 3.625 turns give ceil(28.5) = 29, then 29 % 8 =
  // 5 and wedge 3. The outer remainder below turns 8 into 0.
  int passed = int(std::ceil(turns * EdgesCount - 0.5f));
  return (EdgesCount - passed % EdgesCount) % EdgesCount;
}

/// Plays the clip of a win, which tells each blink of the light by an event.
static Task<> PlayBlinking(LuckyWheelSpinWheelBaseAnimator& wheel, Engine::Link<Engine::Animator> animator,
                           std::string trigger, CancellationToken token) {
  // The subscription lives in this coroutine until the clip ends, so the task is awaited here and
  // not just returned.
  auto blinks = animator->Raised.Subscribe(&wheel, [&wheel](const std::string& event) {
    if (event == "OnSectorVisibilityChanged") wheel.SectorVisibilityChanged();
  });
  co_await Common::TriggerAsync(animator, trigger, token);
}

void LuckyWheelSpinWheelBaseAnimator::Describe(Fields<LuckyWheelSpinWheelBaseAnimator>& f) {
  f("_arrow", &LuckyWheelSpinWheelBaseAnimator::_arrow);
  f("_animator", &LuckyWheelSpinWheelBaseAnimator::Animator);
}

void LuckyWheelSpinWheelBaseAnimator::SetRotate(float turns) {
  // The exchange stores the new turns and hands back the old; a jump over several wedges raises a
  // single SectorChanged.
  int former = GetWedgeAt(std::exchange(_rotate, turns)), wedge = GetWedgeAt(turns);
  _arrow->SetEuler({0, 0, -360 * turns});
  UpdateHighlight(wedge);
  if (wedge != former) SectorChanged();
}

void LuckyWheelSpinWheelAnimator::Describe(Fields<LuckyWheelSpinWheelAnimator>& f) {
  f.Base<LuckyWheelSpinWheelBaseAnimator>();
  f("_highlightObject", &LuckyWheelSpinWheelAnimator::_highlightObject);
}

Task<> LuckyWheelSpinWheelAnimator::PlayWin(bool, CancellationToken token) {
  return PlayBlinking(*this, Animator, "WedgeWin", std::move(token));
}

void SuperLuckyWheelSpinWheelAnimator::Describe(Fields<SuperLuckyWheelSpinWheelAnimator>& f) {
  f.Base<LuckyWheelSpinWheelBaseAnimator>();
  f("_highlightObjects", &SuperLuckyWheelSpinWheelAnimator::_highlightObjects);
  f("_lightsParent", &SuperLuckyWheelSpinWheelAnimator::_lights);
}

void SuperLuckyWheelSpinWheelAnimator::BeginRotation() { _lights->Play("spin"); }

Task<> SuperLuckyWheelSpinWheelAnimator::PlayWin(bool isBlack, CancellationToken token) {
  _lights->Play();
  // The edge is found from the pointer, so the pointer must already stand on the winner.
  auto& edge = *_highlightObjects[size_t(GetWedgeAt(Rotate()))];
  return PlayBlinking(*this, edge.Animator, isBlack ? "BlackWedgeWin" : "WedgeWin", std::move(token));
}

void SuperLuckyWheelSpinWheelAnimator::UpdateHighlight(int wedge) {
  for (int index = 0; auto& edge : _highlightObjects) edge->HighlightObject->SetActive(index++ == wedge);
}

}  // namespace Features::LuckyWheel
