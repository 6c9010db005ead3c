#pragma once
#include "ecs/PlayField.h"
#include "framework/systems/EcsSystemController.h"

// Makes the entities of a deal's cards, once, when the level starts.

namespace Features::Playfield {

namespace Data {
struct LevelPropertyBase;
}

namespace Cards {
class InitializePlayfieldCardsSystem : public Common::Ecs::Systems::Infrastructure::EcsSystemController,
                                       public Common::Ecs::IInitializeSystem {
 public:
  InitializePlayfieldCardsSystem(Ref<PlayFieldContext> playField, Ref<Data::LevelPropertyBase> deal)
      : _playField(std::move(playField)), _deal(std::move(deal)) {}
  void Initialize() override;

 private:
  Ref<PlayFieldContext> _playField;
  Ref<Data::LevelPropertyBase> _deal;
};
}  // namespace Cards

namespace Stack {
/// The first card starts on the tray.
class InitializeStackCardsSystem : public Common::Ecs::Systems::Infrastructure::EcsSystemController,
                                   public Common::Ecs::IInitializeSystem {
 public:
  InitializeStackCardsSystem(Ref<PlayFieldContext> playField, Ref<Data::LevelPropertyBase> deal)
      : _playField(std::move(playField)), _deal(std::move(deal)) {}
  void Initialize() override;

 private:
  Ref<PlayFieldContext> _playField;
  Ref<Data::LevelPropertyBase> _deal;
};

/// Closes the gap in the stack that an extra card leaves when undo hides it, and makes room when it comes back.
class CalculateStackCardOrderSystem : public Common::Ecs::Systems::Infrastructure::EcsSystemController,
                                      public Common::Ecs::IInitializeSystem,
                                      public Common::Ecs::ITearDownSystem {
 public:
  explicit CalculateStackCardOrderSystem(Ref<PlayFieldContext> playField);
  void Initialize() override;
  void TearDown() override;

 private:
  void MoveThoseBehind(const PlayFieldEntity& card, int by);

  PlayFieldGroup _stack;
  Subscription _shown, _hidden;
};
}  // namespace Stack

}  // namespace Features::Playfield
