/*
 * Sends each played card that has broken a code breaker value to that value's slot and then on to
 * the tray, and starts the value's breaking animation between the two legs. Execute finds such
 * cards in a group of cards still shown on the board. Once a flight starts, the card's flags move
 * it to the group of flying cards, so it isn't started twice. A newer card for the same lock makes
 * earlier ones hurry to the tray. Sliced cards make no such flight and only trigger the breaking
 * animation, through a group subscription.
 */
#include "playfield/obstacles/presentation/ProcessCardToCodeBreakerToTrayViewSystem.h"

#include <numbers>

#include "base/WhenAll.h"
#include "common/animation/DravEase.h"
#include "ecs/components/CardViews.h"
#include "ecs/components/Infrastructure.h"
#include "ecs/components/LevelViews.h"
#include "ecs/components/Obstacles.h"
#include "playfield/data/Cards.h"
#include "playfield/obstacles/RopeSystems.h"
#include "playfield/obstacles/ScrollCoreSystems.h"
#include "playfield/obstacles/presentation/CodeBreakerViewSystems.h"
#include "playfield/presentation/flights/TrayFlights.h"
#include "playfield/views/cards/CardTurning.h"
#include "playfield/views/cards/CardView.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::CodeBreaker::Visual {

using Data::Cards::CardAnimationType;
using Engine::Ease;
using glm::vec3;
using Views::Extension::RotateInRadLikeInDravSpaceXYZ;
using Flights = ProcessCardToCodeBreakerToTrayViewSystem;

static constexpr float kShortestFlight = 0.5f, kLongestFlight = 1;  // seconds
// One full turn in radians, about 6.283.
static constexpr float kSpin = 2 * std::numbers::pi_v<float>;
// Shared by _waiting and _flying, which differ only in PresentVisuallyOnPlayfield and
// CardAnimationType. A card with both or neither of these is in neither group, and a card that has
// reached the current tray position drops out of both.
static constexpr auto kLeavingCard =
    M::AllOf(M::PlayfieldCard, M::PlayedCard, M::CardCancellationTokenSource)
        .NoneOf(M::PlacedOnCurrentTrayPos, M::PlayedByWindmillCard, M::SlicedCardByPowerUp);

Flights::ProcessCardToCodeBreakerToTrayViewSystem(Needs needs)
    : ObstacleViewSystem(needs),
      _codeBreakers(World().GetGroup(M::CodeBreakerView)),
      _waiting(World().GetGroup(kLeavingCard.AllOf(M::PresentVisuallyOnPlayfield).NoneOf(M::CardAnimationType))),
      _flying(World().GetGroup(kLeavingCard.AllOf(M::CardAnimationType).NoneOf(M::PresentVisuallyOnPlayfield))) {}

// A sliced card goes its own way, but the lock must still show what the card has broken. That is known once it has
// reached the knife, not yet when it leaves the board.
void Flights::Initialize() {
  auto gone = World().GetGroup(M::AllOf(M::SlicedCardByPowerUp, M::PlayedCard)
                                   .NoneOf(M::PresentVisuallyOnPlayfield, M::RequireCardUnfoldAnimation));
  _sliced = gone.OnAdded([this](PlayFieldEntity& card) {
    // No card animation is started here, so the breaking runs on the system's own token and not on
    // one of the card's.
    if (auto hit = HitOf(card); hit.CodeBreaker) BreakValue(hit, DisposeCancellation()).Forget();
  });
}

// The position of the card's id in the list of breaking ids is also the index of the value it
// broke, so both lists must keep the same order. With ids {7, 12}, card 12 gives Value 1 and later
// reads codeBreakerValues at 1. A card found in no list yields a Hit with an empty CodeBreaker,
// which callers must test first.
Flights::Hit Flights::HitOf(const PlayFieldEntity& card) const {
  for (auto& codeBreaker : _codeBreakers) {
    auto& brokenBy = codeBreaker.codeBreakerElementBreakingCardsIds().Value;
    auto found = std::ranges::find(brokenBy, card.id().Id);
    if (found != brokenBy.end()) return {codeBreaker, size_t(found - brokenBy.begin())};
  }
  return {};
}

void Flights::Execute() {
  for (auto& card : _waiting) {
    auto hit = HitOf(card);
    if (!hit.CodeBreaker) continue;
    // A tied card that still waits leaves only after its partner has reached the tray, so the pair
    // goes one behind the other.
    if (card.isRopesWaitingCard() && !Ropes::PartnerOf(World(), card).isPlacedOnCurrentTrayPos()) continue;
    // Earlier flights are hurried before this card starts. At this point it is not yet in _flying,
    // so it can't be hurried itself.
    ForceFinishPreviousAnimation(*hit.CodeBreaker, card);
    PlayAnim(card, hit).Forget();
  }
}

void Flights::ForceFinishPreviousAnimation(const PlayFieldEntity& codeBreaker, const PlayFieldEntity& next) {
  for (auto& card : _flying) {
    if (HitOf(card).CodeBreaker.Get() != &codeBreaker) continue;
    ShowLeftValues(codeBreaker, DisposeCancellation(), &next);
    // A tied card whose partner is still shown on the board keeps its normal flight.
    if (card.hasConnectedCardId() && Ropes::PartnerOf(World(), card).isPresentVisuallyOnPlayfield()) continue;
    MoveCardToTray(card, true, BeginCardAnimation(card, CardAnimationType::PlayfieldToTray)).Forget();
  }
}

