#include "playfield/boosters/undo/UndoSystems.h"

#include "common/player/records/PurchaseRecords.h"
#include "common/rewards/Transactions.h"
#include "ecs/components/Boosters.h"
#include "ecs/components/Statistics.h"
#include "playfield/boosters/BoosterPrices.h"
#include "playfield/boosters/undo/PlayfieldUndoExtension.h"
#include "playfield/core/Counters.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::Undo {
using namespace Extensions::PlayfieldUndoExtension;
using Common::RewardSkuId;
using Extensions::Counted;

// ---- steps

/// A card that the player sends to the tray. All else follows from such a move.
static bool IsChosenCard(const PlayFieldEntity& card) {
  bool isChosen = card.hasStackCard() ? !card.hasPlayedCard() : card.isRequestPlayCard() && card.isAvailableToPlay();
  return isChosen && !card.isHiddenCard() && !card.isRequestAutoplayCard();
}

void UpdateNextUndoStepIndexSystem::Initialize() {
  CloseStep();
  auto requests = _playField->GetGroup(M::RequestCreateUndoStep);
  for (auto& entity : requests) entity.isRequestCreateUndoStep(false);  // setting the board up is no move
  // Served or not, the flag goes: the entity's next request has to be heard again.
  _requested = requests.OnAdded([this](PlayFieldEntity& entity) {
    entity.isRequestCreateUndoStep(false);
    if (_playField->isNextUndoStepAdded() || IsChosenCard(entity) || ReopenLastStep()) _requests->Raised(entity);
  });
}

bool UpdateNextUndoStepIndexSystem::ReopenLastStep() {
  auto last = TryGetLastUndoStepIndex(*_playField);
  if (!last) return false;
  int batch = 0;
  for (auto& record : _playField->GetGroup(M::UndoStepIndex)) {
    if (record.undoStepIndex().Value == *last) batch = std::max(batch, record.undoStepBatchIndex().Index + 1);
  }
  _playField->ReplaceNextUndoStepIndex(*last);
  _playField->ReplaceNextUndoStepBatch(batch);
  _playField->isNextUndoStepAdded(true);
  return true;
}

void UpdateNextUndoStepIndexSystem::Cleanup() {
  if (!_playField->isNextUndoStepAdded()) return;
  if (!_playField->isDisallowPlayerStepByLogic()) return CloseStep();
  _playField->ReplaceNextUndoStepBatch(_playField->nextUndoStepBatch().Value + 1);
}

void UpdateNextUndoStepIndexSystem::CloseStep() {
  _playField->ReplaceNextUndoStepIndex(GetNextUndoStepIndex(*_playField));
  _playField->ReplaceNextUndoStepBatch(0);
  _playField->isNextUndoStepAdded(false);
}

// ---- an undo

UseUndoSystem::UseUndoSystem(Ref<PlayFieldContext> playField, Ref<Common::IFinanceProcessor> finance)
    : _playField(std::move(playField)), _finance(std::move(finance)), _indexesForCopy(_playField->UndoneKinds()) {
  _indexesForCopy.Remove(M::TimelineProcess);  // it says that a timeline runs, and those are not restored
}

void UseUndoSystem::Execute() {
  if (!_playField->isRequestUseUndo()) return;
  TryUseUndo();
  _playField->isRequestUseUndo(false);
}

void UseUndoSystem::TryUseUndo() {
  auto& world = *_playField;
  auto step = TryGetLastUndoStepIndex(world);
  // With a step open, a second finger has made a move in this very tick.
  if (!step || !world.hasUseUndoPrice() || world.isNextUndoStepAdded()) return;
  if (world.isFreeUndoByTutorial()) {
    ApplyStep(*step);
    return world.isFreeUndoByTutorial(false);
  }
  auto price = world.useUndoPrice().Value;
  using enum Common::PurchaseSourceType;
  if (!PayOrOpenStore(*this, *_finance, price, "undo", OUT_OF_CREDITS_WHEN_PURCHASING_UNDO_IN_PROGRESSION_LEVEL)) {
    return;
  }
  world.isLastSpentFreeUndo(price->Kind == RewardSkuId::FreeUndo);
  ApplyStep(*step);
  world.ReplaceUsedUndoCount(Counted(world, M::UsedUndoCount) + 1);
  if (price->Kind == RewardSkuId::Credits) {
    world.ReplaceUndoCreditsSpent(Counted(world, M::UndoCreditsSpent) + AmountOf(*price));
  } else if (price->Kind == RewardSkuId::FreeUndo) {
    world.ReplaceUndoFreeSpent(Counted(world, M::UndoFreeSpent) + AmountOf(*price));
  }
}

