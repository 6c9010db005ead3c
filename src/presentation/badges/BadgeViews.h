#pragma once
#include "base/Event.h"
#include "common/scene/ViewWithButtons.h"
#include "engine/motion/Animator.h"

namespace Engine {
class Text;
}  // namespace Engine

namespace Common {

/// A feature's button at the edge of a screen.
class BadgeView : public ViewWithButtons {
 public:
  Event<> OnBadgeClick;
  static void Describe(Fields<BadgeView>& f);

 protected:
  void OnCreated() override;
  virtual void BadgeClicked() { OnBadgeClick(); }

 private:
  Engine::Link<Engine::Button> _badgeButton;
};

/// A badge with a countdown.
class TimerBadgeView : public BadgeView {
 public:
  void UpdateTimer(double seconds);
  static void Describe(Fields<TimerBadgeView>& f);

 protected:
  /// "01:00:01"; days are left out.
  virtual std::string FormatTime(double seconds) const;

 private:
  Engine::Link<Engine::Text> _timerText;
};

/// The bell on a badge that has news.
class BadgeNotificationBellView : public Engine::Component {
 public:
  // Nothing happens when it is there or gone already.
  Task<> ShowAsync(CancellationToken token);
  Task<> HideAsync(CancellationToken token);
  static void Describe(Fields<BadgeNotificationBellView>& f);

 private:
  std::string _animatorShowStateName = "show", _animatorHideStateName = "hide";
  Engine::Link<Engine::Animator> _animator;
};

}  // namespace Common
