#pragma once
#include "playfield/boosters/presentation/BoosterViews.h"

// The intro lets the removers go and doesn't wait for them. Each removal is shown when it happens, also late in the
// level; those of one tick share a sound.

namespace Features::Playfield::PowerUps {

/// Ends a remover's hold at the intro's step.
class CheckVisualRequestSystem : public EcsSystemController, public IExecuteSystem {
 public:
  void Execute() override;

 protected:
  CheckVisualRequestSystem(Ref<PlayFieldContext> playField, Common::Ecs::Kind held)
      : _playField(std::move(playField)), _held(held) {}

 private:
  Ref<PlayFieldContext> _playField;
  Common::Ecs::Kind _held;
};

class RemoverViewSystem : public EcsSystemController, public IExecuteSystem {
 public:
  void Execute() override;

 protected:
  struct Sound {
    const char *Config, *Channel;
  };
  RemoverViewSystem(BoosterViewNeeds needs, const Common::Ecs::Matcher& removed, Sound sound)
      : Use(std::move(needs)), _removed(Use.PlayField->GetGroup(removed)), _soundName(sound) {}
  virtual bool MayShow() const = 0;
  /// Afterwards the entity no longer fits `removed`.
  virtual void Show(PlayFieldEntity& entity) = 0;
  Task<> PlayShinyEffect(EntityRef<PlayFieldEntity> card);
  const BoosterViewNeeds Use;

 private:
  Task<> OnInitialize(CancellationToken token) override;

  PlayFieldGroup _removed;
  Sound _soundName;
  Ref<LevelSound> _sound;
};

namespace RemoveBombs::Visual {

struct PowerUpRemoveBombCheckVisualRequestSystem : CheckVisualRequestSystem {
  explicit PowerUpRemoveBombCheckVisualRequestSystem(Ref<PlayFieldContext> playField)
      : CheckVisualRequestSystem(std::move(playField), PlayFieldMatcher::BlockVisualApplyingPowerUpRemoveBomb) {}
};

/// The bomb pulses twice and shrinks away.
class PowerUpRemoveBombViewSystem : public RemoverViewSystem {
 public:
  explicit PowerUpRemoveBombViewSystem(BoosterViewNeeds needs);

 private:
  bool MayShow() const override { return Use.PlayField->isEnabledPowerUpRemoveBomb(); }
  void Show(PlayFieldEntity& card) override;
};

}  // namespace RemoveBombs::Visual

namespace RemoveValueChangers::Visual {

struct PowerUpRemoveValueChangersCheckVisualRequestSystem : CheckVisualRequestSystem {
  explicit PowerUpRemoveValueChangersCheckVisualRequestSystem(Ref<PlayFieldContext> playField)
      : CheckVisualRequestSystem(std::move(playField), PlayFieldMatcher::BlockVisualApplyingPowerUpRemoveValueChanger) {
  }
};

/// The frame pulses twice and fades.
class PowerUpRemoveValueChangersViewSystem : public RemoverViewSystem {
 public:
  explicit PowerUpRemoveValueChangersViewSystem(BoosterViewNeeds needs);

 private:
  bool MayShow() const override { return Use.PlayField->isEnabledPowerUpRemoveValueChanger(); }
  void Show(PlayFieldEntity& card) override;
  Task<> RemoveValueChangerFromCardView(EntityRef<PlayFieldEntity> card);
};

}  // namespace RemoveValueChangers::Visual

namespace RemoveCodeBreakers::Visual {

struct PowerUpRemoveCodeBreakerCheckVisualRequestSystem : CheckVisualRequestSystem {
  explicit PowerUpRemoveCodeBreakerCheckVisualRequestSystem(Ref<PlayFieldContext> playField)
      : CheckVisualRequestSystem(std::move(playField), PlayFieldMatcher::BlockVisualApplyingPowerUpRemoveCodeBreaker) {}
};

/// Asks for the lock's own way out, once the board stands still.
class PowerUpRemoveCodeBreakerViewSystem : public RemoverViewSystem {
 public:
  explicit PowerUpRemoveCodeBreakerViewSystem(BoosterViewNeeds needs);

 private:
  bool MayShow() const override;
  void Show(PlayFieldEntity& codeBreaker) override { codeBreaker.isRequiredPlayRemoveCodeBreakerAnimation(true); }
};

}  // namespace RemoveCodeBreakers::Visual
}  // namespace Features::Playfield::PowerUps