Task<> Flights::PlayAnim(EntityRef<PlayFieldEntity> card, Hit hit) {
  auto token = BeginCardAnimation(*card, CardAnimationType::PlayfieldToTray);
  _swoosh.Play(DisposeCancellation());
  co_await MoveCardToCodeBreaker(*card, hit, token);
  // Without this check, a flight replaced by a fast one could still sound the hit and break the
  // value.
  token.ThrowIfCancelled();
  _hit.Play(DisposeCancellation());
  // Not awaited, so the value breaks while the card is already on its way to the tray.
  BreakValue(hit, token).Forget();
  co_await MoveCardToTray(card, false, token);
}

Task<> Flights::MoveCardToCodeBreaker(PlayFieldEntity& card, const Hit& hit, CancellationToken token) {
  constexpr float kLyingInSlot = -1.4835298f;  // radians: seen almost from its edge
  // Takes the card out of _waiting at once. BreakValue relies on this, because it counts the cards
  // still waiting for the same lock.
  card.isPresentVisuallyOnPlayfield(false);
  card.isRopesWaitingCard(false);
  auto& view = *card.cardView().View;
  auto& node = view.Owner();
  node.SetParent(Use.Canvas->TrayTransform());
  vec3 slot = hit.CodeBreaker->codeBreakerView().Value->GetTargetPosition(
      &hit.CodeBreaker->codeBreakerValues().Value->at(hit.Value));
  if (World().isScrollLevel()) {  // where the slot will be by then
    auto& board = Use.Canvas->PlayfieldTransform();
    // The scroll still to come is subtracted in the board's local space and the result turned back
    // into world space. A slot at local (300, 100) with a delta of (40, 0) is aimed at as local
    // (260, 100).
    slot = board.ToWorld(board.ToLocal(slot) - vec3(Extensions::GetScrollDelta(World()), 0));
  }
  float duration =
      Views::CalculateCardAnimationDuration(node.WorldPosition(), slot, kShortestFlight, kLongestFlight, true);
  // Two turns are added at the start and one is used on this leg, so the other is left for the way
  // to the tray. From y = 0 the card turns from 4π to 2π here, and MoveCardToTray brings it from
  // 2π to 0.
  vec3 from = view.VirtualRealAngle() + vec3(0, 2 * kSpin, 0), to(kLyingInSlot, from.y - kSpin, 0);
  return WhenAll(TaskList(MoveWorldTo(node, slot, duration).By(Ease::InOutSine).Await(token),
                          RotateInRadLikeInDravSpaceXYZ(view, from, to, duration).By(Ease::InSine).Await(token)));
}

Task<> Flights::BreakValue(Hit hit, CancellationToken token) {
  auto& codeBreaker = *hit.CodeBreaker;
  // Another card may have broken the last value meanwhile: the lock stays until that one has arrived.
  bool isLast = codeBreaker.isHiddenCard();
  // The arriving card doesn't count itself: a flown card has already left _waiting, and a sliced
  // one is never in it.
  for (auto& card : _waiting) isLast &= HitOf(card).CodeBreaker != hit.CodeBreaker;
  co_await codeBreaker.codeBreakerView().Value->PlayDeltaAnim(&codeBreaker.codeBreakerValues().Value->at(hit.Value),
                                                              isLast, token);
  // Rope cards covered by this lock wait as long as the flag is set, so it is cleared only after
  // the animation has ended.
  if (isLast) codeBreaker.isPresentVisuallyOnPlayfield(false);
}

Task<> Flights::MoveCardToTray(EntityRef<PlayFieldEntity> card, bool isFast, CancellationToken token) {
  auto& view = *card->cardView().View;
  auto& node = view.Owner();
  vec3 tray = Use.Canvas->TrayTransform().WorldPosition(), from = view.VirtualRealAngle();
  // For a fast flight both bounds are 0.5 seconds, so the distance no longer matters. Otherwise
  // the flight takes between 0.5 and 1 second.
  float duration = Views::CalculateCardAnimationDuration(node.WorldPosition(), tray, kShortestFlight,
                                                         isFast ? kShortestFlight : kLongestFlight, false);
  // Drops the full turns and keeps the rest, so a hurried card makes less than one turn. An angle
  // of 3π becomes π.
  if (isFast) from.y = std::fmod(from.y, kSpin);
  co_await WhenAll(
      TaskList(MoveWorldTo(node, tray, duration).By(Ease::InOutSine).Await(token),
               ScaleTo(node, Data::Cards::ClassicCard::Scale, duration)
                   .By(Common::DravEase::INTERPOLATION_SMOOTHERSTEP_IN)
                   .Await(token),
               RotateInRadLikeInDravSpaceXYZ(view, from, vec3(0), duration).By(Ease::OutSine).Await(token)));
  // A cancelled flight must not land the card, since another animation may have taken it over.
  token.ThrowIfCancelled();
  Views::LandOnTray(*card);
}

}  // namespace Features::Playfield::CodeBreaker::Visual
