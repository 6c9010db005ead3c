/*
 * Turns cards over by playing an animation on their view and then recording the side that lies up
 * in CardFrontShowed. Both directions share CardAnimationType as a busy mark: it is set before the
 * animation and removed after it, and its removal wakes both turning systems, so a card whose
 * Opened changed in mid-turn is looked at again. When a card stops being seen, those beneath it
 * get RequestShowCardFront, which wakes the face-up turn.
 */
#include "playfield/presentation/cards/CardTurnSystems.h"

#include "ecs/ContextsExtensions.h"
#include "ecs/components/CardViews.h"
#include "ecs/components/Cards.h"
#include "framework/systems/EcsNames.h"
#include "playfield/data/PlayfieldStates.h"
#include "playfield/views/cards/CardView.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::Views {
using Data::Cards::CardAnimationType;

// Ids that no longer have an entity count as gone. With lockers 4 and 7, where 4 has no entity and
// 7 is still seen, this is true; once 7 loses PresentVisuallyOnPlayfield it is false.
static bool IsAnyParentCardStillPresentVisuallyOnPlayfield(const PlayFieldContext& playField,
                                                           const PlayFieldEntity& card) {
  if (!card.hasLockedByCards()) return false;
  return std::ranges::any_of(card.lockedByCards().EntitiesCreationIndex, [&](int id) {
    auto* above = GetEntityWithId(playField, id);
    return above && above->isPresentVisuallyOnPlayfield();
  });
}

ShowFrontCardViewSystem::ShowFrontCardViewSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField,
                                  {M::AllOf(M::Opened).Added(), M::AllOf(M::CardAnimationType).Removed(),
                                   M::AllOf(M::ScrollInProgress).Removed(), M::AllOf(M::RequestShowCardFront).Added()}),
      _playField(playField),
      _waiting(_playField->GetGroup(
          M::AllOf(M::Opened, M::CardView)
              .NoneOf(M::CardFrontShowed, M::AlwaysShowFront, M::CardAnimationType, M::RequireCardUnfoldAnimation))) {}

// The entity doesn't matter here: a power-up animation holds back all turns. The cards stay in
// _waiting, so the next trigger that passes finds them.
bool ShowFrontCardViewSystem::Filter(PlayFieldEntity&) { return !_playField->isPowerUpAnimationProcess(); }
// The triggers only say when to look, so the collected cards are ignored and the whole of _waiting
// is tried.
void ShowFrontCardViewSystem::Execute(EntitySpan<PlayFieldEntity>) {
  for (auto& card : _waiting) {
    bool isPlainCard = card.hasClassicCard() || card.hasBigCard();
    // The end of the scroll is itself a trigger, so this pass is repeated then.
    if (!isPlainCard && _playField->isScrollInProgress()) return;  // the rest waits with it
    if (!IsAnyParentCardStillPresentVisuallyOnPlayfield(*_playField, card)) ShowFront(card).Forget();
  }
}
Task<> ShowFrontCardViewSystem::ShowFront(PlayFieldEntity& card) {
  auto token = DisposeCancellation();
  token.ThrowIfCancelled();
  EntityRef<PlayFieldEntity> held(card);
  // This takes the card out of _waiting, so a later pass can't begin a second turn.
  held->ReplaceCardAnimationType(CardAnimationType::ShowFront);
  co_await held->cardView().View->ShowFrontAsync(token, CardView::AnimConfig::DurationOpenCard, 0);
  // Holding a reference doesn't keep the entity enabled, and it may have ended during the
  // animation.
  if (!held->IsEnabled()) co_return;
  // This must come before the busy mark goes, or the card would match _waiting again and turn once
  // more.
  held->isCardFrontShowed(true);
  if (held->hasCardAnimationType()) held->RemoveCardAnimationType();
}

ShowBackCardViewSystem::ShowBackCardViewSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField,
                                  {M::AllOf(M::Opened).Removed(), M::AllOf(M::CardAnimationType).Removed()}) {}
bool ShowBackCardViewSystem::Filter(PlayFieldEntity& card) {
  // A card covered while it was still turning up is refused here because of its CardAnimationType.
  // The removal of that mark brings it back, now with CardFrontShowed set, and it turns down.
  return card.hasCardView() && card.hasCardCancellationTokenSource() && !card.hasCardAnimationType() &&
         !card.hasPlayedCard() && card.isCardFrontShowed() && !card.isOpened() && !card.isAlwaysShowFront();
}
void ShowBackCardViewSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  for (auto& card : cards) ShowBack(card).Forget();
}
Task<> ShowBackCardViewSystem::ShowBack(PlayFieldEntity& card) {
  auto token = DisposeCancellation();
  token.ThrowIfCancelled();
  EntityRef<PlayFieldEntity> held(card);
  held->ReplaceCardAnimationType(CardAnimationType::ShowBack);
  co_await held->cardView().View->ShowBackAsync(token, CardView::AnimConfig::DurationOpenCard);
  // A cancelled turn leaves here, before CardFrontShowed is changed.
  token.ThrowIfCancelled();
  if (!held->IsEnabled()) co_return;
  held->isCardFrontShowed(false);
  if (held->hasCardAnimationType()) held->RemoveCardAnimationType();
}

RequestShowCardFrontToChildSystem::RequestShowCardFrontToChildSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::PresentVisuallyOnPlayfield).Removed()}),
      _playField(playField) {}
void RequestShowCardFrontToChildSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  for (auto& card : cards) {
    if (!card.hasLocksCards()) continue;
    for (int id : card.locksCards().EntitiesCreationIndex) {
      // A closed card gets false, so it makes no request. The request is only a wake-up: if
      // another card is still seen above, the face-up turn leaves this one as it is.
      if (auto* below = GetEntityWithId(*_playField, id)) below->isRequestShowCardFront(below->isOpened());
    }
  }
}

}  // namespace Features::Playfield::Views
