#pragma once
#include "ecs/PlayField.h"
#include "framework/systems/EcsNames.h"

// A mouse or a squirrel blocks its card until all its cheese or nuts have left the board. Then it leaves by itself.

namespace Features::Playfield::Cards::Block {

class UpdateLeftBlockCardStepsSystem : public EcsSystemController, public IExecuteSystem {
 public:
  explicit UpdateLeftBlockCardStepsSystem(Ref<PlayFieldContext> playField);
  void Execute() override;

 private:
  PlayFieldGroup _blocked, _steps;
};

class RequestAutoplayForBlockedCardSystem : public EcsSystemController, public IExecuteSystem {
 public:
  explicit RequestAutoplayForBlockedCardSystem(Ref<PlayFieldContext> playField);
  void Execute() override;

 private:
  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _waiting;
};

/// One in a tick. It is hidden, not played: the tray stays as it is.
class UnlockBlockCardsSystem : public EcsSystemController, public IExecuteSystem {
 public:
  explicit UnlockBlockCardsSystem(Ref<PlayFieldContext> playField);
  void Execute() override;

 private:
  PlayFieldGroup _requested;
};

}  // namespace Features::Playfield::Cards::Block
