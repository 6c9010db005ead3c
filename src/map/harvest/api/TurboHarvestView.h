#pragma once
#include "base/Task.h"
#include "engine/scene/Node.h"

namespace Engine {
class Text;
}

namespace Features::Harvest {

/// The turbo icon on the harvest button. Its animations end early, without their callbacks, when it is destroyed.
class TurboHarvestView : public Engine::Component {
 public:
  using Callback = std::function<void()>;

  bool IsActive() const { return _turboHarvestAnimatedIcon->IsActive() || Owner().IsActiveInTree(); }
  void UpdateIcon(bool isEnabled) { _turboHarvestStaticIcon->SetActive(isEnabled); }

  // The flight of a reward from a popup to the button. The position is in the world, the delay in seconds.
  void PrepareIconForAnimation(Engine::vec3 startPosition);
  Task<> AnimateIcon(Callback onAnimationEnded, float delay);

  /// Turbo harvest begins. The callback comes while the countdown is largest.
  Task<> AnimateObtainingTurboHarvester(Callback onTimeTextScaled);
  /// Milliseconds are added to a turbo harvest that runs.
  Task<> AnimateObtainingExtraTurboHarvester(std::int64_t duration);
  static void Describe(Fields<TurboHarvestView>& f);

 protected:
  void OnCreated() override;

 private:
  /// Times in seconds.
  struct AnimConfig {
    float FlyingAnimationDuration = 1, PulseAnimationDuration = 0.6f;
    float PulseIconScale = 1.2f, PulseHarvestCountdownScale = 1.5f;
    float DelayBeforeRefreshHarvestCountdownTimer = 0.3f, PulseTextOnHighPointDelay = 0.8f;
    float PulseDownHarvestCountdownDuration = 0.8f, PulseDownDurationTextDuration = 1;
    static void Describe(Fields<AnimConfig>& f);
  };
  Task<> PulseIcon(float scaleFrom, Callback onAnimationEnded);
  Task<> PulseHarvestCountdown(Callback onTimeTextScaled);
  Task<> PulseDurationText();
  float HalfPulse() const { return _animationConfig.PulseAnimationDuration / 2; }

  Engine::Link<Engine::Node> _turboHarvestStaticIcon, _turboHarvestAnimatedIcon, _harvestCountdown;
  Engine::Link<Engine::Text> _durationText;
  AnimConfig _animationConfig;
};

}  // namespace Features::Harvest
