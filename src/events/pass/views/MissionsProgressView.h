#pragma once

#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "events/pass/api/IMissions.h"
#include "events/pass/api/MissionIcons.h"
#include "presentation/audio/AudioComponents.h"

namespace Features::Missions {

class MissionsProgressBarView : public Engine::Component {
 public:
  Event<> ProgressFillStarted, CompleteTriggered, HideAnimationStarted, HideCompletedAnimationStarted;

  /// Comes to its position, fills from the progress that was shown last, and leaves again.
  Task<> ShowProgress(Mission mission, int targetPositionId, CancellationToken token);
  static void Describe(Fields<MissionsProgressBarView>& f);

 private:
  float _progressFillDuration = 0.6f, _animationDelay = 0.7f;
  Engine::Link<Engine::Image> _missionIcon;
  Ref<const MissionIcons> _iconByType;
  Engine::Link<Engine::Slider> _progressBar;
  Engine::Link<Engine::Text> _progressText;
  Engine::Link<Engine::Animator> _animator;
};

/// The bars beside the badge. It plays once, for one to three missions.
class MissionsProgressView : public Engine::Component {
 public:
  /// One bar above the other.
  Task<> ShowProgress(const MissionList& missions, CancellationToken token);
  Task<> ShowHorizontalProgress(const MissionList& missions, CancellationToken token);
  static void Describe(Fields<MissionsProgressView>& f);

 private:
  Task<> Play(const MissionList& missions, const std::vector<int>& positionIds, const CancellationToken& token);
  void SoundOnce(Event<> MissionsProgressBarView::* event, Engine::Link<Common::Audio> sound);

  std::vector<Engine::Link<MissionsProgressBarView>> _progressBarViews;
  Engine::Link<Common::Audio> _progressBarShowAudio, _progressBarHideAudio, _progressBarFillAudio,
      _progressBarCompletedAudio, _progressBarHideCompletedAudio;
  std::vector<Subscription> _sounds;
};

}  // namespace Features::Missions
