/*
 * Pays credits for played board cards in two steps that are joined by a component. The first
 * system works out the reward and puts it on the card as RequestPlayedCardReward; that addition
 * wakes the second, which raises the level's total and hands the credits to the finance processor.
 */
#include "playfield/core/PlayedCardRewardSystems.h"

#include "base/Log.h"
#include "common/finance/FinanceProcessor.h"
#include "ecs/components/Cards.h"
#include "ecs/components/Finish.h"
#include "playfield/core/LevelRewards.h"
#include "playfield/core/PlayRule.h"
#include "playfield/data/LevelCostByMode.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::Rewards {

// CurrentValue is asked once, here, so the system stays with the costs object it got when it was
// built.
RequestPlayedCardRewardSystem::RequestPlayedCardRewardSystem(Ref<PlayFieldContext> playField,
                                                             Ref<Common::IOptionsMonitor<LevelCostByMode>> costs)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::PlayedCard, M::PlayfieldCard).Added()}),
      _playField(playField),
      _costs(costs->CurrentValue()) {}

// Wild cards and cards sliced by a power-up earn nothing. The components are checked again because
// a card may have lost them since it was collected.
bool RequestPlayedCardRewardSystem::Filter(PlayFieldEntity& card) {
  return card.hasPlayedCard() && card.isPlayfieldCard() && !card.isApplyUndoAction() && !card.isWildCard() &&
         !card.isSlicedCardByPowerUp();
}
void RequestPlayedCardRewardSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  // Read once from the card played last, so cards handled in the same call all get the same
  // reward.
  int inARow = Extensions::GetLastPlayedCardEntity(*_playField).playedCard().OrderOnCurrentTrayCard;
  int reward = Map::Data::LevelCost::GetPlayedPlayfieldCardReward(*_costs, inARow);
  for (auto& card : cards) card.ReplaceRequestPlayedCardReward(reward);
}

CalculatePlayedCardsRewardSystem::CalculatePlayedCardsRewardSystem(Ref<PlayFieldContext> playField,
                                                                   Ref<Common::IFinanceProcessor> finance)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::RequestPlayedCardReward).Added()}),
      _playField(playField),
      _finance(std::move(finance)) {}

// A card under an undo is passed over even if it carries a request, so undoing pays nothing.
bool CalculatePlayedCardsRewardSystem::Filter(PlayFieldEntity& card) {
  return card.hasRequestPlayedCardReward() && !card.isApplyUndoAction();
}
void CalculatePlayedCardsRewardSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  for (auto& card : cards) {
    int credits = card.requestPlayedCardReward().Value;
    // The total grows while the processor gets the single amount: 8 credits after 5 make a total
    // of 13, and 8 are processed.
    _playField->ReplacePlayedCardReward(Extensions::PlayedPlayfieldCardReward(*_playField) + credits);
    _finance->Process(std::make_shared<Common::RewardWithAmount>(Common::RewardSkuId::Credits, credits),
                      Common::SkuChangeInfo(Common::SkuChangeSource::InLevel), false);
    Logger().Debug("Played card reward " +
                   std::to_string(_playField->trayCardEntity()->playedCard().OrderOnCurrentTrayCard) + " - " +
                   std::to_string(credits) + " Credits");
  }
}

}  // namespace Features::Playfield::Rewards
