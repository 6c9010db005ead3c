#pragma once
#include "map/win-streak/BunnyRoutine.h"
#include "map/win-streak/rules/WinStreakProgressMonitor.h"
#include "presentation/audio/AudioManager.h"
#include "presentation/badges/BadgeControllers.h"
#include "presentation/badges/BadgeViews.h"
#include "presentation/badges/BadgesAligner.h"
#include "presentation/timers/AnimatedTimer.h"
#include "presentation/windows/OpensViews.h"

namespace Features::WinStreak {

/// Has a look for a timed streak and one for a permanent one. A streak in transition has that of its new kind.
class WinStreakBadgeView : public Common::BadgeView {
 public:
  WinStreakBadgeView();
  void Init(Common::WinStreakType type, bool needToPlayWinAnimation);
  void UpdateCarrots(int carrots);
  Common::AnimatedTimerView& TimerView() const { return *_timerView; }
  static void Describe(Fields<WinStreakBadgeView>& f);

 protected:
  void OnUpdate() override { _routine.Update(*_animationAdapter); }

 private:
  Engine::Link<Engine::Node> _crmPart, _permanentPart;
  Engine::Link<Common::AnimatedTimerView> _timerView;
  Engine::Link<Common::AnimationAdapter> _animationAdapter;
  Engine::Link<Engine::Text> _carrotsCrmText, _carrotsPermanentText;
  BunnyRoutine _routine;
};

/// Passes a tap on the badge to the map's hub.
struct WinStreakBadgeObserver : Object {
  Event<> Clicked;
};

/// The badge comes with the streak, and goes when a timed one has ended.
class WinStreakBadgeController : public Common::BadgeBaseController, public Common::OpensViews {
 public:
  struct Needs {
    Ref<Common::IBadgesAligner> Aligner;
    Ref<WinStreakBadgeObserver> Observer;
    Ref<IWinStreakStatusProvider> Status;
    Ref<WinStreakProgressMonitor> Progress;
    Ref<IWinStreakAnalytics> Analytics;
    Ref<Common::AudioManager> Audio;
    Factory<Common::AnimatedTimerController> Timer;
  };
  explicit WinStreakBadgeController(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> Running(CancellationToken token) override;
  Task<> ShowBadge(CancellationToken token);
  Task<> CountDown(CancellationToken token);
  void RemoveBadge();

  Needs _use;
  Engine::Link<WinStreakBadgeView> _view;
  bool _isShown = false;  // or about to be
};

}  // namespace Features::WinStreak
