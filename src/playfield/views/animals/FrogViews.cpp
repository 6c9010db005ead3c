/*
 * Moves the frog between places on the board, sinks and restores its lily pad, and plays a splash.
 * A jump runs several tweens side by side for place, turn and size, and draws the frog above
 * everything while it is in the air. The caller starts the matching clip first, because both kinds
 * of jump end by waiting for it and then give the frog its resting order. The pad works apart from
 * this, under the token of its carried root.
 */
#include "playfield/views/animals/FrogViews.h"

#include <numbers>

#include "base/FrameLoop.h"
#include "base/WhenAll.h"
#include "common/animation/DravEase.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/scene/LinkFields.h"
#include "engine/ui/CanvasGroup.h"
#include "playfield/data/PlayfieldConstants.h"
#include "playfield/views/cards/CardTurning.h"
#include "presentation/animation/AnimationAdapter.h"

namespace Features::Playfield::Views::Frog {
namespace DravEase = Common::DravEase;
using Engine::Along;
using Engine::Ease;
using Engine::vec3;
using Depth = Data::Constants::DepthOrderConfiguration;

static constexpr float kDegrees = 180 / std::numbers::pi_v<float>;

// ---- the frog

void FrogView::Describe(Fields<FrogView>& f) {
  f.Base<AnimalView>();
  f("_sortingGroup", &FrogView::_sortingGroup);
}

void FrogView::OnCreated() { Owner().SetPosition(AnimConfig::EntryPositions[0]); }

// Linked to the end of the view, so the clip is not awaited beyond it. A cancel reaches the caller
// as an exception.
Task<> FrogView::Play(std::string animationName, CancellationToken token) {
  return _animationAdapter->Play(std::move(animationName), false, Common::AnimCancellationType::Throw,
                                 GetLinkedToken(token, Destroyed()));
}

// For (500, 0, 0) this gives the entry at x = 700. Of two equally near the first in the table
// wins: x = 0 gives -700.
vec3 FrogView::GetClosestEntryPosition(vec3 to) {
  return std::ranges::min(AnimConfig::EntryPositions, {}, [&](vec3 entry) { return glm::distance(entry, to); });
}

// Measured from where the frog is now: at x = 300 it leaves on the left, at x = -2000.
vec3 FrogView::GetDistantExitPosition() const {
  return std::ranges::max(AnimConfig::ExitPositions, {},
                          [&](vec3 exit) { return glm::distance(exit, Owner().Position()); });
}

// At 1000 units a second, 600 units take 0.6 s; 300 units are held at 0.5 s and 2000 at 0.8 s.
float FrogView::JumpDurationTo(vec3 target) const {
  return std::clamp(glm::distance(target, Owner().Position()) / AnimConfig::FrogSpeed, AnimConfig::MinJumpDuration,
                    AnimConfig::MaxJumpDuration);
}

// The middle is 0.65 s, so jumps of less than 650 units are fast.
bool FrogView::IsFastJumpTo(vec3 target) const {
  return JumpDurationTo(target) < (AnimConfig::MinJumpDuration + AnimConfig::MaxJumpDuration) / 2;
}

bool FrogView::IsFrogInsideScreen(const Engine::Camera& worldCamera) const {
  return Engine::Rect{{0, 0}, {1, 1}}.Contains(Engine::vec2(worldCamera.WorldToViewport(Owner().WorldPosition())));
}

// Turns towards the target in the first tenth of the jump and to the final angle between 0.7 and
// 0.9 of it. The size grows for one half and shrinks for the other.
Task<> FrogView::JumpToPosition(vec3 target, float targetAngle, int sortingOrderOnJumpLanding,
                                CancellationToken token) {
  auto& frog = Owner();
  float duration = JumpDurationTo(target), half = duration / 2;
  // The landing order is set at half the clip: at 0.5 s in a fast jump, and at 1 s in a slow one,
  // when the move of at most 0.8 s is over.
  float clip = IsFastJumpTo(target) ? AnimConfig::FastJumpAnimationTime : AnimConfig::SlowJumpAnimationTime;
  float heading = Extension::GetAngle2D(target, frog.Position()) * kDegrees - 90;
  // The longest jump, 0.8 s, doubles the size; the shortest, 0.5 s, reaches about 1.81.
  float peak = 1.5f + 0.5f * duration / AnimConfig::MaxJumpDuration;
  _sortingGroup->SetOrder(Depth::UpperAllDepthOrder);
  // A cancelled jump may have left another size behind.
  frog.SetScale(vec3(1));
  co_await WhenAll(TaskList(MoveTo(frog, target, duration).By(DravEase::SmootherstepInOut).Await(token),
                            TurnTo(frog, Along::Z, heading, 0.1f * duration).By(Ease::Linear).Await(token),
                            TurnTo(frog, Along::Z, targetAngle * kDegrees, 0.2f * duration)
                                .By(Ease::Linear)
                                .After(0.7f * duration)
                                .Await(token),
                            ScaleTo(frog, vec3(peak, peak, 1), half).By(Ease::Linear).Await(token),
                            ScaleTo(frog, 1, half).After(half).Await(token),
                            SetOrderAfter(clip / 2, sortingOrderOnJumpLanding, token)));
  co_await Rest(token);
}

Task<> FrogView::UndoJumpToPosition(vec3 target, float cardAngle, CancellationToken token) {
  constexpr float kHalf = AnimConfig::UndoJumpDuration / 2;
  _sortingGroup->SetOrder(Depth::UpperAllDepthOrder);
  co_await ScaleTo(Owner(), 0, kHalf).By(DravEase::INTERPOLATION_SMOOTHERSTEP_OUT).Await(token);
  // The frog has shrunk to nothing here, so its change of place and angle is not seen.
  Owner().SetPosition(target);
  Owner().SetEuler({0, 0, cardAngle * kDegrees});
  co_await ScaleTo(Owner(), 1, kHalf).By(Ease::Linear).Await(token);
  co_await Rest(token);
}

Task<> FrogView::SetOrderAfter(float seconds, int order, CancellationToken token) {
  co_await Delay(seconds, token);
  _sortingGroup->SetOrder(order);
}

Task<> FrogView::Rest(CancellationToken token) {
  // If this is cancelled, the line below is skipped and the order stays as the jump left it.
  co_await _animationAdapter->WaitForComplete(token);
  _sortingGroup->SetOrder(Depth::ObstacleDepthOrder);
}

// ---- its pad

static constexpr float kPadDuration = 0.5f;

// At the end the pad is back on its card but still has alpha 0, as SetToDefault does not touch
// that; FadeIn brings it back. If SetToDefault is called meanwhile, the wait is cancelled and the
// last line is not reached.
Task<> LilyView::Sink(Engine::Node& board, int sortingOrder) {
  auto token = Away();
  Leave(board, sortingOrder);
  co_await WhenAll(TaskList(TurnTo(Root(), Along::Z, -90, kPadDuration).By(Ease::InOutSine).Await(token),
                            FadeTo(*_rootCanvasGroup, 0, kPadDuration).By(Ease::InOutSine).Await(token)));
  SetToDefault();
}

// Runs under the token of Away, so it must start after SetToDefault, which would stop it halfway.
void LilyView::FadeIn() { FadeTo(*_rootCanvasGroup, 1, kPadDuration).By(Ease::InOutSine).Await(Away()).Forget(); }

// ---- the splash

void WaterDropView::Describe(Fields<WaterDropView>& f) { f("_waterDropParticle", &WaterDropView::_waterDropParticle); }

void WaterDropView::Show(vec3 worldPosition) {
  Owner().SetWorldPosition(worldPosition);
  _waterDropParticle->Play();
}

}  // namespace Features::Playfield::Views::Frog
