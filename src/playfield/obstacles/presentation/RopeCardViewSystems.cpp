/*
 * Shows how two cards tied by a rope behave: they wait together, follow each other to the tray,
 * tug at the rope when tapped in vain, and turn pale or bright. The RopesWaitingCard mark connects
 * these parts. The status system marks both cards of a pair while a broken lock is still leaving.
 * A card that is played while marked becomes a follower, which flies off once its partner lies on
 * the tray. The last two systems only change the cards' look, and their conditions exclude each
 * other.
 */
#include "playfield/obstacles/presentation/RopeCardViewSystems.h"

#include <glm/trigonometric.hpp>

#include "base/WhenAll.h"
#include "ecs/components/CardViews.h"
#include "ecs/components/Cards.h"
#include "playfield/core/ObstacleRules.h"
#include "playfield/core/PlayRule.h"
#include "playfield/data/Cards.h"
#include "playfield/obstacles/RopeSystems.h"
#include "playfield/presentation/flights/TrayFlights.h"
#include "playfield/presentation/timeline/Timelines.h"
#include "playfield/views/cards/CardTurning.h"
#include "playfield/views/cards/CardView.h"
#include "playfield/views/obstacles/RopeViews.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::Ropes::View {

using Data::Cards::CardAnimationType;
using Engine::Ease;
using glm::vec3;

// Being played and still marked as waiting is what makes a card a follower. The status system
// watches this group, and the flight system narrows it to cards without an animation.
static constexpr auto kFollower = M::AllOf(M::PlayfieldCard, M::ConnectedCardId, M::PlayedCard, M::RopesWaitingCard);

// Measured between the places on the board and not between the nodes, because the partner already
// lies on the tray when this is called. The result stays between 0.3 and 1 second.
float FollowingDuration(const PlayFieldEntity& card, const PlayFieldEntity& partner) {
  return Views::CalculateCardAnimationDuration(vec3(card.cardPosition().Position, 0),
                                               vec3(partner.cardPosition().Position, 0), 0.3f, 1, true);
}

// True from the moment the turn to the front is requested, so the look can change during the turn
// and not after it. A card that isn't opened never counts.
bool ShowsItsFace(const PlayFieldEntity& card) {
  bool isTurning = card.isRequestShowCardFront() ||
                   (card.hasCardAnimationType() && card.cardAnimationType().Value == CardAnimationType::ShowFront);
  return card.isOpened() && (card.isCardFrontShowed() || isTurning);
}

// ---- waiting

UpdateRopeCardWaitingStatusViewSystem::UpdateRopeCardWaitingStatusViewSystem(Ref<PlayFieldContext> playField)
    : _playField(std::move(playField)),
      _playedWaiting(_playField->GetGroup(kFollower)),
      _unplayedWaiting(_playField->GetGroup(
          M::AllOf(M::ConnectedCardId, M::RopesWaitingCard).NoneOf(M::PlayedCard, M::RequestAutoplayCard))),
      _outOfView(_playField->GetGroup(
          M::AllOf(M::PlayfieldCard, M::ConnectedCardId, M::OutOfViewport).NoneOf(M::RopesWaitingCard))),
      _inView(_playField->GetGroup(
          M::AllOf(M::ConnectedCardId).NoneOf(M::PlayedCard, M::OutOfViewport, M::RopesWaitingCard))),
      _leavingCodeBreakers(
          _playField->GetGroup(M::AllOf(M::CodeBreaker, M::PresentVisuallyOnPlayfield, M::HiddenCard))) {}

void UpdateRopeCardWaitingStatusViewSystem::Initialize() {
  _cameIntoView = _outOfView.OnRemoved([this](PlayFieldEntity& card, const Common::Ecs::GroupChange& change) {
    // Marking a card as waiting also removes it from _outOfView. Without the check for
    // OutOfViewport, LetPairWait would set off this handler again.
    if (change.Of == M::OutOfViewport && card.hasConnectedCardId()) LetPairWait(card);
  });
}

void UpdateRopeCardWaitingStatusViewSystem::LetPairWait(PlayFieldEntity& card) {
  for (auto* tied : {&card, &PartnerOf(*_playField, card)}) {
    if (!tied->hasPlayedCard()) tied->isRopesWaitingCard(true);  // a played one would count as a follower
  }
}

