/*
 * Counts for each blocked card the unblocking steps still on the board, asks for an automatic play
 * once none is left, and takes the requested card off the board. The systems hold no common state
 * and pass the work on through components of the card: LeftBlockCardSteps first, then
 * RequestAutoplayCard. The last one acts on RequestPlayCard, so a request for autoplay alone does
 * not hide a card.
 */
#include "playfield/core/BlockedCardSystems.h"

#include "ecs/components/Cards.h"
#include "ecs/components/Infrastructure.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::Cards::Block {

UpdateLeftBlockCardStepsSystem::UpdateLeftBlockCardStepsSystem(Ref<PlayFieldContext> playField)
    : _blocked(playField->GetGroup(M::AllOf(M::BlockCard, M::LeftBlockCardSteps).NoneOf(M::HiddenCard))),
      _steps(playField->GetGroup(M::AllOf(M::UnblockStep).NoneOf(M::PlayedCard, M::HiddenCard))) {}
void UpdateLeftBlockCardStepsSystem::Execute() {
  for (auto& card : _blocked) {
    int left = 0;
    // Each match adds 1: with steps that name cards 7, 7 and 9, card 7 gets 2. A card that no step
    // names gets 0.
    for (auto& step : _steps) left += step.unblockStep().IndexEntityWithBlockCard == card.id().Id;
    card.ReplaceLeftBlockCardSteps(left);
  }
}

RequestAutoplayForBlockedCardSystem::RequestAutoplayForBlockedCardSystem(Ref<PlayFieldContext> playField)
    : _playField(std::move(playField)),
      _waiting(_playField->GetGroup(
          M::AllOf(M::LeftBlockCardSteps)
              .NoneOf(M::PlayedCard, M::HiddenCard, M::UnplayableCard, M::RequestAutoplayCard, M::ApplyUndoAction))) {}
void RequestAutoplayForBlockedCardSystem::Execute() {
  if (_waiting.IsEmpty() || _playField->isRequestFinish()) return;
  for (auto& card : _waiting) {
    // The flag takes the card out of _waiting, so it is not asked for again while the request
    // stands.
    if (card.leftBlockCardSteps().Value == 0) card.isRequestAutoplayCard(true);
  }
}

UnlockBlockCardsSystem::UnlockBlockCardsSystem(Ref<PlayFieldContext> playField)
    : _requested(playField->GetGroup(M::AllOf(M::LeftBlockCardSteps, M::RequestPlayCard).NoneOf(M::ApplyUndoAction))) {}
void UnlockBlockCardsSystem::Execute() {
  auto* card = _requested.First();
  if (!card) return;
  card->isRequestAutoplayCard(false);
  card->isRequestCreateUndoStep(true);  // before the card changes: it records the board as it is now
  card->isHiddenCard(true);
}

}  // namespace Features::Playfield::Cards::Block
