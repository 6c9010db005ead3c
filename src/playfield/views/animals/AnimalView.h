#pragma once
#include "base/Fields.h"
#include "base/Task.h"
#include "engine/scene/Component.h"
#include "playfield/views/contracts/ViewContracts.h"

namespace Common {
class AnimationAdapter;
class MeterParticles;
}  // namespace Common

namespace Features::Playfield::Views {

/// What frog, mouse and squirrel share: a figure with named animations, and the coins of a prize.
class AnimalView : public Engine::Component, public Particles::ITransactionParticlesView {
 public:
  /// Once, in place of what plays.
  void PlayAnimation(const std::string& clipName);
  bool IsCurrentClip(std::string_view clipName) const;
  /// True also while the figure is switched off, as it would never get to the end.
  bool IsAnimationEnded() const;

  Task<CancellationToken> SpawnParticlesWithCancel(Engine::Link<Engine::Node> newParent,
                                                   Engine::Link<Engine::Node> particleTarget,
                                                   CancellationToken token) override;
  Common::TransactionAnimationSettings GetTransactionAnimationSettings(CancellationToken flight) override;
  static void Describe(Fields<AnimalView>& f);

 protected:
  void OnDestroyed() override;
  Engine::Link<Common::AnimationAdapter> _animationAdapter;

 private:
  Engine::Link<Common::MeterParticles> _meterParticles;
  Engine::Link<Engine::Node> _coinsAnchor;
  float _coinsParticlesAppearingDelay = 0;  // seconds
};

}  // namespace Features::Playfield::Views
