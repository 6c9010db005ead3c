#include "playfield/presentation/flights/TrayFlights.h"

#include <glm/geometric.hpp>

#include "base/WhenAll.h"
#include "common/animation/DravEase.h"
#include "ecs/components/CardViews.h"
#include "ecs/components/Cards.h"
#include "framework/systems/EcsNames.h"
#include "playfield/core/ObstacleRules.h"
#include "playfield/data/Cards.h"
#include "playfield/data/PlayfieldStates.h"
#include "playfield/presentation/timeline/Timelines.h"
#include "playfield/views/canvas/PlayfieldCanvas.h"
#include "playfield/views/cards/CardTurning.h"
#include "playfield/views/cards/CardView.h"

using M = PlayFieldMatcher;

namespace Features::Playfield {
namespace DravEase = Common::DravEase;
using Data::Cards::CardAnimationType;
using Engine::Along;
using Engine::Ease;
using glm::vec3;
using Views::Extension::RotateInRadLikeInDravSpaceXYZ;

void Views::LandOnTray(PlayFieldEntity& card) {
  if (!card.IsEnabled()) return;
  card.isPlacedOnCurrentTrayPos(true);
  if (card.hasCardView()) card.cardView().View->Settle();
  if (card.hasCardAnimationType()) card.RemoveCardAnimationType();
}

// ---- from the stack

float Views::CalculateCardAnimationDuration(vec3 from, vec3 to, float minDuration, float maxDuration, bool needsSqrt) {
  constexpr float kSpeed = 1600, kSqrtFactor = 0.75f;
  float duration = glm::distance(from, to) / kSpeed;
  return std::clamp(needsSqrt ? std::sqrt(duration) * kSqrtFactor : duration, minDuration, maxDuration);
}

Task<> Views::PlayMoveFromStackToTrayAnimation(PlayFieldContext& playField, PlayFieldEntity& card,
                                               Ref<PlayfieldCanvas> canvas, CancellationToken token,
                                               bool isShowingFront) {
  constexpr float kRise = 0.16f, kFall = 0.24f;
  token.ThrowIfCancelled();
  EntityRef<PlayFieldEntity> held(card);
  held->ReplaceCardAnimationType(CardAnimationType::StackToTray);
  playField.isRequestToMoveNextStackCardToTray(false);
  vec3 tray = canvas->TrayTransform().WorldPosition();
  held->isStackLayout(false);

  auto& view = *held->cardView().View;
  view.SetVisible(kRise);
  auto& node = view.Owner();
  node.SetParent(canvas->TrayTransform());
  vec3 place = node.WorldPosition(), angle = view.VirtualRealAngle();
  bool isRight = place.x > tray.x;
  if (!isShowingFront && isRight) angle.y += 2 * kPi;  // turns the other way round
  vec3 tilt = isShowingFront ? vec3(0, -1, 0.25f) : vec3(0, 0, isRight ? 0.5f : -0.5f);
  vec3 middle = angle / 2.f + tilt;

  Timeline::ApplyTimelinePosition(*held, node,
                                  {{Timeline::FromHere},
                                   {kRise, (place + tray) / 2.f + vec3(0, 100, -200), Ease::Linear},
                                   {kRise + kFall, tray, Ease::OutSine}},
                                  token);
  co_await WhenAll(TaskList(
      Timeline::WaitForTimelineEnd(playField, *held, token),
      RotateInRadLikeInDravSpaceXYZ(view, angle, middle, kRise).By(Ease::Linear).Await(token),
      RotateInRadLikeInDravSpaceXYZ(view, middle, vec3(0), kFall).By(Ease::OutSine).After(kRise).Await(token)));
  Playfield::Views::LandOnTray(*held);
}

Stack::Views::MoveStackCardToTrayViewSystem::MoveStackCardToTrayViewSystem(Ref<PlayFieldContext> playField,
                                                                           Ref<PlayfieldCanvas> canvas)
    : _playField(std::move(playField)),
      _canvas(std::move(canvas)),
      _drawn(_playField->GetGroup(M::AllOf(M::TrayCard, M::StackCard, M::CardView, M::CardCancellationTokenSource)
                                      .NoneOf(M::PlacedOnCurrentTrayPos, M::CardAnimationType,
                                              M::RequireCardUnfoldAnimation, M::ApplyUndoAction))) {}
void Stack::Views::MoveStackCardToTrayViewSystem::Execute() {
  if (!_playField->isRequestToMoveNextStackCardToTray() || _drawn.IsEmpty()) return;
  _playField->isRequestPlayAudioFromStackToTray(true);
  for (auto& card : _drawn) {
    auto token = card.cardCancellationTokenSource().Value->Token();
    Playfield::Views::PlayMoveFromStackToTrayAnimation(*_playField, card, _canvas, token, card.isAlwaysShowFront())
        .Forget();
  }
}

// ---- from the board

Stack::Views::MovePlayfieldCardToTrayViewSystem::MovePlayfieldCardToTrayViewSystem(Ref<PlayFieldContext> playField,
                                                                                   Ref<PlayfieldCanvas> canvas)
    : ReactiveEcsSystemController(
          playField, {M::AllOf(M::PlayedCard, M::PlayfieldCard, M::CardFrontShowed, M::CardCancellationTokenSource)
                          .NoneOf(M::PlacedOnCurrentTrayPos, M::RopesWaitingCard, M::CardAnimationType)
                          .Added()}),
      _playField(playField),
      _canvas(std::move(canvas)) {}
bool Stack::Views::MovePlayfieldCardToTrayViewSystem::Filter(PlayFieldEntity& card) {
  bool isOnBoard = card.isPlayfieldCard() && card.isPresentVisuallyOnPlayfield() && card.isCardFrontShowed();
  bool isMovedByOthers =
      card.hasStackCard() || card.isApplyUndoAction() || card.isCornerWildCard() || card.isPlayedByWindmillCard();
  return card.hasPlayedCard() && isOnBoard && card.hasCardView() && card.hasCardCancellationTokenSource() &&
         !isMovedByOthers && !card.isPlacedOnCurrentTrayPos() && !card.hasCardAnimationType();
}
void Stack::Views::MovePlayfieldCardToTrayViewSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  vec3 tray = _canvas->TrayTransform().WorldPosition();
  for (auto& card : cards) PlayAnim(card, tray, card.cardCancellationTokenSource().Value->Token()).Forget();
}

