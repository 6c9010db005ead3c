#include "playfield/boosters/WildCardSystems.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::Cards::WildCard {

RequestAutoplayForPlayfieldWildCardsSystem::RequestAutoplayForPlayfieldWildCardsSystem(Ref<PlayFieldContext> playField)
    : _playField(std::move(playField)),
      _free(_playField->GetGroup(M::AllOf(M::WildCard, M::Opened, M::PlayfieldCard)
                                     .NoneOf(M::PlayedCard, M::HiddenCard, M::UnplayableCard, M::RequestAutoplayCard,
                                             M::ApplyUndoAction, M::CornerWildCard))) {}
void RequestAutoplayForPlayfieldWildCardsSystem::Execute() {
  if (_free.IsEmpty() || _playField->hasPlayFieldUnfold() || _playField->isBombFinish()) return;
  for (auto& card : _free) card.isRequestAutoplayCard(true);
}

ProcessPlayWildCardToTrayToCornerSystem::ProcessPlayWildCardToTrayToCornerSystem(Ref<PlayFieldContext> playField)
    : _requested(playField->GetGroup(M::AllOf(M::WildCard, M::RequestPlayCard).NoneOf(M::ApplyUndoAction))) {}
void ProcessPlayWildCardToTrayToCornerSystem::Execute() {
  auto* card = _requested.First();
  if (!card || card->isAvailableToPlay() || card->hasPlayedCard()) return;
  card->isHiddenCard(true);
  card->isWildCardToTrayToCornerQueueElementView(true);
  card->isRequestAutoplayCard(false);
  card->isRequestCreateUndoStep(true);  // last: what it records is a wild card on its way to the player
}

}  // namespace Features::Playfield::Cards::WildCard
