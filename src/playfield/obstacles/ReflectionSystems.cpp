/*
 * Copies the face and suit of the newest landed tray card onto open reflection cards, and blanks
 * reflection cards that are closed again. Both systems react to component changes and write
 * through ReplaceReflectionCard, where NONE stands for nothing mirrored. FindMirroredCard picks
 * the source by scanning the played cards afresh, so no choice is remembered between updates.
 */
#include "playfield/obstacles/ReflectionSystems.h"

#include "ecs/components/Cards.h"
#include "playfield/data/Cards.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::Reflection {

using Data::Cards::CardFaceType;
using Data::Cards::CardSuitType;

// Places compare by StackCardIndex first and by OrderOnCurrentTrayCard second, so (5, 0) beats (4,
// 9). On a tie the card met later in the group wins, because of >=.
PlayFieldEntity* FindMirroredCard(PlayFieldContext& playField) {
  auto place = [](const PlayFieldEntity& card) {
    return std::pair(card.playedCard().StackCardIndex, card.playedCard().OrderOnCurrentTrayCard);
  };
  PlayFieldEntity* newest = nullptr;
  for (auto& card : playField.GetGroup(M::PlayedCard)) {
    if (card.isPlacedOnCurrentTrayPos() && (!newest || place(card) >= place(*newest))) newest = &card;
  }
  return newest;
}

ReflectionCardCloseSystem::ReflectionCardCloseSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField,
                                  {M::AllOf(M::ReflectionCard).NoneOf(M::Opened, M::CardFrontShowed).Added()}) {}

bool ReflectionCardCloseSystem::Filter(PlayFieldEntity& card) {
  // A card that is already blank is passed over, so the replacement made in Execute can't lead to
  // another one.
  return card.hasReflectionCard() && !card.isOpened() && card.reflectionCard().CardFace != CardFaceType::NONE;
}

void ReflectionCardCloseSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  for (auto& card : cards) card.ReplaceReflectionCard(CardFaceType::NONE, CardSuitType::NONE);
}

ReflectionUpdateFaceSystem::ReflectionUpdateFaceSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(
          playField, {M::AllOf(M::ClassicCard).Removed(), M::AllOf(M::PlacedOnCurrentTrayPos).AddedOrRemoved()}),
      _playField(playField),
      _open(playField->GetGroup(M::AllOf(M::ReflectionCard, M::Opened).NoneOf(M::PlayedCard))) {}

void ReflectionUpdateFaceSystem::Execute(EntitySpan<PlayFieldEntity>) {
  auto* mirrored = _open.IsEmpty() ? nullptr : FindMirroredCard(*_playField);
  // With no landed card on the tray the open cards keep the face they have; a landed card without
  // a classic face blanks them instead.
  if (!mirrored) return;
  auto face = mirrored->hasClassicCard() ? mirrored->classicCard().CardFace : CardFaceType::NONE;
  auto suit = mirrored->hasClassicCard() ? mirrored->classicCard().CardSuit : CardSuitType::NONE;
  for (auto& card : _open) card.ReplaceReflectionCard(face, suit);
}

}  // namespace Features::Playfield::Reflection
