#pragma once
#include "common/finance/FinanceProcessor.h"
#include "playfield/boosters/undo/UndoMembers.h"

// Taking the last move back. For the rest of that tick the world has UsingUndo, and all that was restored has
// ApplyUndoAction: features take their own side effects back when they see these.

namespace Features::Playfield::Undo {

/// Hands the requests for records to the members, and closes a step once nothing more plays itself.
class UpdateNextUndoStepIndexSystem : public EcsSystemController,
                                      public IInitializeSystem,
                                      public ICleanupSystem,
                                      public ITearDownSystem {
 public:
  UpdateNextUndoStepIndexSystem(Ref<PlayFieldContext> playField, Ref<AddUndoStep::UndoRequests> requests)
      : _playField(std::move(playField)), _requests(std::move(requests)) {}
  void Initialize() override;
  void Cleanup() override;
  void TearDown() override { _requested.Dispose(); }

 private:
  void CloseStep();
  /// For what happens by itself between two moves. False before the first move: nothing could be taken back.
  bool ReopenLastStep();

  Ref<PlayFieldContext> _playField;
  Ref<AddUndoStep::UndoRequests> _requests;
  Subscription _requested;
};

/// Takes the price and restores the last step. A player who can't pay is led to the store.
class UseUndoSystem : public EcsSystemController, public IExecuteSystem {
 public:
  UseUndoSystem(Ref<PlayFieldContext> playField, Ref<Common::IFinanceProcessor> finance);
  void Execute() override;

 private:
  void TryUseUndo();
  void ApplyStep(int step);
  void Apply(PlayFieldEntity& record);
  void CountWild(const PlayFieldEntity& wild);

  Ref<PlayFieldContext> _playField;
  Ref<Common::IFinanceProcessor> _finance;
  Common::Ecs::KindSet _indexesForCopy;
};

namespace Actions {
/// Gives back what the undone move cost, and takes back what it brought.
class UndoFinanceSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  UndoFinanceSystem(Ref<PlayFieldContext> playField, Ref<Common::IFinanceProcessor> finance);

 protected:
  bool Filter(PlayFieldEntity& entity) override { return entity.hasUndoFinance(); }
  void Execute(EntitySpan<PlayFieldEntity> entities) override;

 private:
  Ref<PlayFieldContext> _playField;
  Ref<Common::IFinanceProcessor> _finance;
};
}  // namespace Actions

class UsingUndoCleanupSystem : public EcsSystemController, public ICleanupSystem {
 public:
  explicit UsingUndoCleanupSystem(Ref<PlayFieldContext> playField) : _playField(std::move(playField)) {}
  void Cleanup() override { _playField->isUsingUndo(false); }

 private:
  Ref<PlayFieldContext> _playField;
};

class ApplyUndoActionCleanupSystem : public EcsSystemController, public ICleanupSystem {
 public:
  explicit ApplyUndoActionCleanupSystem(Ref<PlayFieldContext> playField)
      : _restored(playField->GetGroup(PlayFieldMatcher::ApplyUndoAction)) {}
  void Cleanup() override {
    for (auto& entity : _restored) entity.isApplyUndoAction(false);
  }

 private:
  PlayFieldGroup _restored;
};

}  // namespace Features::Playfield::Undo
