#pragma once
#include "ecs/PlayField.h"
#include "framework/systems/ReactiveEcsSystemController.h"

namespace Common {
class ITransactionAnimationController;
class ITransactionParticleProvider;
}  // namespace Common

namespace Features::Playfield {
namespace Views {
class PlayfieldCanvas;
}
using Common::Ecs::IExecuteSystem;
using Common::Ecs::Systems::Infrastructure::EcsSystemController;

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
}  // namespace Cards::ShakingCards

namespace TransactionParticles::View {
/// What an animal pays flies from it to its meter.
class PlayTransactionParticlesViewSystem : public EcsSystemController, public IExecuteSystem {
 public:
  PlayTransactionParticlesViewSystem(Ref<PlayFieldContext> playField, Ref<Views::PlayfieldCanvas> canvas,
                                     Ref<Common::ITransactionAnimationController> meters,
                                     Ref<Common::ITransactionParticleProvider> targets);
  void Execute() override;

 private:
  Task<> Fly(PlayFieldEntity& animal);
  Ref<PlayFieldContext> _playField;
  Ref<Views::PlayfieldCanvas> _canvas;
  Ref<Common::ITransactionAnimationController> _meters;
  Ref<Common::ITransactionParticleProvider> _targets;
  PlayFieldGroup _paying;
};
}  // namespace TransactionParticles::View

}  // namespace Features::Playfield
