#pragma once
#include "base/Random.h"
#include "playfield/data/PlayfieldStates.h"
#include "playfield/views/animals/AnimalView.h"
#include "playfield/views/animals/CarriedView.h"

namespace Common {
class Audio;
class AudioBehaviourBase;
}  // namespace Common

namespace Features::Playfield::Views {
class ExtraCardParticleView;

namespace Mouse {

using Data::Mouse::MouseAnimationState;

const char* ClipNameOf(MouseAnimationState state);

/// Stands on its card, unseen until it first moves in.
class MouseView : public AnimalView {
 public:
  struct AnimConfig {  // seconds
    static constexpr float Duration = 1, JumpingDelay = 0.9f, AppearingAnimationDelay = 1.8f,
                           ReadyToCollectCoinsRewardDelay = 0.5f;
    static constexpr float InitialShowDelay = 1.5f, InitialShowTimeScale = 2, DefaultShowTimeScale = 1.5f;
  };

  Task<> MoveIn(bool isInitialShow, CancellationToken token);
  Task<> MoveOut(CancellationToken token);
  void StopAudio();

  /// The mouse idles through one of three sequences, then through another one.
  MouseAnimationState GetNextIdleAnimationState();
  void ResetIdleAnimationStateSequence();
  static bool IsIdleAnimationState(MouseAnimationState state);
  static void Describe(Fields<MouseView>& f);

 protected:
  void OnCreated() override { _root->SetScale(Engine::vec3(0)); }

 private:
  Engine::Link<Engine::Node> _root;
  Engine::Link<Common::AudioBehaviourBase> _audioAdapter;
  size_t _sequence = 0, _stateInSequence = 0;
};

class CheeseView : public CarriedView, public Infrastructure::IExtraCardSoundPlayer {
 public:
  /// Flies from its card to a place in the temporary parent, and sinks a little further. Then it is gone until it is
  /// put back.
  Task<> MoveTo(Engine::Node& tempParent, Engine::vec3 toPosition, float duration);
  void SetToDefault() override;
  ExtraCardParticleView& CheeseParticlesView() const { return *_cheeseParticlesView; }

  void PlayExtraEntranceCardInSound(float delay, CancellationToken token) override;
  void PlayExtraEntranceCardGoesBackSound(float delay, CancellationToken token) override;
  static void Describe(Fields<CheeseView>& f);

 private:
  Engine::Link<Common::Audio> _cheeseEnterenceCardInSound, _cheeseEnterenceCardGoesBackSound;
  Engine::Link<ExtraCardParticleView> _cheeseParticlesView;
};

}  // namespace Mouse
}  // namespace Features::Playfield::Views
