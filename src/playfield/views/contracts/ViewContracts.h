#pragma once
#include <glm/vec3.hpp>

#include "base/Task.h"
#include "common/finance/meters/TransactionAnimation.h"
#include "engine/scene/Link.h"

// What systems ask of views whatever they show. Implemented by components.

namespace Features::Playfield::Views {

namespace Particles {
/// Sends the coins of an animal's prize to their meter.
class ITransactionParticlesView {
 public:
  virtual ~ITransactionParticlesView() = default;
  /// Answers when the particles have started; its token is bound to their flight.
  virtual Task<CancellationToken> SpawnParticlesWithCancel(Engine::Link<Engine::Node> newParent,
                                                           Engine::Link<Engine::Node> particleTarget,
                                                           CancellationToken token) = 0;
  /// How the meter counts while they fly.
  virtual Common::TransactionAnimationSettings GetTransactionAnimationSettings(CancellationToken flight) = 0;
};
}  // namespace Particles

namespace Infrastructure {
/// The sounds of a card that is dealt onto the board from outside, each after a delay in seconds.
class IExtraCardSoundPlayer {
 public:
  virtual ~IExtraCardSoundPlayer() = default;
  virtual void PlayExtraEntranceCardInSound(float delay, CancellationToken token) = 0;
  virtual void PlayExtraEntranceCardGoesBackSound(float delay, CancellationToken token) = 0;
};
}  // namespace Infrastructure

namespace BlockCard::Infrastructure {
/// Shows how many steps a blocking card still needs.
class IBlockCardView {
 public:
  virtual ~IBlockCardView() = default;
  virtual void SetCountLeftSteps(int count) = 0;
};
}  // namespace BlockCard::Infrastructure

}  // namespace Features::Playfield::Views
