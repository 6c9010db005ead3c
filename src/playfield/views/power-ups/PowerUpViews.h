#pragma once
#include "base/Task.h"
#include "engine/graphics/Material.h"
#include "engine/scene/Component.h"
#include "playfield/views/contracts/ViewContracts.h"

namespace Common {
class Audio;
class CanvasSpriteRenderer;
}  // namespace Common
namespace Engine {
class Animator;
class ParticleSystem;
}  // namespace Engine

namespace Features::Playfield::Views {
class BaseCardShinyView;
class CardView;
class ExtraCardParticleView;

namespace PowerUps {

/// A copy of a card's front that is cut in two.
class SlicedCardView : public Engine::Component {
 public:
  void CopyFront(const CardView& card);
  /// Mirrored, the cut runs the other way.
  void MirrorCard(bool isMirrored);
  /// It is seen only meanwhile.
  Task<> PlayCut(bool isRedCard, CancellationToken token);
  static void Describe(Fields<SlicedCardView>& f);

 private:
  using Pictures = std::vector<Engine::Link<Common::CanvasSpriteRenderer>>;

  Pictures _upperPictures, _lowerPictures;
  Engine::Link<Engine::Node> _particleContainer, _slashLineContainer;
  Engine::Link<Engine::Animator> _baseAnimator;
  Ref<Engine::Material> _baseCardUpperMaterial, _baseCardUpperMaterialInv, _baseCardLowerMaterial,
      _baseCardLowerMaterialInv;
};

/// The sounds and sparks with which a dropped wild card arrives.
class WildDropView : public Engine::Component, public Infrastructure::IExtraCardSoundPlayer {
 public:
  void PlayExtraEntranceCardInSound(float delay, CancellationToken token) override;
  void PlayExtraEntranceCardGoesBackSound(float delay, CancellationToken token) override;
  void PlayWildDropMidSound(float delay, CancellationToken token);
  ExtraCardParticleView& WildDropParticlesView() const { return *_wildDropParticlesView; }
  static void Describe(Fields<WildDropView>& f);

 private:
  Engine::Link<Common::Audio> _cardFlipIntroSound, _wildDropBlopSound, _wildDropMidSound;
  Engine::Link<ExtraCardParticleView> _wildDropParticlesView;
};

/// Stands in for the windmill card where that comes into the level and where it leaves the tray. Unseen otherwise.
class WindmillAnimatedCardView : public Engine::Component {
 public:
  Task<> PlayDropDealAnimation(CancellationToken token) {
    return PlayWindmillAnimation(_moveDownParticleSystem, "move_rot1_part1", token);
  }
  Task<> PlayMoveFromTrayAnimation(CancellationToken token) {
    return PlayWindmillAnimation(_moveFromTrayParticleSystem, "move_rot2", token);
  }
  BaseCardShinyView& Shiny() const { return *_baseCardShinyView; }
  static void Describe(Fields<WindmillAnimatedCardView>& f);

 private:
  /// Ends when the clip has ended; the particles die away by themselves.
  Task<> PlayWindmillAnimation(Engine::Link<Engine::ParticleSystem> particles, std::string state,
                               CancellationToken token);

  Engine::Link<Engine::Animator> _animator;
  Engine::Link<Engine::ParticleSystem> _moveDownParticleSystem, _moveFromTrayParticleSystem;
  Engine::Link<Engine::Node> _rootZ;
  Engine::Link<BaseCardShinyView> _baseCardShinyView;
  int _plays = 0;
};

}  // namespace PowerUps
}  // namespace Features::Playfield::Views
