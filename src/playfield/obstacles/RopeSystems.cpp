/*
 * Ties pairs of cards when the level starts, holds both ends until each is free, and turns the
 * play of one into an autoplay of the other. A tie is stored twice: as ConnectedCardId on the card
 * that names a partner, and as RopeCardIds on a rope entity, which the playability check walks.
 * Once one end is played, the other gets an autoplay request and the RopesWaitingCard mark, and a
 * play request on a marked card lasts only if its partner has been played.
 */
#include "playfield/obstacles/RopeSystems.h"

#include "ecs/ContextsExtensions.h"
#include "ecs/components/CardAddons.h"
#include "ecs/components/Cards.h"
#include "ecs/components/Infrastructure.h"
#include "playfield/data/LevelQueries.h"
#include "playfield/data/PlayfieldStates.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::Ropes {

// The card must carry ConnectedCardId and its partner must exist, for the result of the lookup is
// dereferenced as it is.
PlayFieldEntity& PartnerOf(const PlayFieldContext& playField, const PlayFieldEntity& card) {
  return *GetEntityWithId(playField, card.connectedCardId().Value);
}

std::array<PlayFieldEntity*, 2> CardsOf(const PlayFieldContext& playField, const PlayFieldEntity& rope) {
  auto [first, second] = rope.ropeCardIds().Value;
  return {GetEntityWithId(playField, first), GetEntityWithId(playField, second)};
}

InitializeRopesConnectCardsSystem::InitializeRopesConnectCardsSystem(Ref<PlayFieldContext> playField,
                                                                     Ref<Data::LevelPropertyBase> deal)
    : _playField(std::move(playField)),
      _deal(std::move(deal)),
      _board(_playField->GetGroup(M::AllOf(M::Id, M::PlayfieldCard))) {}

void InitializeRopesConnectCardsSystem::Initialize() {
  if (_board.IsEmpty()) return;
  // Board cards must have consecutive ids in the order of the deal: with a first id of 40, entry 3
  // is card 43.
  int firstId = _board.First()->id().Id, count = int(_deal->Playfield.size());
  std::vector<std::pair<int, int>> ties;
  for (int index = 0; index < count; ++index) {
    auto& property = _deal->Playfield[size_t(index)];
    int id = firstId + index, partner = property.ConnectedCardIndex;
    if (partner >= 0 && partner < count && partner != index) {
      GetEntityWithId(*_playField, id)->AddConnectedCardId(firstId + partner);
      ties.emplace_back(id, firstId + partner);
    }
    // The rope is made at its later end. If entries 2 and 5 name each other and the first id is
    // 40, entry 2 stores (42, 45) and entry 5 finds it and creates the rope. The pair (45, 42) is
    // stored too, but card 42 has been passed already, so no second rope appears. The length
    // factor is the one of the later entry.
    auto tie = std::ranges::find(ties, id, &std::pair<int, int>::second);
    if (tie == ties.end()) continue;
    auto& rope = _playField->CreateEntity();
    rope.AddRopeLengthFactor(property.RopeLengthFactor);
    rope.AddRopeCardIds(*tie);
  }
}

void SetRopesUnfoldCardTypeSystem::Initialize() {
  using Data::Cards::UnfoldCardType;
  // A type other than Default that is already set wins over the ropes.
  bool isChosen = _playField->hasUnfoldCardType() && _playField->unfoldCardType().Value != UnfoldCardType::Default;
  if (!isChosen && Data::Extensions::HasConnectedCardsInViewport(*_deal))
    _playField->ReplaceUnfoldCardType(UnfoldCardType::Ropes);
}

RemovePlayCardRequestForRopesWaitingCardsSystem::RemovePlayCardRequestForRopesWaitingCardsSystem(
    Ref<PlayFieldContext> playField)
    : _playField(std::move(playField)),
      _requested(
          _playField->GetGroup(M::AllOf(M::PlayfieldCard, M::ConnectedCardId, M::RequestPlayCard, M::RopesWaitingCard)
                                   .NoneOf(M::PlayedByWindmillCard))) {}

void RemovePlayCardRequestForRopesWaitingCardsSystem::Execute() {
  for (auto& card : _requested) card.isRequestPlayCard(PartnerOf(*_playField, card).hasPlayedCard());
}

CheckRopesConnectedCardsPlayabilitySystem::CheckRopesConnectedCardsPlayabilitySystem(Ref<PlayFieldContext> playField)
    : _playField(std::move(playField)), _ropes(_playField->GetGroup(M::RopeCardIds)) {}

// The hold by the rope itself is left out on purpose: if it counted, two held ends would keep each
// other held for good.
static bool HoldsItsPartner(const PlayFieldEntity& card) {
  return !card.isOpened() || card.isUnplayableCardByCodeBreaker() || card.isUnplayableCardByScroll() ||
         card.isUnplayableCardByHunter();
}

void CheckRopesConnectedCardsPlayabilitySystem::Execute() {
  for (auto& rope : _ropes) {
    auto [first, second] = CardsOf(*_playField, rope);
    first->isUnplayableCardByRopes(HoldsItsPartner(*second));
    second->isUnplayableCardByRopes(HoldsItsPartner(*first));
  }
}

RequestAutoplayForConnectedCardsSystem::RequestAutoplayForConnectedCardsSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::PlayedCard, M::ConnectedCardId).Added()}),
      _playField(playField) {}

void RequestAutoplayForConnectedCardsSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  for (auto& card : cards) {
    auto& partner = PartnerOf(*_playField, card);
    // The partner's own play comes through here as well, but finds this card already played, so
    // the two don't request each other in turn. PlayedCard is checked again because Filter doesn't
    // ask for it; without it the partner's request and mark are taken back.
    bool follows = !partner.hasPlayedCard() && card.hasPlayedCard() && card.isTrayCard();
    partner.isRequestAutoplayCard(follows);
    partner.isRopesWaitingCard(follows);
  }
}

}  // namespace Features::Playfield::Ropes
