#pragma once

#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "events/pass/api/IMilestones.h"
#include "presentation/audio/AudioComponents.h"

namespace Features::Missions {

/// The milestone that the player works towards, and the points within it.
class MissionPointsMeterView : public Engine::Component {
 public:
  Event<>& Clicked() const { return _button->Clicked; }
  Engine::Node& ParticleTarget() const { return *_particleTarget; }

  void Setup(const Common::MilestoneData& milestone);
  Task<> ShowProgress(int currentMissionPointsValue, CancellationToken token);
  /// Fills the bar, celebrates the badge, and drains for the next milestone. A trail without doors has none after its
  /// last.
  Task<> CompleteProgress(Milestone nextMilestone, CancellationToken token);
  /// An event of the clip "badge_start", at the moment in which the badge can't be seen.
  void IncrementMilestoneID() { PrepareBadge(*_nextMilestone); }

  static void Describe(Fields<MissionPointsMeterView>& f);

 protected:
  void OnCreated() override;

 private:
  void PrepareBadge(const Common::MilestoneData& milestone) const;
  void ChangeProgressText() const;
  Task<> SlideTo(float value, float seconds, CancellationToken token) const;

  Engine::Sprite _defaultBadgeSprite, _goldBadgeSprite, _doorBadgeSprite;
  Engine::Link<Engine::Image> _badge;
  Engine::Link<Engine::Text> _milestoneId, _milestoneProgressField;
  Engine::Link<Engine::Slider> _milestoneProgressSlider;
  Engine::Link<Engine::Button> _button;
  Engine::Link<Engine::Node> _particleTarget, _glitteringParticleParent;
  Engine::Link<Engine::Animator> _animator;
  Engine::Link<Common::Audio> _progressDrainAudio, _milestoneFocusAudio;
  float _fullProgressDuration = 0.6f, _drainProgressDuration = 0.4f;
  Milestone _nextMilestone;
  Subscription _changes;
};

}  // namespace Features::Missions
