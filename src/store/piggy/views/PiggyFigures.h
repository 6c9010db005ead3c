#pragma once
#include "common/scene/ViewWithButtons.h"
#include "engine/input/Pointer.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/ui/Button.h"
#include "presentation/animation/AnimationAdapter.h"
#include "presentation/animation/AnimationTimeline.h"
#include "presentation/audio/AudioComponents.h"
#include "presentation/finance/MeterParticles.h"
#include "store/piggy/service/PiggyFacade.h"

namespace Features::Piggy {

/// The piggy as a figure. Left alone it goes through the idle animations of its look.
class PiggyOnMapBaseView : public Common::ViewWithButtons {
 public:
  Event<> Clicked;

  void Initialize(PiggyOnMapState state, bool isAnimationRandom);
  PiggyOnMapState Look() const { return _look; }
  /// While it is locked the figure repeats its present idle animation.
  void SetAnimationLock(bool isLocked) { _isLocked = isLocked; }
  /// Plays it once; then the idle animations go on.
  Task<> ForcePlayAnimation(std::string name, CancellationToken token);

  static void Describe(Fields<PiggyOnMapBaseView>& f);

 protected:
  using Timelines = std::vector<std::vector<std::string>>;
  explicit PiggyOnMapBaseView(const Timelines& fatTimelines);
  void OnUpdate() override;

 private:
  Engine::Link<Common::AnimationAdapter> _animationAdapter;
  std::map<PiggyOnMapState, Common::AnimationTimelinesSequence> _sequences;
  Common::IAnimationTimeline* _timeline = nullptr;  // of the look's sequence; none before Initialize
  PiggyOnMapState _look = PiggyOnMapState::Slim;
  bool _isLocked = false;
};

class PiggyOnMapView : public PiggyOnMapBaseView, public Engine::IPointerClick {
 public:
  PiggyOnMapView();
  /// The look stays as it is: the caller sets the fat one afterwards.
  Task<> RunSlimToFatAnimation(CancellationToken token);
  void OnPointerClick(Engine::PointerEvent&) override { Clicked(); }

  static void Describe(Fields<PiggyOnMapView>& f);

 private:
  Task<> PlaySlimToFatSounds(CancellationToken token);

  Engine::Link<Engine::ParticleSystem> _stars;
  Engine::Link<Common::Audio> _slimToFatAudio, _starsAudio;
};

class PiggyInPopupView : public PiggyOnMapBaseView {
 public:
  PiggyInPopupView();
  Engine::Link<Engine::Button> PiggyButton() const { return _piggyButton; }
  void SetPiggyHolder(Engine::Node& holder) { Owner().SetParent(holder, Engine::Keep::LocalPlace); }
  /// The sounds of its animations.
  void ToggleAudio(bool isEnabled);

  Task<> RunPurchaseAnimation(CancellationToken token);
  Task<> RunFreemiumAnimation(CancellationToken token);
  /// The token is cancelled when the first coins have arrived.
  CancellationToken SpawnFreemiumParticles(Engine::Node& target) {
    return _freemiumParticles->SpawnParticlesToTarget(target);
  }
  Task<> WaitUntilFreemiumParticlesFinished() { return _freemiumParticles->WaitUntilFinished(); }
  void EmitSmallCoinParticles() { Emit(*_smallCoins); }
  void EmitBigCoinParticles() { Emit(*_bigCoins); }

  static void Describe(Fields<PiggyInPopupView>& f);

 private:
  static void Emit(Engine::ParticleSystem& coins);
  void OnCreated() override { Bind(_piggyButton, Clicked); }
  void OnDisabled() override;

  Engine::Link<Engine::Button> _piggyButton;
  Engine::Link<Common::SkeldaAudioAdapter> _audioAdapter;
  Engine::Link<Engine::ParticleSystem> _smallCoins, _bigCoins;
  Engine::Link<Common::MeterParticles> _freemiumParticles;
};

}  // namespace Features::Piggy
