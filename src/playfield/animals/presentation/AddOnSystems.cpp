/*
 * Holds the view side that cards with add-ons share: visibility switchers, the dimming of
 * unplayable cards, and the deal of extra cards from outside the screen. DealFromOutside fills one
 * ExtraCardDeal, lets the caller dress it for each card and runs a DealOne per card. The end of a
 * deal clears RequireCardUnfoldAnimation, which is also what lets SemiVisibleAfterDealSystem dim a
 * card that is unplayable.
 */
#include "playfield/animals/presentation/AddOnSystems.h"

#include "base/WhenAll.h"
#include "ecs/components/CardViews.h"
#include "ecs/components/Cards.h"
#include "ecs/components/Obstacles.h"
#include "playfield/core/EntitiesWithId.h"
#include "playfield/data/PlayfieldStates.h"
#include "playfield/views/cards/CardView.h"
#include "playfield/views/cards/ExtraCardParticleView.h"

using M = PlayFieldMatcher;

namespace Features::Playfield {
using Views::CardView;

// The group leaves out cards that already have a switch, so each card gets one when its view
// appears. A card of two kinds takes the switcher that was given first.
void CreateSwitcherSystem::Give(PlayFieldContext& playField, Common::Ecs::Kind cards, Switcher switcher) {
  _kinds.emplace_back(playField.GetGroup(M::AllOf(cards, M::CardView).NoneOf(M::VisibilitySwitch)),
                      std::move(switcher));
}
void CreateSwitcherSystem::Execute() {
  for (auto& [cards, switcher] : _kinds) {
    for (auto& card : cards) card.AddVisibilitySwitch(switcher);
  }
}

// Fires when a hunter loses its presence on the playfield, which may be later than the moment it
// is hidden.
SetVisibleCardUnderHunterViewSystem::SetVisibleCardUnderHunterViewSystem(Ref<PlayFieldContext> playField,
                                                                         Common::Ecs::Kind animal)
    : ReactiveEcsSystemController(playField, {M::AllOf(animal, M::PresentVisuallyOnPlayfield).Removed()}),
      _playField(playField) {}
void SetVisibleCardUnderHunterViewSystem::Execute(EntitySpan<PlayFieldEntity> hunters) {
  for (auto& hunter : hunters) {
    for (auto* card : Extensions::GetEntitiesWithId(*_playField, hunter.locksCards().EntitiesCreationIndex)) {
      // A card that something else still makes unplayable stays dimmed.
      if (card->isAlwaysShowFront() && !card->isUnplayableCard())
        card->cardView().View->SetVisible(CardView::AnimConfig::CardFadeDuration);
    }
  }
}

SemiVisibleAfterDealSystem::SemiVisibleAfterDealSystem(Ref<PlayFieldContext> playField, Common::Ecs::Kind cards)
    : ReactiveEcsSystemController(
          playField, {M::AllOf(cards, M::CardView, M::UnplayableCard).NoneOf(M::RequireCardUnfoldAnimation).Added()}) {}
// Asks again, because the card may have changed since it was collected.
bool SemiVisibleAfterDealSystem::Filter(PlayFieldEntity& card) {
  return card.isUnplayableCard() && !card.isRequireCardUnfoldAnimation();
}
void SemiVisibleAfterDealSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  for (auto& card : cards) card.cardView().View->SetSemiVisible(CardView::AnimConfig::SemiVisibleAlpha, 1);
}

// Ends when the card needs no unfolding or its deal to the playfield has begun. The lambda holds
// its own copy of the reference, as it is still polled after this function has returned.
Task<> WaitForDeal(EntityRef<PlayFieldEntity> card, CancellationToken token) {
  return WaitUntil(
      [card] {
        return !card->isRequireCardUnfoldAnimation() ||
               (card->hasCardAnimationType() &&
                card->cardAnimationType().Value == Data::Cards::CardAnimationType::DealToPlayfield);
      },
      std::move(token));
}

static glm::vec2 ScrollPositionOf(PlayFieldContext& playField) {
  return playField.hasScrollPlayfieldPosition() ? playField.scrollPlayfieldPosition().Value : glm::vec2(0);
}

glm::vec2 GetHalfVisibleSize(PlayFieldContext& playField, const PlayfieldCanvas& canvas) {
  constexpr float kMargin = 400;
  // The absolute value makes the area large enough whichever way the field is scrolled. A canvas
  // of 1920 by 1080 scrolled by (-100, 0) gives (1460, 940).
  return glm::abs(ScrollPositionOf(playField)) + canvas.Owner().Size() / 2.f + kMargin;
}

// Takes the deal by value, since the caller goes on changing its own while this one is waiting.
// The playfield is only referenced and has to outlive the task.
static Task<> DealOne(PlayFieldContext& playField, EntityRef<PlayFieldEntity> card, Extensions::ExtraCardDeal deal,
                      CancellationToken token) {
  card->isVisibleCardView(true);
  card->cardView().View->Owner().SetActive(true);
  co_await Extensions::DealExtraCard(playField, *card, deal, token);
  // Only after the wait: until then the flag tells the other systems that the card is still on its
  // way.
  card->isRequireCardUnfoldAnimation(false);
  EndCardAnimation(*card);
  if (deal.Particles) deal.Particles->Owner().Destroy();  // they have left the card, which is dealt only once
}

Task<> DealFromOutside(PlayFieldContext& playField, const PlayfieldCanvas& canvas, const PlayFieldGroup& cards,
                       const std::function<void(PlayFieldEntity&, Extensions::ExtraCardDeal&)>& dress,
                       CancellationToken token) {
  Extensions::ExtraCardDeal deal;
  deal.NumberOfCards = cards.Count();
  deal.HalfVisibleSize = GetHalfVisibleSize(playField, canvas);
  deal.ScrollPosition = ScrollPositionOf(playField);
  deal.TempParticleTransform = canvas.PlayfieldTransform();
  std::vector<Task<>> deals;
  for (auto& card : cards) {
    // The same deal is passed on from card to card, so dress has to set anew whatever belongs to
    // one card, such as its particles.
    dress(card, deal);
    deals.push_back(DealOne(playField, card, deal, token));
    ++deal.CardIndex;
  }
  return WhenAll(std::move(deals));
}

}  // namespace Features::Playfield