// While a broken lock is still shown, pairs under it are marked. Once BreakValue has cleared the
// lock's flag, the group of leaving locks is empty and the marks are taken off.
void UpdateRopeCardWaitingStatusViewSystem::Execute() {
  if (_leavingCodeBreakers.IsEmpty()) {
    // A follower hasn't left yet, so all marks stay until its flight has cleared its own.
    if (!_playedWaiting.IsEmpty()) return;
    for (auto& card : _unplayedWaiting) card.isRopesWaitingCard(false);
  } else if (_unplayedWaiting.IsEmpty()) {
    for (auto& card : _inView) {
      if (Extensions::IsCardCoveredByCodeBreakerFromGroup(card, _leavingCodeBreakers)) LetPairWait(card);
    }
  }
}

// ---- following

MoveFollowingRopeCardViewToTraySystem::MoveFollowingRopeCardViewToTraySystem(Ref<PlayFieldContext> playField,
                                                                             Ref<PlayfieldCanvas> canvas)
    : _playField(std::move(playField)),
      _canvas(std::move(canvas)),
      _followers(_playField->GetGroup(kFollower.NoneOf(M::CardAnimationType))) {}

void MoveFollowingRopeCardViewToTraySystem::Execute() {
  for (auto& card : _followers) {
    auto& partner = PartnerOf(*_playField, card);
    // Follow clears the waiting mark, which takes the card out of _followers, so each follower is
    // started once.
    if (partner.isPlacedOnCurrentTrayPos()) Follow(card, FollowingDuration(card, partner)).Forget();
  }
}

Task<> MoveFollowingRopeCardViewToTraySystem::Follow(EntityRef<PlayFieldEntity> card, float duration) {
  using Views::Extension::RotateInRadLikeInDravSpaceXYZ;
  auto token = BeginCardAnimation(*card, CardAnimationType::RopesPlayfieldToTray);
  card->isRopesWaitingCard(false);
  card->isPresentVisuallyOnPlayfield(false);
  auto& view = *card->cardView().View;
  auto& node = view.Owner();
  node.SetParent(_canvas->TrayTransform());
  vec3 tray = _canvas->TrayTransform().WorldPosition(), way = tray - node.WorldPosition();
  // The angle is 0 when the tray is straight below: a way of (0, -1) gives atan2(0, 1) = 0. A way
  // of (1, 0), to the right, gives a quarter turn.
  vec3 pulled(0, 0, std::atan2(way.x, -way.y));  // the end with the pin leads
  float half = duration / 2;
  // The move takes the whole duration. In the first half the card turns towards the tray, and in
  // the second it straightens and takes on the tray card's scale.
  co_await WhenAll(TaskList(
      RotateInRadLikeInDravSpaceXYZ(view, view.VirtualRealAngle(), pulled, half).By(Ease::InOutCubic).Await(token),
      RotateInRadLikeInDravSpaceXYZ(view, pulled, vec3(0), half).By(Ease::InOutCubic).After(half).Await(token),
      ScaleTo(node, Data::Cards::ClassicCard::Scale, half).By(Ease::InCubic).After(half).Await(token),
      MoveWorldTo(node, tray, duration).By(Ease::OutSine).Await(token)));
  // The card lands only if nothing has cancelled the flight, since landing would disturb whatever
  // replaced it.
  token.ThrowIfCancelled();
  Views::LandOnTray(*card);
}

// ---- tugging

ShakeRopeUnplayableCardOnTapViewSystem::ShakeRopeUnplayableCardOnTapViewSystem(Needs needs)
    : ObstacleViewSystem(needs),
      _tapped(World().GetGroup(M::AllOf(M::Tap, M::ConnectedCardId)
                                   .AnyOf(M::UnplayableCardByRopes, M::RopesWaitingCard)
                                   .NoneOf(M::UnplayableCardByCodeBreaker, M::CardAnimationType, M::PlayedCard))) {}

void ShakeRopeUnplayableCardOnTapViewSystem::Execute() {
  // Just one tapped card is handled, and only if it would fit the tray card. A card that doesn't
  // match has more than the rope in its way and isn't tugged.
  if (_tapped.Count() != 1 || !Extensions::IsMatchToPlay(*World().trayCardEntity(), *_tapped.First())) return;
  Tug(*_tapped.First()).Forget();
  _sound.PlayOver(DisposeCancellation());
}

