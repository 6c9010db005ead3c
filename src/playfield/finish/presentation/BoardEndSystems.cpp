/*
 * Brings the board to rest and clears it off the screen at the end of a level, in three steps that
 * are each started by an event of their own. One waits until no card is being animated, one fades
 * canvas groups for a win or a loss, and one throws the cards outwards. They meet in
 * CardAnimationType: FlyOut sets it for the length of a flight, and the wait watches the group of
 * cards that have it. The wait and the fade hold the input lock; the throw does not.
 */
#include "playfield/finish/presentation/BoardEndSystems.h"

#include <glm/geometric.hpp>

#include "base/WhenAll.h"
#include "common/random/WeightedPick.h"
#include "ecs/components/CardViews.h"
#include "ecs/components/Finish.h"
#include "ecs/components/Obstacles.h"
#include "engine/motion/Tween.h"
#include "engine/ui/CanvasGroup.h"
#include "framework/systems/EcsNames.h"
#include "playfield/data/PlayfieldStates.h"
#include "playfield/finish/presentation/InputLock.h"
#include "playfield/views/canvas/PlayfieldCanvas.h"
#include "playfield/views/cards/CardTurning.h"
#include "playfield/views/cards/CardView.h"
#include "playfield/views/obstacles/ReflectionCardView.h"

using M = PlayFieldMatcher;

