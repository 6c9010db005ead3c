/*
 * Shows and hides cards as VisibleCardView comes and goes, and makes unplayable ones pale. Each
 * card first gets a switcher, which puts it within reach of the group whose events call Show or
 * Hide with the card's view and token. Paleness is separate from that: it follows UnplayableCard
 * and is lifted when the scroll no longer holds the card back.
 */
#include "playfield/presentation/cards/CardVisibilitySystems.h"

#include "ecs/components/CardViews.h"
#include "playfield/views/cards/CardView.h"
#include "playfield/views/cards/CardVisibility.h"

using M = PlayFieldMatcher;

namespace Features::Playfield {
using Common::Ecs::GroupChange;

// All cards share this one switcher, so anything it keeps is common to them.
Views::CreateCardVisibilitySwitcherSystem::CreateCardVisibilitySwitcherSystem(Ref<PlayFieldContext> playField)
    : _cards(playField->GetGroup(M::AllOf(M::CardView).NoneOf(M::VisibilitySwitch, M::UnblockStep, M::BlockCard))),
      _switcher(std::make_shared<Visibility::Implementations::DefaultCardVisibilitySwitcher>()) {}
void Views::CreateCardVisibilitySwitcherSystem::Execute() {
  for (auto& card : _cards) card.AddVisibilitySwitch(_switcher);
}

// The group asks for everything the handlers read: view, switcher and token source.
Views::VisibilityCardViewSystem::VisibilityCardViewSystem(Ref<PlayFieldContext> playField)
    : _cards(playField->GetGroup(
          M::AllOf(M::CardView, M::VisibilitySwitch, M::VisibleCardView, M::CardCancellationTokenSource)
              .NoneOf(M::BlockCard, M::UnblockStep))) {}
void Views::VisibilityCardViewSystem::Initialize() {
  // Show and Hide differ only in the method called, so one maker builds both handlers from a
  // pointer to it.
  auto change = [](auto operation) {
    return [operation](PlayFieldEntity& card, const GroupChange& change) {
      // The group also changes when another of its components does. A card that loses CardView
      // leaves it too, and Hide would then look for a view that is gone.
      if (change.Of != M::VisibleCardView || !card.IsEnabled()) return;
      auto& by = *card.visibilitySwitch().CardVisibility;
      (by.*operation)(*card.cardView().View, card.cardCancellationTokenSource().Value->Token()).Forget();
    };
  };
  using Visibility::Infrastructure::ICardVisibility;
  _shown = _cards.OnAdded(change(&ICardVisibility::Show));
  _hidden = _cards.OnRemoved(change(&ICardVisibility::Hide));
}
// After this, cards that lose their components at the end of the level start no more hiding.
void Views::VisibilityCardViewSystem::TearDown() {
  _shown.Dispose();
  _hidden.Dispose();
}

/// Ropes and blocked cards have a look of their own.
static bool IsOnItsOwn(const PlayFieldEntity& card) {
  return card.hasCardView() && !card.hasConnectedCardId() && !card.isBlockCard();
}

Scroll::View::SetSemiVisibleViewSystem::SetSemiVisibleViewSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::CardView).Added(), M::AllOf(M::UnplayableCard).Added()}) {}
bool Scroll::View::SetSemiVisibleViewSystem::Filter(PlayFieldEntity& card) {
  return IsOnItsOwn(card) && card.isUnplayableCard() && !card.isDealOutsideCard();
}
void Scroll::View::SetSemiVisibleViewSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  // The second argument is full here, while stack cards pass 0.1.
  for (auto& card : cards) card.cardView().View->SetSemiVisible(Views::CardView::AnimConfig::SemiVisibleAlpha, 1);
}

Scroll::View::SetVisibleCardViewSystem::SetVisibleCardViewSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::UnplayableCardByScroll).Removed()}) {}
bool Scroll::View::SetVisibleCardViewSystem::Filter(PlayFieldEntity& card) {
  // The trigger is the end of UnplayableCardByScroll, but a card that still has UnplayableCard
  // stays pale.
  return IsOnItsOwn(card) && !card.isUnplayableCard();
}
void Scroll::View::SetVisibleCardViewSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  for (auto& card : cards) card.cardView().View->SetVisible(Views::CardView::AnimConfig::CardFadeDuration);
}

}  // namespace Features::Playfield