Task<> Stack::Views::MovePlayfieldCardToTrayViewSystem::PlayAnim(PlayFieldEntity& card, vec3 tray,
                                                                 CancellationToken token) {
  constexpr float kDuration = 0.75f, kHalf = kDuration / 2;
  constexpr float kHeight = Data::Cards::ClassicCard::Size.y;
  token.ThrowIfCancelled();
  EntityRef<PlayFieldEntity> held(card);
  held->isPresentVisuallyOnPlayfield(false);
  held->ReplaceCardAnimationType(CardAnimationType::PlayfieldToTray);

  auto& view = *held->cardView().View;
  auto& node = view.Owner();
  node.SetParent(_canvas->TrayTransform());
  vec3 place = node.WorldPosition(), angle = view.VirtualRealAngle();
  // The lower it lies, the higher it rises; but the spinning card stays on the screen, also as it comes nearer.
  constexpr float kRoomAbove = 0.85f * kHeight;
  auto& screen = _canvas->Owner();
  float highest = screen.ToWorld({0, screen.Bounds().Max.y - kRoomAbove, 0}).y;
  float top = place.y + kHeight + (350 - place.y) * 0.0014285714f * kHeight;
  top = std::max(place.y, std::min(top, highest));
  vec3 turned = angle + vec3(0, 0, place.x > tray.x ? -2 * kPi : 2 * kPi);
  co_await WhenAll(
      TaskList(MoveWorldTo(node, Along::X, tray.x, kDuration).By(Ease::OutSine).Await(token),
               MoveWorldTo(node, Along::Y, top, kHalf).By(Ease::OutSine).Await(token),
               MoveWorldTo(node, Along::Y, tray.y, kHalf).By(Ease::InSine).After(kHalf).Await(token),
               MoveWorldTo(node, Along::Z, place.z - 200, kHalf).By(Ease::OutSine).Await(token),
               MoveWorldTo(node, Along::Z, tray.z, kHalf).By(Ease::InSine).After(kHalf).Await(token),
               ScaleTo(node, Data::Cards::ClassicCard::Scale, kHalf)
                   .By(DravEase::INTERPOLATION_SMOOTHERSTEP_IN)
                   .After(kHalf)
                   .Await(token),
               RotateInRadLikeInDravSpaceXYZ(view, turned, vec3(0), kDuration).By(Ease::OutSine).Await(token)));
  token.ThrowIfCancelled();
  Playfield::Views::LandOnTray(*held);
}

// ---- cards that play themselves

Views::RequestAutoplayedCardAnimationSystem::RequestAutoplayedCardAnimationSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField,
                                  {M::AllOf(M::PresentVisuallyOnPlayfield).Removed(), M::AllOf(M::HiddenCard).Added(),
                                   M::AllOf(M::ScrollInProgress).Removed(), M::AllOf(M::CardAnimationType).Removed()}),
      _playField(playField),
      _collectedPages(_playField->GetGroup(M::AllOf(M::LadderPage, M::Collected, M::PresentVisuallyOnPlayfield))),
      _leavingLadderCards(_playField->GetGroup(M::AllOf(M::LadderCard, M::HiddenCard, M::PresentVisuallyOnPlayfield))),
      _leavingCodeBreakers(
          _playField->GetGroup(M::AllOf(M::CodeBreaker, M::HiddenCard, M::PresentVisuallyOnPlayfield))) {}

bool Views::RequestAutoplayedCardAnimationSystem::AllObstaclesCleared(const PlayFieldEntity& card) {
  // A ladder climbs only after its own cards have left, so those can't wait for the climb.
  bool waitsForClimb = !_collectedPages.IsEmpty() && _leavingLadderCards.IsEmpty();
  return !waitsForClimb && CodeBreakersCleared(card) &&
         !(_playField->isScrollLevel() && Extensions::IsScrollNeedsToMove(*_playField));
}
bool Views::RequestAutoplayedCardAnimationSystem::CodeBreakersCleared(const PlayFieldEntity& card) {
  if (_leavingCodeBreakers.IsEmpty()) return true;
  if (!card.hasCardPosition()) return false;
  return !Extensions::IsCardCoveredByCodeBreakerFromGroup(card, _leavingCodeBreakers);
}
bool Views::RequestAutoplayedCardAnimationSystem::Filter(PlayFieldEntity& card) {
  bool hasLeft = card.isSlicedCardByPowerUp() || card.isPlayedByWindmillCard() ||
                 !card.isPresentVisuallyOnPlayfield() || (card.isHiddenCard() && !card.isUnplayableCard());
  return hasLeft && AllObstaclesCleared(card);
}
void Views::RequestAutoplayedCardAnimationSystem::Execute(Common::Ecs::EntitySpan<PlayFieldEntity>) {
  _playField->isAutoplayedCardAnimationRequired(true);
}

}  // namespace Features::Playfield
