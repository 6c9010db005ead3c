#pragma once
#include "presentation/graphics/ParticleMoving.h"

namespace Engine {
class Text;
}

// What flies about on the map during and before a harvest.

namespace Features::Harvest {

/// Fruits or coins that spring from the basket while the harvest is ready.
class HarvestButtonParticlesView : public Engine::Component {
 public:
  void SetFruits(std::vector<Engine::Sprite> fruits);
  /// A share of the template's rate. Once.
  void SetRateShare(float share) { System().Rate *= share; }
  void PlayParticles() { System().Play(); }
  void StopParticles() { System().Stop(); }
  static void Describe(Fields<HarvestButtonParticlesView>&) {}

 private:
  Engine::ParticleSystem& System() const { return *Owner().GetBelow<Engine::ParticleSystem>(); }
};

/// A stream of fruits or coins from beside the screen to the credits meter.
class HarvestOutsideScreenParticlesView : public Engine::Component {
 public:
  void SetFruits(std::vector<Engine::Sprite> fruits);
  /// That share of the template's particles, and one at least.
  void SetParticlesCountAsPercentOfTotal(int totalVariationsCount, int variationsCount);
  /// Streams side by side take different ways.
  void SetCustomSeed(int systemIndex);
  /// Ends when all have arrived.
  Task<> PlayParticles(Engine::Link<Engine::Node> target, CancellationToken token);
  static void Describe(Fields<HarvestOutsideScreenParticlesView>& f);

 private:
  Common::ParticleMoving& Mover() const { return *Owner().GetBelow<Common::ParticleMoving>(); }
  std::vector<std::uint32_t> _seed;
  std::optional<int> _particlesCount;  // of each group
};

/// The fountain of a doubled harvest.
class DoubleHarvestParticlesView : public Engine::Component {
 public:
  /// Emits for so many seconds, and ends when the last particle has gone.
  Task<> Play(float duration, CancellationToken token);
  static void Describe(Fields<DoubleHarvestParticlesView>&) {}
};

/// One floating line of what a harvest has paid. Its template moves and hides it.
class HarvestCreditsView : public Engine::Component {
 public:
  void SetRewardText(std::string cropName, std::string creditsAmount);
  static void Describe(Fields<HarvestCreditsView>& f);

 private:
  Engine::Link<Engine::Text> _rewardNameText, _creditsText;
};

}  // namespace Features::Harvest
