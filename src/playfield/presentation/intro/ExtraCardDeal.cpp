#include "playfield/presentation/intro/ExtraCardDeal.h"

#include "base/WhenAll.h"
#include "common/animation/DravEase.h"
#include "ecs/PlayField.h"
#include "ecs/components/CardViews.h"
#include "ecs/components/Cards.h"
#include "ecs/components/Infrastructure.h"
#include "engine/ui/CanvasGroup.h"
#include "playfield/data/PlayfieldStates.h"
#include "playfield/views/cards/CardParts.h"
#include "playfield/views/cards/CardTurning.h"
#include "playfield/views/cards/CardView.h"
#include "playfield/views/cards/ExtraCardParticleView.h"
#include "playfield/views/contracts/ViewContracts.h"

namespace Features::Playfield::Extensions {
namespace DravEase = Common::DravEase;
using Engine::Along;
using Engine::Ease;
using Engine::Node;
using glm::vec2;
using glm::vec3;
using Views::CardView;
using Views::Extension::RotateInRadLikeInDravSpaceXY;
using Views::Extension::RotateInRadLikeInDravSpaceZ;

// Seconds.
static constexpr float kShown = 1.5f, kFlight = 1, kHalfFlight = kFlight / 2;

namespace {
/// Up over the place or down below it, whichever is nearer.
struct Arc {
  vec2 From, To;
  float Extreme;    // the height where it turns
  float Share;      // of the flight, until there
  float FlipAngle;  // radians
};

Arc ArcOf(vec2 place, const ExtraCardDeal& deal) {
  constexpr float kBetweenCards = 450, kAboveMiddle = 50, kLeastRise = 400, kBeyondPlace = 200, kDip = 300;
  vec2 bound = deal.HalfVisibleSize, to = glm::clamp(place, -bound, bound);
  float column = float(deal.CardIndex) - float(deal.NumberOfCards - 1) / 2;
  vec2 from = deal.ScrollPosition + vec2(column * kBetweenCards, kAboveMiddle);
  if (to.y != place.y) return {from, to, from.y - kDip, 0.25f, kPi};
  if (to.y > from.y) return {from, to, std::max(to.y + kBeyondPlace, from.y + kLeastRise), 0.5f, -kPi};
  return {from, to, std::min(to.y - kBeyondPlace, from.y - kLeastRise), 0.5f, kPi};
}

Task<> Move(Node& card, const Arc& arc, float takeOff, const CancellationToken& token) {
  card.SetPosition({arc.From, 0});
  return WhenAll(
      TaskList(MoveTo(card, Along::X, arc.To.x, kFlight).By(Ease::InOutSine).After(takeOff).Await(token),
               MoveTo(card, Along::Y, arc.Extreme, arc.Share * kFlight).By(Ease::OutSine).After(takeOff).Await(token),
               MoveTo(card, Along::Y, arc.To.y, (1 - arc.Share) * kFlight)
                   .By(Ease::InSine)
                   .After(takeOff + arc.Share * kFlight)
                   .Await(token)));
}

Task<> Rotate(CardView& view, const PlayFieldEntity& card, float flip, float takeOff, const CancellationToken& token) {
  float side = card.isAlwaysShowFront() ? 0 : -kPi, angle = card.cardRotation().Angle;
  vec3 start(0, side, 0);
  Views::Extension::SetAngle(view, start);
  if (card.isWildDropCard()) {
    return WhenAll(TaskList(RotateInRadLikeInDravSpaceXY(view, start, {flip, side, 0}, kFlight)
                                .By(Ease::InOutSine)
                                .After(takeOff)
                                .Await(token),
                            RotateInRadLikeInDravSpaceZ(view, vec3(0), {0, 0, flip + angle}, kHalfFlight)
                                .By(Ease::InOutSine)
                                .After(takeOff + kHalfFlight)
                                .Await(token)));
  }
  vec3 middle(flip, -kPi - side, 0);
  return WhenAll(TaskList(
      RotateInRadLikeInDravSpaceXY(view, start, middle, kHalfFlight).By(Ease::InOutSine).After(takeOff).Await(token),
      RotateInRadLikeInDravSpaceXY(view, middle, {2 * flip, side, 0}, kHalfFlight)
          .By(Ease::Linear)
          .After(takeOff + kHalfFlight)
          .Await(token),
      RotateInRadLikeInDravSpaceZ(view, vec3(0), {0, 0, flip + angle - kPi}, kFlight)
          .By(Ease::InOutSine)
          .After(takeOff)
          .Await(token)));
}

/// Springs up, holds, and shrinks to its size during the flight.
Task<> Scale(Node& card, float delay, const CancellationToken& token) {
  card.SetScale(vec3(0));
  return WhenAll(
      TaskList(ScaleTo(card, 1.9f, 0.45f).By(DravEase::INTERPOLATION_SMOOTHERSTEP_OUT).After(delay).Await(token),
               ScaleTo(card, 1.6f, 0.3f).By(Ease::InOutSine).After(delay + 0.45f).Await(token),
               ScaleTo(card, 1.7f, 0.3f).By(Ease::InOutSine).After(delay + 0.75f).Await(token),
               ScaleTo(card, 1, kFlight).By(Ease::InOutSine).After(delay + kShown).Await(token)));
}

Task<> Shine(Engine::Link<CardView> view, float delay, CancellationToken token) {
  constexpr float kSweep = 1;
  co_await Delay(delay, token);
  view->Shiny().Play(kSweep, token).Forget();
}
}  // namespace

Task<> DealExtraCard(PlayFieldContext&, PlayFieldEntity& card, ExtraCardDeal deal, CancellationToken token) {
  constexpr float kBetweenCards = 0.1f, kFadeIn = 0.2f, kBeforeShine = 0.45f;
  auto& view = *card.cardView().View;
  auto arc = ArcOf(card.cardPosition().Position, deal);
  float delay = float(deal.CardIndex) * kBetweenCards, takeOff = delay + kShown;

  auto& group = view.CanvasGroup();
  group.SetAlpha(0);
  auto motion = TaskList(
      Move(view.Owner(), arc, takeOff, token), Rotate(view, card, arc.FlipAngle, takeOff, token),
      Scale(view.Owner(), delay, token), Shine(view, delay + kBeforeShine, token),
      FadeTo(group, 1, kFadeIn).By(Ease::Linear).After(delay).Await(card.cardCancellationTokenSource().Value->Token()));
  deal.Sounds->PlayExtraEntranceCardInSound(delay, token);
  deal.Sounds->PlayExtraEntranceCardGoesBackSound(card.isCheese() ? takeOff : takeOff + kShown, token);
  deal.Particles->Play(*deal.TempParticleTransform, {arc.From, 0}, token).Forget();
  card.ReplaceCardAnimationType(Data::Cards::CardAnimationType::DealToPlayfield);
  card.ReplaceTimer(takeOff + kHalfFlight, takeOff + kHalfFlight);
  return WhenAll(std::move(motion));
}

}  // namespace Features::Playfield::Extensions
