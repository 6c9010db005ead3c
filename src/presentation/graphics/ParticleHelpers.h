#pragma once
#include "engine/particles/ParticleSystem.h"

namespace Common {

/// An effect of several particle systems.
class VFXController : public Engine::Component {
 public:
  static void Describe(Fields<VFXController>& f);
  void Play();
  void Stop();
  void SetLoop(bool isOn);

 protected:
  void OnCreated() override;

 private:
  bool _isManualSetupEnabled = false;  // only those listed loop; else all at and below its node
  std::vector<Engine::Link<Engine::ParticleSystem>> _particleSystems;
};

/// Lets the particles of its node begin anywhere in the node's rectangle.
class ParticleShapeRectScaler : public Engine::Component {
 public:
  static constexpr bool kOnePerNode = true;
  static void Describe(Fields<ParticleShapeRectScaler>&) {}

 protected:
  void OnEnabled() override { OnSizeChanged(); }
  void OnSizeChanged() override;
};

/// Fills the particle system of its node with pictures of an atlas that is known only at run time.
class SpriteAtlasAdapterForParticleSystem : public Engine::Component {
 public:
  static constexpr bool kOnePerNode = true;
  static void Describe(Fields<SpriteAtlasAdapterForParticleSystem>&) {}
  /// Takes away the pictures of the last one.
  void SetSpriteAtlas(Ref<Engine::ImageData> atlas);
  void AddSprite(const std::string& spriteName);
  void SetParticlesRateOverTime(float rate) { System().Rate = rate; }
  /// Its share when several systems show the variants together.
  void SetParticlesCountAsPercentOfTotal(int totalVariantsCount, int systemVariantsCount);

 protected:
  void OnCreated() override;

 private:
  Engine::ParticleSystem& System() const { return Owner().GetOrAdd<Engine::ParticleSystem>(); }
  Ref<Engine::ImageData> _atlas;
  float _defaultRateOverTime = 0;
};

}  // namespace Common
