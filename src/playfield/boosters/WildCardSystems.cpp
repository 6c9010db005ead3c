#include "playfield/boosters/WildCardSystems.h"

#include "common/finance/FinanceProcessor.h"
#include "ecs/components/Statistics.h"
#include "playfield/core/Counters.h"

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
    : _requested(playField->GetGroup(
          M::AllOf(M::WildCard, M::RequestPlayCard).NoneOf(M::ApplyUndoAction, M::SlicedCardByPowerUp))) {}
void ProcessPlayWildCardToTrayToCornerSystem::Execute() {
  auto* card = _requested.First();
  if (!card || card->isAvailableToPlay() || card->hasPlayedCard()) return;
  card->isHiddenCard(true);
  card->isWildCardToTrayToCornerQueueElementView(true);
  card->isRequestAutoplayCard(false);
  card->isRequestCreateUndoStep(true);  // last: what it records is a wild card on its way to the player
}

ProcessAddingFreeWildCardRewardSystem::ProcessAddingFreeWildCardRewardSystem(Ref<PlayFieldContext> playField,
                                                                             Ref<Common::IFinanceProcessor> finance)
    : _playField(std::move(playField)),
      _finance(std::move(finance)),
      _leaving(_playField->GetGroup(M::AllOf(M::WildCard, M::RequestPlayCard, M::WildCardToTrayToCornerQueueElementView)
                                        .NoneOf(M::ApplyUndoAction))) {}
void ProcessAddingFreeWildCardRewardSystem::Execute() {
  if (_leaving.IsEmpty()) return;
  _finance->Process(std::make_shared<Common::RewardWithAmount>(Common::RewardSkuId::FreeWild, 1),
                    Common::SkuChangeSource::InLevel);
  _playField->ReplaceWildsToInventoryCount(Extensions::Counted(*_playField, M::WildsToInventoryCount) + 1);
}

}  // namespace Features::Playfield::Cards::WildCard
