/*
 * Turns an add-N card that lies open and free into extra stack cards. The first system requests
 * autoplay for such cards; the second serves a card once it carries RequestPlayCard, adds its
 * cards, hides it and asks for an undo step.
 */
#include "playfield/boosters/AddNCardSystems.h"

#include "ecs/components/CardAddons.h"
#include "playfield/card-generator/ExtraStackCards.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::Cards::AddCards {

RequestAutoplayForAddNCardSystem::RequestAutoplayForAddNCardSystem(Ref<PlayFieldContext> playField)
    : _playField(std::move(playField)),
      _free(_playField->GetGroup(
          M::AllOf(M::AddNCard, M::Opened)
              .NoneOf(M::PlayedCard, M::HiddenCard, M::UnplayableCard, M::RequestAutoplayCard, M::ApplyUndoAction))) {}
void RequestAutoplayForAddNCardSystem::Execute() {
  if (_free.IsEmpty() || _playField->isBombFinish()) return;
  // The request takes the card out of _free, so it is made once per card.
  for (auto& card : _free) card.isRequestAutoplayCard(true);
}

ProcessAddNCardSystem::ProcessAddNCardSystem(Ref<PlayFieldContext> playField, Ref<Data::LevelPropertyBase> deal,
                                             Ref<CardGenerator::ICardGenerator> generator)
    : _playField(std::move(playField)),
      _deal(std::move(deal)),
      _generator(std::move(generator)),
      _requested(_playField->GetGroup(
          M::AllOf(M::AddNCard, M::RequestPlayCard).NoneOf(M::ApplyUndoAction, M::SlicedCardByPowerUp))) {}

void ProcessAddNCardSystem::Execute() {
  // One card per run; further requests wait for the next Execute.
  auto* card = _requested.First();
  if (!card) return;
  auto getNext = [this]() -> auto& {
    return Extensions::GetNextExtraClassicCardProperty(*_playField, *_generator, *_deal);
  };
  auto place = [this](PlayFieldEntity& added, Data::Cards::CardProperty&) {
    // Each added card goes behind the one before it, which keeps the order of generation.
    Extensions::SetStackCardIndexAsLast(*_playField, added);
    added.isAddNCardAddedCard(true);
  };
  Extensions::SetupExtraStackCards(*_playField, getNext, place, *card, card->addNCard().CountExtraCards);
  card->isHiddenCard(true);
  // Cleared after hiding: a visible card without the request could match _free again.
  card->isRequestAutoplayCard(false);
  card->isRequestCreateUndoStep(true);  // last: its record names the cards that it has added
}

}  // namespace Features::Playfield::Cards::AddCards
