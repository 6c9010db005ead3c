#pragma once
#include "playfield/presentation/audio/AudioSystems.h"

namespace Common {
class ITransactionAnimationController;
class ITransactionParticleProvider;
}  // namespace Common

namespace Features::Playfield {
namespace Views {
class PlayfieldCanvas;
}
namespace Cards::ShakingCards {
/// The player drew a card although others could have been played: those shake.
class RequiredShakingCardsViewSystem : public EcsSystemController, public IExecuteSystem {
 public:
  explicit RequiredShakingCardsViewSystem(Ref<PlayFieldContext> playField) : _playField(std::move(playField)) {}
  void Execute() override;

 private:
  Task<> Shake(PlayFieldEntity& card);
  Ref<PlayFieldContext> _playField;
};

/// A touched card that can't be played now shakes its head. Cards on ropes and those with a frog do it in their own
/// way.
class ShakeUnplayableCardOnTapViewSystem : public Audio::SoundSystemBase, public IExecuteSystem {
 public:
  ShakeUnplayableCardOnTapViewSystem(Ref<PlayFieldContext> playField, Ref<Common::IAssetProvider> assets,
                                     Ref<Common::AudioManager> audio);
  void Execute() override;

 private:
  Task<> Shake(PlayFieldEntity& card);
  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _refused;
};
}  // namespace Cards::ShakingCards

namespace TransactionParticles::View {
/// What an animal pays flies from it to its meter.
class PlayTransactionParticlesViewSystem : public EcsSystemController, public IExecuteSystem {
 public:
  struct Needs {
    Ref<PlayFieldContext> PlayField;
    Ref<Views::PlayfieldCanvas> Canvas;
    Ref<Common::ITransactionAnimationController> Meters;
    Ref<Common::ITransactionParticleProvider> Targets;
  };
  explicit PlayTransactionParticlesViewSystem(Needs needs);
  void Execute() override;

 private:
  Task<> Fly(PlayFieldEntity& animal);
  Needs _use;
  PlayFieldGroup _paying;
};
}  // namespace TransactionParticles::View

}  // namespace Features::Playfield
