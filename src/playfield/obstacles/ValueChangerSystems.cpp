/*
 * Steps the faces of open value-changer cards when a regular card is played. The check sets
 * RequiredChangeCardValues, the undo member records faces only while that flag is up, and the step
 * changes the faces and lowers it. The step must run before the next check, which overwrites the
 * flag.
 */
#include "playfield/obstacles/ValueChangerSystems.h"

#include "ecs/components/CardAddons.h"
#include "ecs/components/Cards.h"
#include "playfield/boosters/undo/PlayfieldUndoExtension.h"
#include "playfield/data/CardQueries.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::ValueChanger {

CheckChangeCardValuesSystem::CheckChangeCardValuesSystem(Ref<PlayFieldContext> playField)
    : _playField(std::move(playField)), _played(_playField->GetGroup(M::AllOf(M::ValueChanger, M::PlayedCard))) {}

void CheckChangeCardValuesSystem::Execute() {
  _playField->isRequiredChangeCardValues(_playField->isRegularCardPlayed());
  // Only one played card loses its changer in each pass; further ones wait for the next.
  auto* card = _played.First();
  if (!card) return;
  card->isFadeOutValueChangerView(true);
  card->RemoveValueChanger();
}

RequiredChangeCardValuesSystem::RequiredChangeCardValuesSystem(Ref<PlayFieldContext> playField)
    : _playField(std::move(playField)),
      _stepping(_playField->GetGroup(M::AllOf(M::Opened, M::ClassicCard, M::ValueChanger)
                                         .NoneOf(M::UnplayableCardByScroll, M::UnplayableCardByCodeBreaker))) {}

void RequiredChangeCardValuesSystem::Execute() {
  using enum Data::Cards::CardChangerType;
  if (!_playField->isRequiredChangeCardValues()) return;
  for (auto& card : _stepping) {
    auto type = card.valueChanger().ChangerType;
    // Changers of other types keep their face and get no undo step here.
    if (type != FACE_INC && type != FACE_DEC) continue;
    card.isRequestCreateUndoStep(true);  // first: it records the face as it is now
    auto [face, suit] = card.classicCard();
    card.ReplaceClassicCard(Data::Extensions::GetCardFaceWithDelta(face, type == FACE_INC ? 1 : -1), suit);
  }
  // Lowered even if no card stepped, so that a card opened later doesn't take a step from an
  // earlier move.
  _playField->isRequiredChangeCardValues(false);
}

void UndoChangeCardValuesSystem::Record(PlayFieldEntity& card) {
  if (!card.hasValueChanger() || !World().isRequiredChangeCardValues()) return;
  Extensions::PlayfieldUndoExtension::CreateUndoComponent(World(), card, M::ClassicCard);
}

}  // namespace Features::Playfield::ValueChanger
