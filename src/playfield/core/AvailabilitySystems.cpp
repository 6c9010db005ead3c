/*
 * Keeps the flags that decide whether a board card can be played. One system opens cards whose
 * covers are gone, one derives a suit colour, and one folds the separate reasons against playing
 * into a single mark. The last combines the open flag, that mark and the card on the tray into
 * isAvailableToPlay. It has to run after the systems that set those flags, or it works with their
 * values from before.
 */
#include "playfield/core/AvailabilitySystems.h"

#include "ecs/ContextsExtensions.h"
#include "ecs/components/Cards.h"
#include "playfield/core/PlayRule.h"
#include "playfield/data/CardQueries.h"

using M = PlayFieldMatcher;

namespace Features::Playfield {
namespace Cards {

OpenCardsSystem::OpenCardsSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField,
                                  {M::AllOf(M::PlayedCard).AddedOrRemoved(), M::AllOf(M::HiddenCard).AddedOrRemoved(),
                                   M::AllOf(M::LocksCards).AddedOrRemoved()}),
      _playField(playField),
      _lying(playField->GetGroup(M::AllOf(M::PlayfieldCard).NoneOf(M::PlayedCard, M::HiddenCard))) {}

void OpenCardsSystem::Initialize() {
  for (auto& card : _lying) card.isOpened(IsEntityOpened(card));
}
void OpenCardsSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  for (auto& card : cards) {
    // The changed card is tested too, since its own covers may have changed while it was away.
    card.isOpened(IsEntityOpened(card));
    if (!card.hasLocksCards()) continue;
    for (int id : card.locksCards().EntitiesCreationIndex) {
      auto& below = *GetEntityWithId(*_playField, id);
      // The card below is judged by its full list of covers: with two on it, it stays closed until
      // both are played or hidden.
      below.isOpened(IsEntityOpened(below));
    }
  }
}
bool OpenCardsSystem::IsEntityOpened(const PlayFieldEntity& card) const {
  if (!card.hasLockedByCards()) return true;
  return std::ranges::all_of(card.lockedByCards().EntitiesCreationIndex, [this](int id) {
    // The ids have to name living entities, because the result is used without a test for null. A
    // played or hidden card must therefore keep its entity.
    auto& above = *GetEntityWithId(*_playField, id);
    return above.hasPlayedCard() || above.isHiddenCard();
  });
}

UpdateCardColorSystem::UpdateCardColorSystem(Ref<PlayFieldContext> playField, Ref<IRandom> random)
    : ReactiveEcsSystemController(
          playField, {M::AllOf(M::ClassicCard).Added(), M::AllOf(M::BigCard).Added(), M::AllOf(M::ColorCard).Added()}),
      _random(std::move(random)),
      _classic(playField->GetGroup(M::ClassicCard)),
      _big(playField->GetGroup(M::BigCard)),
      _color(playField->GetGroup(M::ColorCard)) {}

void UpdateCardColorSystem::Initialize() {
  // A card found in two groups is set twice with the same result, as SetSuitColor picks by a fixed
  // order: classic, big, colour.
  for (auto* group : {&_classic, &_big, &_color}) {
    for (auto& card : *group) SetSuitColor(card);
  }
}
void UpdateCardColorSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  for (auto& card : cards) SetSuitColor(card);
}
void UpdateCardColorSystem::SetSuitColor(PlayFieldEntity& card) {
  if (card.hasClassicCard()) {
    card.ReplaceCardSuitColor(Data::Extensions::GetColorFromSuit(card.classicCard().CardSuit));
  } else if (card.hasBigCard()) {
    card.ReplaceCardSuitColor(Data::Extensions::GetColorFromSuit(card.bigCard().CardSuit));
  } else if (!card.hasCardSuitColor()) {
    // Callers pass just cards with one of the three components, so a colour card is certain here.
    card.AddCardSuitColor(Data::Extensions::GetColorFromColorCard(card.colorCard().Value, *_random));
  }
}

ApplyUnplayableCardSystem::ApplyUnplayableCardSystem(Ref<PlayFieldContext> playField)
    : _marked(playField->GetGroup(M::AnyOf(M::UnplayableCard, M::UnplayableCardByRopes, M::UnplayableCardByScroll,
                                           M::UnplayableCardByHunter, M::UnplayableCardByCodeBreaker))) {}
void ApplyUnplayableCardSystem::Execute() {
  for (auto& card : _marked) {
    card.isUnplayableCard(card.isUnplayableCardByRopes() || card.isUnplayableCardByScroll() ||
                          card.isUnplayableCardByCodeBreaker() || card.isUnplayableCardByHunter());
  }
}

}  // namespace Cards

namespace Stack {

bool AvailablePlayCardSystem::IsMatchableCard(const PlayFieldEntity& card) {
  return card.hasClassicCard() || card.hasBigCard() || card.isWildCard() || card.hasColorCard();
}
bool AvailablePlayCardSystem::IsInactiveCard(const PlayFieldEntity& card) {
  return card.isUnplayableCard() || card.isHiddenCard() || card.hasPlayedCard() || card.isBlockCard();
}

AvailablePlayCardSystem::AvailablePlayCardSystem(Ref<PlayFieldContext> playField)
    : _playField(std::move(playField)), _board(_playField->GetGroup(M::PlayfieldCard)) {}
void AvailablePlayCardSystem::Execute() {
  auto* tray = _playField->trayCardEntity();
  // Without a tray card there is nothing to compare with, and the flags stay as they were.
  if (!tray) return;
  for (auto& card : _board) {
    // Written for the whole board, so cards that no longer fit lose the flag. The match comes last
    // and is asked just for cards that pass the other tests.
    card.isAvailableToPlay(card.isOpened() && IsMatchableCard(card) && !IsInactiveCard(card) &&
                           Extensions::IsMatchToPlay(*tray, card));
  }
}

}  // namespace Stack
}  // namespace Features::Playfield
