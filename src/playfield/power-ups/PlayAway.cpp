#include "playfield/power-ups/PlayAway.h"

#include "ecs/components/Cards.h"
#include "ecs/components/LevelViews.h"
#include "playfield/core/PlayRule.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::PowerUps {

bool IsIntroAt(PlayFieldContext& playField, Data::PlayFieldUnfoldState step) {
  return playField.hasPlayFieldUnfold() && playField.playFieldUnfold().CurrentUnfoldState == step;
}

void PlayAway(PlayFieldContext& playField, PlayFieldEntity& card) {
  auto& last = Extensions::GetLastPlayedCardEntity(playField);
  card.AddPlayedCard(int(last.playedCard().StackCardIndex), Extensions::GetNextPlayingCardIndex(last, card));
  card.isAvailableToPlay(false);
  card.isRequestAutoplayCard(false);
  card.isRequestPlayCard(false);
  card.isHiddenCard(true);
}

RequestAutoplayForMarkedCardsSystem::RequestAutoplayForMarkedCardsSystem(const Ref<PlayFieldContext>& playField,
                                                                         Common::Ecs::Kind mark)
    : _marked(
          playField->GetGroup(M::AllOf(mark, M::PlayfieldCard)
                                  .NoneOf(M::PlayedCard, M::RequestAutoplayCard, M::HiddenCard, M::ApplyUndoAction))) {}
void RequestAutoplayForMarkedCardsSystem::Execute() {
  for (auto& card : _marked) card.isRequestAutoplayCard(true);
}

}  // namespace Features::Playfield::PowerUps
