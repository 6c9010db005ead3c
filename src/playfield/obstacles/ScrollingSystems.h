#pragma once
#include "ecs/PlayField.h"
#include "framework/systems/EcsNames.h"

// A wide board: the window follows the near edge of the cards that are left, until the far end is in view. Nothing of
// this is recorded for undo; the window simply follows the restored cards.

namespace Features::Playfield::Scrolling {

namespace View {
/// The board slides in instead of being dealt card by card.
class ScrollingSetupCardUnfoldSystem : public EcsSystemController, public IInitializeSystem {
 public:
  explicit ScrollingSetupCardUnfoldSystem(Ref<PlayFieldContext> playField) : _playField(std::move(playField)) {}
  void Initialize() override;

 private:
  Ref<PlayFieldContext> _playField;
};
}  // namespace View

class ScrollingRequestScrollMoveAfterPlayCardSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit ScrollingRequestScrollMoveAfterPlayCardSystem(Ref<PlayFieldContext> playField);

 protected:
  void Execute(EntitySpan<PlayFieldEntity>) override;

 private:
  Ref<PlayFieldContext> _playField;
};

/// A request waits while a power-up is shown.
class ScrollingProcessScrollMoveSystem : public EcsSystemController, public IInitializeSystem, public IExecuteSystem {
 public:
  explicit ScrollingProcessScrollMoveSystem(Ref<PlayFieldContext> playField) : _playField(std::move(playField)) {}
  void Initialize() override { UpdateTarget(); }
  void Execute() override;

 private:
  void UpdateTarget();

  Ref<PlayFieldContext> _playField;
};

class ScrollingSetUnplayableCardsSystem : public EcsSystemController, public IInitializeSystem, public IExecuteSystem {
 public:
  explicit ScrollingSetUnplayableCardsSystem(Ref<PlayFieldContext> playField);
  void Initialize() override { Execute(); }
  void Execute() override;

 private:
  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _lying;
};

}  // namespace Features::Playfield::Scrolling
