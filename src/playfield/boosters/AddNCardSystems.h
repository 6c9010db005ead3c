#pragma once
#include "ecs/PlayField.h"
#include "framework/systems/EcsNames.h"

// An add-N card plays itself once it lies free: it leaves the board, and its cards are the next ones of the stack.

namespace Features::Playfield {

namespace CardGenerator {
struct ICardGenerator;
}
namespace Data {
struct LevelPropertyBase;
}

namespace Cards::AddCards {

class RequestAutoplayForAddNCardSystem : public EcsSystemController, public IExecuteSystem {
 public:
  explicit RequestAutoplayForAddNCardSystem(Ref<PlayFieldContext> playField);
  void Execute() override;

 private:
  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _free;
};

/// A card that adds nothing only leaves: else the level would wait for it for ever.
class ProcessAddNCardSystem : public EcsSystemController, public IExecuteSystem {
 public:
  ProcessAddNCardSystem(Ref<PlayFieldContext> playField, Ref<Data::LevelPropertyBase> deal,
                        Ref<CardGenerator::ICardGenerator> generator);
  void Execute() override;

 private:
  Ref<PlayFieldContext> _playField;
  Ref<Data::LevelPropertyBase> _deal;
  Ref<CardGenerator::ICardGenerator> _generator;
  PlayFieldGroup _requested;
};

}  // namespace Cards::AddCards
}  // namespace Features::Playfield
