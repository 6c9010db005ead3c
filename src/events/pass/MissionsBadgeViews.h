#pragma once

#include "engine/graphics/Sprite.h"
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "engine/ui/Image.h"
#include "presentation/audio/AudioComponents.h"
#include "presentation/badges/BadgeViews.h"
#include "presentation/timers/AnimatedTimer.h"

namespace Features::Missions {

/// The part of the badge that shows that missions are completed.
class MissionsBadgeNotificationView : public Engine::Component {
 public:
  Task<> ShowCompletedStateAsync(CancellationToken token) { return Switch(true, std::move(token)); }
  Task<> HideCompletedStateAsync(CancellationToken token) { return Switch(false, std::move(token)); }
  static void Describe(Fields<MissionsBadgeNotificationView>& f);

 private:
  Task<> Switch(bool isCompleted, CancellationToken token);

  std::string _defaultStateName = "default", _completedStateName = "completed";
  Engine::Link<Engine::Animator> _badgeAnimator;
  bool _inCompletedState = false;
};

class MissionsBadgeView : public Common::BadgeView {
 public:
  struct BadgeSkinConfig {
    Engine::Sprite BackgroundSprite, TimerSprite;
    static void Describe(Fields<BadgeSkinConfig>& f);
  };

  Common::AnimatedTimerView& TimerView() const { return *_timerView; }
  void SetupSkin(bool hasGoldenTicket) const;
  // Each ends the run of the other.
  Task<> ShowNotificationAsync();
  Task<> HideNotificationAsync();
  static void Describe(Fields<MissionsBadgeView>& f);

 private:
  CancellationToken BeginRun();

  Engine::Link<Common::BadgeNotificationBellView> _bellView;
  Engine::Link<Common::AnimatedTimerView> _timerView;
  Engine::Link<MissionsBadgeNotificationView> _badgeView;
  Engine::Link<Common::Audio> _bellShowAudio;
  Engine::Link<Engine::Image> _backgroundGraphic;
  BadgeSkinConfig _commonBadgeSkinConfig, _goldenBadgeSkinConfig;
  CancellationSource _tokenSource;
};

/// The countdown of the whole trail: red and to the second in its last hours, grey when it is over.
class TrailTimerView : public Engine::Component {
 public:
  int HoursToMakeTimerRed = 5;

  /// Loads the words for days, hours and minutes. The time is in seconds.
  Task<> SetupTimer(double time);
  void UpdateTimer(double time) const;
  void SetTimerDefault() const { SetLook(_timerField, _defaultSprite); }
  void SetTimerRed() const { SetLook(_timerMonoField, _redSprite); }
  void SetTimerEnded() const { SetLook(_endedField, _greySprite); }
  static void Describe(Fields<TrailTimerView>& f);

 private:
  void SetLook(const Engine::Link<Engine::Text>& shown, const Engine::Sprite& background) const;

  Engine::Sprite _defaultSprite, _redSprite, _greySprite;
  Engine::Link<Engine::Image> _backGroundImage;
  Engine::Link<Engine::Text> _timerField, _timerMonoField, _endedField;
  std::string _daysTranslation, _hoursTranslation, _minutesTranslation;
};

}  // namespace Features::Missions
