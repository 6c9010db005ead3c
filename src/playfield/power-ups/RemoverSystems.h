#pragma once
#include "ecs/PlayField.h"
#include "framework/systems/EcsNames.h"

// A remover is held back until the intro reaches its step. From then on it takes each obstacle of its kind off as soon
// as that becomes active. No undo brings one back.

namespace Features::Playfield::PowerUps {

class RemoverSystem : public EcsSystemController, public IExecuteSystem {
 public:
  void Execute() override;

 protected:
  /// `enabled` and `held` are the remover's flags in the world.
  RemoverSystem(Ref<PlayFieldContext> playField, Common::Ecs::Kind enabled, Common::Ecs::Kind held,
                const Common::Ecs::Matcher& active)
      : _playField(std::move(playField)), _enabled(enabled), _held(held), _active(_playField->GetGroup(active)) {}

 private:
  virtual void Remove(PlayFieldEntity& entity) = 0;

  Ref<PlayFieldContext> _playField;
  Common::Ecs::Kind _enabled, _held;
  PlayFieldGroup _active;
};

namespace RemoveBombs {
class PowerUpRemoveBombSystem : public RemoverSystem {
 public:
  explicit PowerUpRemoveBombSystem(Ref<PlayFieldContext> playField);

 private:
  void Remove(PlayFieldEntity& card) override { card.RemoveBomb(); }
};
}  // namespace RemoveBombs

namespace RemoveCodeBreakers {
class PowerUpRemoveCodeBreakerSystem : public RemoverSystem {
 public:
  explicit PowerUpRemoveCodeBreakerSystem(Ref<PlayFieldContext> playField);

 private:
  void Remove(PlayFieldEntity& codeBreaker) override { codeBreaker.isHiddenCard(true); }
};
}  // namespace RemoveCodeBreakers

namespace RemoveValueChangers {
class PowerUpRemoveValueChangersSystem : public RemoverSystem {
 public:
  explicit PowerUpRemoveValueChangersSystem(Ref<PlayFieldContext> playField);

 private:
  void Remove(PlayFieldEntity& card) override { card.RemoveValueChanger(); }
};
}  // namespace RemoveValueChangers

}  // namespace Features::Playfield::PowerUps
