#pragma once
#include "ecs/PlayField.h"
#include "framework/systems/EcsNames.h"

// A bomb counts the player's moves while its card lies free. Playing the card defuses it; at zero the level is lost.

namespace Features::Playfield::Bomb {

/// Runs before cards open, so the move that uncovers a bomb does not count.
class BombCountDownSystem : public EcsSystemController, public IExecuteSystem {
 public:
  explicit BombCountDownSystem(Ref<PlayFieldContext> playField);
  void Execute() override;

 private:
  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _ticking;
};

class RemovePlayedBombSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit RemovePlayedBombSystem(Ref<PlayFieldContext> playField);

 protected:
  bool Filter(PlayFieldEntity& card) override { return card.hasBomb() && card.hasPlayedCard(); }
  void Execute(EntitySpan<PlayFieldEntity> cards) override;
};

/// Ends the level, unless it is ending already.
class BombExplodeFinishSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit BombExplodeFinishSystem(Ref<PlayFieldContext> playField);

 protected:
  bool Filter(PlayFieldEntity& card) override { return card.isExplodedBomb(); }
  void Execute(EntitySpan<PlayFieldEntity> bombs) override;

 private:
  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _cornerWilds;
};

}  // namespace Features::Playfield::Bomb