namespace Features::Playfield {
using Engine::Ease;
using glm::vec2;
using glm::vec3;

// ---- coming to rest

Task<> Finish::FinishWaitAllAnimationSystem::Perform(Common::WaitAllAnimationStartEvent, CancellationToken token) {
  constexpr double kLongest = 20;  // seconds; a card that was forgotten in its flight must not hold the level for ever
  InputLock lock(*_locker);
  Deadline limit(kLongest, Clock::Scaled);
  co_await WaitUntil(
      [&] { return (_animated.IsEmpty() && !_playField->isPowerUpAnimationProcess()) || limit.IsOver(); }, token);
  if (limit.IsOver()) Logger().Warning("Some card never came to rest");
}

// ---- fading

static constexpr float kFadeDuration = 0.4f;

// Null groups are skipped. The groups are read to their end before the call returns, so the
// reference need not outlive it, even when the task is not awaited.
static Task<> FadeOut(const Views::PlayfieldCanvas::CanvasGroups& groups, CancellationToken token) {
  std::vector<Task<>> fading;
  for (auto& group : groups) {
    if (group) fading.push_back(FadeTo(*group, 0, kFadeDuration).Await(token));
  }
  return WhenAll(std::move(fading));
}

Task<> Finish::FinishPlayfieldFadeSystem::Perform(Common::PlayfieldFadeStartEvent start, CancellationToken token) {
  InputLock lock(*_locker);
  // Either way the step lasts one fade of 0.4 s. On a win the groups and the board fade together.
  // On a loss the explosion groups go first, and the step ends while the lose groups are still
  // fading.
  if (start.IsWon) {
    FadeOut(_canvas->WinCanvasGroups(), token).Forget();
    auto& board = _canvas->PlayfieldTransform().GetOrAdd<Engine::CanvasGroup>();
    co_await FadeTo(board, 0, kFadeDuration).Await(token);
  } else {
    co_await FadeOut(_canvas->ExplosionCanvasGroups(), token);
    FadeOut(_canvas->LoseCanvasGroups(), token).Forget();
  }
}

// ---- bursting

Explode::ExplodePlayfieldSystem::ExplodePlayfieldSystem(Ref<PlayFieldContext> playField,
                                                        Ref<Views::PlayfieldCanvas> canvas, Ref<IRandom> random)
    : _playField(playField),
      _canvas(std::move(canvas)),
      _random(std::move(random)),
      _all(playField->GetGroup(
          M::AllOf(M::VisibleCardView, M::CardView, M::CardCancellationTokenSource).NoneOf(M::CardExplodeResistance))),
      _board(playField->GetGroup(M::AllOf(M::PlayfieldCard, M::VisibleCardView, M::CardView)
                                     .NoneOf(M::PlacedOnCurrentTrayPos, M::CardExplodeResistance))),
      _streakCards(playField->GetGroup(M::AllOf(M::StreakCardReward, M::StreakCardCancellationTokenSource))) {}

/// The cards still fly while the level goes on to its next step.
Task<> Explode::ExplodePlayfieldSystem::Perform(Common::ExplodePlayfieldStartEvent, CancellationToken) {
  if (!_playField->isPlayfieldCleared()) ExplodePlayfield();
  return {};
}

void Explode::ExplodePlayfieldSystem::ExplodePlayfield() {
  bool isSuicide = _playField->hasPlayfieldExplosionType() &&
                   _playField->playfieldExplosionType().Value == Data::PlayfieldExplosionType::Suicide;
  if (isSuicide) {
    for (auto& card : _streakCards) card.streakCardCancellationTokenSource().Value->Cancel();
  }
  vec2 scroll = _playField->hasScrollPlayfieldPosition() ? _playField->scrollPlayfieldPosition().Value : vec2(0);
  vec3 center = _playField->hasFlyoutPosition() ? _playField->flyoutPosition().Position : vec3(scroll, 0);
  // A Suicide explosion takes _all, which can also hold cards outside the board or on the tray.
  for (auto& card : isSuicide ? _all : _board) {
    if (card.hasCardCancellationTokenSource()) card.cardCancellationTokenSource().Value->Cancel();
    // The old source was cancelled to stop work that still ran on the card. A cancelled source
    // stays cancelled, so later work needs this new one.
    card.ReplaceCardCancellationTokenSource(CancellationSource());
    FlyOut(card, scroll, center).Forget();
  }
  constexpr float kReflectionHideDuration = 0.5f;
  for (auto& card : _board) {
    if (card.hasReflectionCard() && card.hasReflectionCardView())
      FadeTo(card.reflectionCardView().View->CanvasGroup(), 0, kReflectionHideDuration);
  }
}

vec3 Explode::ExplodePlayfieldSystem::DirectionFrom(vec3 center, vec3 place) {
  vec3 way = place - center;
  // A card exactly at the centre has no direction, and normalising a zero vector would give NaN,
  // so it gets a random angle in the plane.
  if (way == vec3(0)) {
    float angle = Common::NextFloat(*_random, 0, 2 * std::numbers::pi_v<float>);
    way = {std::cos(angle), std::sin(angle), 0};
  }
  return glm::normalize(way);
}
// One to two full turns, either way round: a draw of 0 from Next(0, 2) makes the turn negative.
float Explode::ExplodePlayfieldSystem::RangeForRotation() {
  constexpr float kTurn = 2 * std::numbers::pi_v<float>;
  float turn = Common::NextFloat(*_random, kTurn, 2 * kTurn);
  return _random->Next(0, 2) ? turn : -turn;
}

Task<> Explode::ExplodePlayfieldSystem::FlyOut(PlayFieldEntity& card, vec2 scroll, vec3 center) {
  constexpr float kDuration = 3, kThrow = 2560, kBeyondEdge = 333, kDepth = -800;
  auto token = DisposeCancellation();
  EntityRef<PlayFieldEntity> held(card);
  held->ReplaceCardAnimationType(Data::Cards::CardAnimationType::Flyout);
  auto& view = *held->cardView().View;
  vec3 from = view.VirtualRealAngle(), place = view.Owner().Position();
  vec2 room = _canvas->Owner().Size() / 2.f + kBeyondEdge;
  // Ends at most 333 units beyond the canvas's edge, clamped per axis around the scroll position.
  // With a canvas 1000 wide, no scroll and the centre at 0, a card at x = 100 thrown straight
  // right aims at 2660 and stops at 500 + 333 = 833.
  vec2 end = glm::clamp(vec2(place + kThrow * DirectionFrom(center, place)), scroll - room, scroll + room);
  vec3 turned(from.x, 0, 0);
  turned.y = RangeForRotation();
  turned.z = RangeForRotation();
  if (held->isMouse() || held->isSquirrel()) turned.x = turned.y = 0;
  co_await WhenAll(TaskList(
      MoveTo(view.Owner(), vec3(end, kDepth), kDuration).By(Ease::OutSine).Await(token),
      Views::Extension::RotateInRadLikeInDravSpaceXYZ(view, from, turned, kDuration).By(Ease::OutSine).Await(token)));
  // During the 3 s of flight the entity may have been disabled or have lost the component, so both
  // are checked. Removing it takes the card out of the group that FinishWaitAllAnimationSystem
  // waits on.
  if (held->IsEnabled() && held->hasCardAnimationType()) held->RemoveCardAnimationType();
}

}  // namespace Features::Playfield
