#pragma once
#include "base/Task.h"
#include "engine/scene/Node.h"

namespace Engine {
class ParticleSystem;
}

namespace Features::Playfield::Views {

/// Sparks where an extra card appears.
class ExtraCardParticleView : public Engine::Component {
 public:
  /// Plays at this place of the parent, where it stays. Ends when all have gone.
  Task<> Play(Engine::Node& temporaryParent, Engine::vec3 localPosition, CancellationToken token);
  static void Describe(Fields<ExtraCardParticleView>& f);

 protected:
  void OnStarted() override;

 private:
  Engine::Link<Engine::ParticleSystem> _particle;
  bool _isPlaying = false;
};

}  // namespace Features::Playfield::Views
