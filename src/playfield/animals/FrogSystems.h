#pragma once
#include "base/Random.h"
#include "ecs/PlayField.h"
#include "framework/systems/EcsNames.h"
#include "playfield/data/PlayfieldStates.h"

namespace Features::Playfield::Data {
struct LevelPropertyBase;
}

// The frog blocks the lily card that it sits on. Moves earn it points; with enough of them it jumps to another free
// lily, and when no other is left it leaves the board.

namespace Features::Playfield::Frog {

class FrogInitializeSystem : public EcsSystemController, public IInitializeSystem {
 public:
  FrogInitializeSystem(Ref<PlayFieldContext> playField, Ref<Data::LevelPropertyBase> deal, Ref<IRandom> random)
      : _playField(std::move(playField)), _deal(std::move(deal)), _random(std::move(random)) {}
  void Initialize() override;

 private:
  Ref<PlayFieldContext> _playField;
  Ref<Data::LevelPropertyBase> _deal;
  Ref<IRandom> _random;
};

/// A played lily becomes an ordinary card.
class PlayLilyCardSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit PlayLilyCardSystem(Ref<PlayFieldContext> playField);

 protected:
  bool Filter(PlayFieldEntity& card) override;
  void Execute(EntitySpan<PlayFieldEntity> cards) override;
};

namespace States {

namespace UpdateTriggers {

class PlayedCardFrogStateUpdateTriggerSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit PlayedCardFrogStateUpdateTriggerSystem(Ref<PlayFieldContext> playField);

 protected:
  bool Filter(PlayFieldEntity& entity) override;
  void Execute(EntitySpan<PlayFieldEntity>) override;

 private:
  Ref<PlayFieldContext> _playField;
};

/// Has the frog look for a new state when cards come free, and at the end of the intro.
class OpenedLilyCardFrogStateUpdateTriggerSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit OpenedLilyCardFrogStateUpdateTriggerSystem(Ref<PlayFieldContext> playField);

 protected:
  void Execute(EntitySpan<PlayFieldEntity>) override;

 private:
  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _openLilies;
};

class FrogStateUpdateRequestCleanupSystem : public EcsSystemController, public ICleanupSystem {
 public:
  explicit FrogStateUpdateRequestCleanupSystem(Ref<PlayFieldContext> playField) : _playField(std::move(playField)) {}
  void Cleanup() override;

 private:
  Ref<PlayFieldContext> _playField;
};

}  // namespace UpdateTriggers

/// Answers RequestFrogStateUpdate in some of the frog's states. A system that takes the request off hides it from the
/// later ones.
class FrogStateSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 protected:
  FrogStateSystem(Ref<PlayFieldContext> playField, std::vector<Data::Frog::FrogState> states);
  virtual void Update(PlayFieldEntity& frog) = 0;
  const Ref<PlayFieldContext> PlayField;

 private:
  bool Filter(PlayFieldEntity& frog) final;
  void Execute(EntitySpan<PlayFieldEntity> frogs) final { Update(frogs[0]); }
  std::vector<Data::Frog::FrogState> _states;
};

namespace Removed {
class FrogRemovedStateSystem : public FrogStateSystem {
 public:
  explicit FrogRemovedStateSystem(Ref<PlayFieldContext> playField);

 private:
  void Update(PlayFieldEntity& frog) override;
  PlayFieldGroup _otherLilies, _seat;
};
}  // namespace Removed

namespace None {
/// The frog jumps in as soon as a lily lies free.
class FrogNoneStateSystem : public FrogStateSystem, public IInitializeSystem {
 public:
  explicit FrogNoneStateSystem(Ref<PlayFieldContext> playField);
  void Initialize() override;

 private:
  void Update(PlayFieldEntity& frog) override;
  PlayFieldGroup _preferred, _free;
};
}  // namespace None

namespace Idle {

class AddFrogPointsSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 protected:
  explicit AddFrogPointsSystem(Ref<PlayFieldContext> playField);
  virtual bool Earns(const PlayFieldEntity& card) const = 0;
  virtual int PointsForCard(const PlayFieldEntity& frog) const = 0;

 private:
  bool Filter(PlayFieldEntity& card) final;
  void Execute(EntitySpan<PlayFieldEntity> cards) final;
  Ref<PlayFieldContext> _playField;
};

class AddPlayfieldCardFrogPointsSystem : public AddFrogPointsSystem {
 public:
  explicit AddPlayfieldCardFrogPointsSystem(Ref<PlayFieldContext> playField)
      : AddFrogPointsSystem(std::move(playField)) {}

 private:
  bool Earns(const PlayFieldEntity& card) const override { return card.isPlayfieldCard(); }
  int PointsForCard(const PlayFieldEntity& frog) const override;
};

class AddStackCardFrogPointsSystem : public AddFrogPointsSystem {
 public:
  explicit AddStackCardFrogPointsSystem(Ref<PlayFieldContext> playField) : AddFrogPointsSystem(std::move(playField)) {}

 private:
  bool Earns(const PlayFieldEntity& card) const override;
  int PointsForCard(const PlayFieldEntity& frog) const override;
};

/// The move that reaches the goal only makes the frog ready.
class FrogIdleStateSystem : public FrogStateSystem {
 public:
  explicit FrogIdleStateSystem(Ref<PlayFieldContext> playField)
      : FrogStateSystem(std::move(playField), {Data::Frog::FrogState::Idle}) {}

 private:
  void Update(PlayFieldEntity& frog) override;
};

}  // namespace Idle

namespace ReadyToJump {
class FrogReadyToJumpStateSystem : public FrogStateSystem {
 public:
  explicit FrogReadyToJumpStateSystem(Ref<PlayFieldContext> playField);

 private:
  void Update(PlayFieldEntity& frog) override;
  PlayFieldGroup _free;
};
}  // namespace ReadyToJump

}  // namespace States
}  // namespace Features::Playfield::Frog
