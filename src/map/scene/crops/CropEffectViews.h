#pragma once
#include "presentation/graphics/ParticleMoving.h"

namespace Features::Map::Views::Crops {

/// What a harvest throws up from a crop's beds: fruit that flies to the credits meter, and effects that stay there.
class CropParticlesView : public Engine::Component {
 public:
  struct ParticleMovingObject {
    Engine::Link<Common::ParticleMoving> Particle;
    float Delay = 0;  ///< seconds
    static void Describe(Fields<ParticleMovingObject>& f);
  };
  struct VFXObject {
    Engine::Link<Engine::Node> Effect;
    float Delay = 0;     ///< after the effect before it
    float Duration = 0;  ///< counted from the start of its delay; 0: it stays
    static void Describe(Fields<VFXObject>& f);
  };
  static void Describe(Fields<CropParticlesView>& f);

  void Play(Engine::Link<Engine::Node> particleTarget);
  Task<> WaitForFirstParticleFinishMoving();
  Task<> WaitForAllParticlesFinishMoving();

 protected:
  void OnCreated() override { DisableVFX(); }

 private:
  void DisableVFX();
  Task<> Emit(ParticleMovingObject moving);
  Task<> PlayVFX();
  Task<> EndVFX(VFXObject effect);

  std::vector<ParticleMovingObject> _movingList;
  std::vector<VFXObject> _vfx;
};

/// The badge and the sparkle of a crop whose Golden Glade is finished. Both are hidden in the template.
class CropGoldenGladeView : public Engine::Component {
 public:
  static void Describe(Fields<CropGoldenGladeView>& f);

  void EnableGladeParticles(bool enable);
  void EnableGladeBadge(bool enable);

 private:
  Engine::Link<Engine::Node> _gladeBadge, _gladeParticles;
};

}  // namespace Features::Map::Views::Crops