Task<> ShakeRopeUnplayableCardOnTapViewSystem::Tug(EntityRef<PlayFieldEntity> card) {
  constexpr float kWay = 120, kTurn = glm::radians(30.f), kThere = 0.2f, kBack = 0.5f;
  // Cards with an animation type are left out of _tapped, so taps during the tug don't start
  // another.
  auto token = BeginCardAnimation(*card, CardAnimationType::RopeShaking);
  auto& view = *card->cardView().View;
  // Taken from the card's board position and not from its node, so the tug ends exactly where the
  // card belongs.
  vec3 place(card->cardPosition().Position, 0), angle = view.VirtualRealAngle();
  vec3 away = place - vec3(PartnerOf(World(), *card).cardPosition().Position, 0);
  // Pulls the card 120 units straight away from its partner. With the card at (400, 0) and the
  // partner at (100, 0), it goes to (520, 0). If both share one place there is no direction, and
  // normalizing a zero vector would give no usable numbers, so the card only turns.
  vec3 tugged = away == vec3(0) ? place : place + kWay * glm::normalize(away);
  vec3 turned = angle + vec3(0, 0, away.x > 0 ? kTurn : -kTurn);
  // Turn and move use the same three times and both return to their starting values, so they stay
  // in step and leave no offset.
  Timeline::ApplyTimelineInRadCardRotationZ(
      *card, {{0, angle}, {kThere, turned, Ease::OutSine}, {kBack, angle, Ease::InOutCubic}}, token);
  Timeline::ApplyTimelineLocalPosition(
      *card, view.Owner(), {{0, place}, {kThere, tugged, Ease::OutSine}, {kBack, place, Ease::InSine}}, token);
  co_await Timeline::WaitForTimelineEnd(World(), *card, token);
  token.ThrowIfCancelled();
  // The card stays on the board, so its animation is ended here and not by a landing.
  EndCardAnimation(*card);
}

// ---- bright or pale

static void ShowUnbound(const PlayFieldEntity& card, float duration) {
  card.cardView().View->SetVisible(duration);
  if (card.hasRopeOverlayView()) card.ropeOverlayView().View->SetInvisibleRopeOverlay();
}

SetVisibleConnectedCardViewSystem::SetVisibleConnectedCardViewSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(
          playField, {M::AllOf(M::UnplayableCardByRopes).Removed(), M::AllOf(M::RopesWaitingCard).Removed(),
                      M::AllOf(M::RequestShowCardFront).Added(), M::AllOf(M::CardFrontShowed).Added(),
                      M::AllOf(M::Opened).Removed()}),
      _playField(playField) {}

void SetVisibleConnectedCardViewSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  // Both cards of a pair must pass this before either turns bright. The change may reach either
  // one, so the partner is looked up and both are shown together.
  auto isFree = [](const PlayFieldEntity& card) { return !card.isUnplayableCard() && ShowsItsFace(card); };
  for (auto& card : cards) {
    auto& partner = PartnerOf(*_playField, card);
    if (isFree(card) && isFree(partner)) {
      for (auto* tied : {&card, &partner}) ShowUnbound(*tied, Views::CardView::AnimConfig::CardFadeDuration);
    } else if (!card.isOpened()) {
      ShowUnbound(card, Views::CardView::AnimConfig::OpenCardHalfDuration);
    }
  }
}

SetSemiVisibleConnectedCardViewSystem::SetSemiVisibleConnectedCardViewSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::CardFrontShowed).Added(), M::AllOf(M::UnplayableCard).Added(),
                                              M::AllOf(M::RequestShowCardFront).Added()}) {}

bool SetSemiVisibleConnectedCardViewSystem::Filter(PlayFieldEntity& card) {
  // Only the card itself is judged here, so one of a pair can be pale while the other isn't. A
  // played card is left alone, as it is on its way to the tray.
  return card.hasConnectedCardId() && card.isUnplayableCard() && !card.hasPlayedCard() && ShowsItsFace(card);
}

void SetSemiVisibleConnectedCardViewSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  for (auto& card : cards) {
    card.cardView().View->SetSemiVisible(Views::CardView::AnimConfig::RopesSemiVisibleAlpha, 0);
    if (card.hasRopeOverlayView()) card.ropeOverlayView().View->SetVisibleRopeOverlay();
  }
}

}  // namespace Features::Playfield::Ropes::View
