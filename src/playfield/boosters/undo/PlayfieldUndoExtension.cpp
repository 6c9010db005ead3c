/*
 * Writes the records that an undo restores from, and finds them again. The Create functions pass
 * through OpenStep, which notes that the open step has content; records made before
 * NextUndoStepIndex changes share that step, and nothing here changes it. FindSnapshot lets
 * callers adjust a snapshot after it was made.
 */
#include "playfield/boosters/undo/PlayfieldUndoExtension.h"

#include "base/Errors.h"
#include "ecs/components/Boosters.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::Extensions::PlayfieldUndoExtension {

std::optional<int> TryGetLastUndoStepIndex(PlayFieldContext& playField) {
  std::optional<int> last;
  for (auto& record : playField.GetGroup(M::UndoStepIndex)) {
    last = std::max(last.value_or(0), record.undoStepIndex().Value);
  }
  return last;
}
// Without records, -1 + 1 gives 0 as the first index; records of steps 0 and 3 give 4.
int GetNextUndoStepIndex(PlayFieldContext& playField) { return TryGetLastUndoStepIndex(playField).value_or(-1) + 1; }

/// Answers with the index of the open step.
static int OpenStep(PlayFieldContext& playField) {
  if (!playField.hasNextUndoStepIndex()) throw InvalidOperation("hasn't NextUndoStepIndex at playFieldContext");
  playField.isNextUndoStepAdded(true);
  return playField.nextUndoStepIndex().Index;
}

static PlayFieldEntity& CreateRecord(PlayFieldContext& playField) {
  // OpenStep may throw, so it comes before CreateEntity and leaves no empty record behind.
  int step = OpenStep(playField);
  auto& record = playField.CreateEntity();
  record.AddUndoStepIndex(step);
  record.AddUndoStepBatchIndex(playField.nextUndoStepBatch().Value);
  return record;
}

PlayFieldEntity& CreateUndoStep(PlayFieldContext& playField, PlayFieldEntity& entity) {
  auto& record = CreateRecord(playField);
  auto snapshot = playField.CopyEntity(entity, playField.UndoneKinds());
  if (snapshot->isTrayCard()) snapshot->isPlacedOnCurrentTrayPos(true);
  record.AddUndoStep(snapshot, entity);
  return *snapshot;
}

void CreateUndoComponent(PlayFieldContext& playField, PlayFieldEntity& entity, Common::Ecs::Kind kind) {
  Common::Ecs::KindSet only;
  only.Add(kind);
  CreateRecord(playField).AddUndoComponentToPreviousState(entity, int(kind), playField.CopyEntity(entity, only));
}

void CreateUndoPrice(PlayFieldContext& playField, PlayFieldEntity& entity, Ref<Common::IPrice> price) {
  // This sits on the entity and not in a record, so a later price or reward replaces it.
  entity.ReplaceUndoFinance(OpenStep(playField), std::move(price), nullptr);
}
void CreateUndoReward(PlayFieldContext& playField, PlayFieldEntity& entity, Ref<Common::IReward> reward) {
  entity.ReplaceUndoFinance(OpenStep(playField), nullptr, std::move(reward));
}

PlayFieldEntity* FindSnapshot(PlayFieldContext& playField, const PlayFieldEntity& entity) {
  PlayFieldEntity* newest = nullptr;
  for (auto& record : playField.GetGroup(M::UndoStep)) {
    auto& step = record.undoStep();
    // The search goes on after a match: the last one wins, which is the newest if the group keeps
    // the order of creation.
    if (step.TargetEntity.Get() == &entity) newest = step.PreviousEntityState.Get();
  }
  return newest;
}

}  // namespace Features::Playfield::Extensions::PlayfieldUndoExtension