void UseUndoSystem::ApplyStep(int step) {
  std::vector<PlayFieldEntity*> records;
  for (auto& record : _playField->GetGroup(M::UndoStepIndex)) {
    if (record.undoStepIndex().Value == step) records.push_back(&record);
  }
  // The last tick first; in each, single components before whole entities, and the first record of an entity last.
  std::ranges::sort(records, {}, [](PlayFieldEntity* record) {
    return std::tuple(-record->undoStepBatchIndex().Index, record->hasUndoStep(), -record->CreationIndex());
  });
  for (auto* record : records) Apply(*record);
  _playField->isNextUndoStepAdded(true);  // so that the index is given out again
  _playField->isUsingUndo(true);
}

void UseUndoSystem::Apply(PlayFieldEntity& record) {
  record.isCleanup(true);
  if (record.hasUndoStep()) {
    auto& [snapshot, target] = record.undoStep();
    if (target->isWildCard()) CountWild(*target);
    target->TakeBack(*snapshot, _indexesForCopy);
    return target->isApplyUndoAction(true);
  }
  auto& [target, kind, copy] = record.undoComponentToPreviousState();
  Common::Ecs::KindSet only;
  only.Add(Common::Ecs::Kind(kind));
  target->TakeBack(*copy, only);
  target->isApplyUndoAction(true);
}

void UseUndoSystem::CountWild(const PlayFieldEntity& wild) {
  auto& world = *_playField;
  world.ReplaceUndoWildUsedCount(Counted(world, M::UndoWildUsedCount) + 1);
  if (!wild.hasUndoFinance() || !wild.undoFinance().Price) return;
  auto& price = *wild.undoFinance().Price;
  bool isLate = world.isOutOfMovesTriggered();
  if (price.Kind == RewardSkuId::Credits) {
    world.ReplaceUndoWildCreditsSpent(Counted(world, M::UndoWildCreditsSpent) + AmountOf(price));
    if (isLate) world.ReplaceUndoWildsUsedAfterOutOfMoves(Counted(world, M::UndoWildsUsedAfterOutOfMoves) + 1);
  } else if (price.Kind == RewardSkuId::FreeWild) {
    world.ReplaceUndoFreeWildSpent(Counted(world, M::UndoFreeWildSpent) + AmountOf(price));
    if (isLate) world.ReplaceUndoFreeWildsUsedAfterOutOfMoves(Counted(world, M::UndoFreeWildsUsedAfterOutOfMoves) + 1);
  }
}

// ---- its money

Actions::UndoFinanceSystem::UndoFinanceSystem(Ref<PlayFieldContext> playField, Ref<Common::IFinanceProcessor> finance)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::ApplyUndoAction).Added()}),
      _playField(playField),
      _finance(std::move(finance)) {}

void Actions::UndoFinanceSystem::Execute(EntitySpan<PlayFieldEntity> entities) {
  auto undone = TryGetLastUndoStepIndex(*_playField);  // its records stay until the end of the tick
  for (auto& entity : entities) {
    auto [step, price, reward] = entity.undoFinance();
    if (step != undone) continue;  // bought earlier, and only the tray card again
    entity.RemoveUndoFinance();
    if (auto refund = price ? ToReward(*price) : nullptr) _finance->Process(refund, Common::SkuChangeSource::InLevel);
    if (auto owed = reward ? ToPrice(*reward) : nullptr) _finance->Process(owed, Common::SkuChangeSource::InLevel);
  }
}

}  // namespace Features::Playfield::Undo
