/*
 * Shows the league's popup and passes its clicks on. MasterLeagueStateView holds links to the
 * parts and hands several of them out by reference, so a caller works with the timer, the wheel or
 * the price directly, while the tabs are reached through the popup's own methods. Clicks travel up
 * through events, and state comes down through setters. The parts keep display state, such as a
 * running motion, and are given rewards, progress and time as arguments.
 */
#pragma once
#include "engine/particles/ParticleSystem.h"
#include "events/leagues/views/LeagueStatusAreaView.h"
#include "presentation/timers/TimerView.h"
#include "presentation/windows/UIWindow.h"

// The league's popup: three tabs, the board between them, and the league's status.

namespace Features::MasterLeagues {

enum class MasterLeaguesTabType { MastersLeague, MonthlyLeague, Statistic };
/// The league whose data the tab shows.
inline ContestTag GetTabLeagueTag(MasterLeaguesTabType tab) {
  // The statistic tab has no league of its own and gets the monthly one.
  return tab == MasterLeaguesTabType::MastersLeague ? ContestTag::MastersLeague : ContestTag::MonthlyLeague;
}

/// Comes and goes with a hop.
class NotificationIconView : public Engine::Component {
 public:
  void SetShown(bool isShown);
  static void Describe(Fields<NotificationIconView>& f) { f("_animator", &NotificationIconView::_animator); }

 private:
  Task<> Hide(CancellationToken token);
  Engine::Link<Engine::Animator> _animator;
  // Source of the token for the latest animation, replaced at each change between shown and
  // hidden.
  CancellationSource _motion;
  // The state last asked for, not what is on screen: it is already false while the hide animation
  // plays on a node that is still active.
  bool _isShown = false;
};

// Switches between two nodes, one for the open look and one for the closed, so that one of them is
// active after SetActiveState. The button doesn't know its league; the popup adds that when it
// subscribes.
class MasterLeaguesTabButton : public Common::ViewWithButtons {
 public:
  Event<> TabClicked;
  void SetActiveState(bool isActive);
  void SetNotificationIconActive(bool isActive);
  static void Describe(Fields<MasterLeaguesTabButton>& f);

 protected:
  void OnCreated() override { Bind(_tabButton, TabClicked); }

 private:
  Engine::Link<Engine::Button> _tabButton;
  Engine::Link<Engine::Node> _activeState, _passiveState;
  Engine::Link<NotificationIconView> _notificationIcon;  // may be missing
};

class MasterLeaguesLevelCostView : public Engine::Component {
 public:
  /// A free round goes before the credits.
  Task<> SetLevelCost(int creditsCost, std::int64_t freeRoundsCount);
  static void Describe(Fields<MasterLeaguesLevelCostView>& f);

 private:
  std::vector<Engine::Link<Engine::Text>> _levelCostText;  // those left over are hidden
  Engine::Link<Engine::Node> _coinImage;
  // Number of the latest SetLevelCost call; a call that finds another number here after loading
  // gives up.
  int _changes = 0;
};

/// How many league levels are won on the way to the lucky wheel.
class MasterLeagueWheelView : public Engine::Component {
 public:
  // In seconds. Text and bars change after WheelIncreaseDelay, and the bars then take
  // WheelIncreaseDuration. The 3 seconds are used for waiting alone and have to be kept in step
  // with the animation by hand.
  static constexpr float WheelIncreaseDelay = 1, IncreaseWheelProgressAnimationDuration = 3,
                         WheelIncreaseDuration = 0.5f, WheelResetDuration = 1;

  // Sets text and bars at once and makes the container active. The animated methods don't activate
  // it, so call this first if it may be hidden.
  void UpdateWheelUI(int currentProgress, int maxProgress);
  Task<> ShowWheelIncreaseAnimation(int currentProgress, int maxProgress, CancellationToken token);
  Task<> WaitForWheelIncreaseAnimationFinished(CancellationToken token);
  Task<> ShowWheelIntroAnimation(CancellationToken token);
  Task<> ShowWheelOutroAnimation(int maxProgress, CancellationToken token);
  static void Describe(Fields<MasterLeagueWheelView>& f);

 private:
  void SetText(int currentProgress, int maxProgress);
  void Fill(float share, float seconds);

  Engine::Link<Engine::Node> _luckyWheelContainer;
  Engine::Link<Engine::Animator> _luckyWheelAnimator;
  Engine::Link<Engine::Text> _luckyWheelProgressText;
  std::vector<Engine::Link<Engine::Image>> _luckyWheelProgressBarImages;
};

/// Bursts of confetti while a prize waits.
class MasterLeaguesConfettiView : public Engine::Component {
 public:
  void Play();
  void Stop();
  static void Describe(Fields<MasterLeaguesConfettiView>& f);

 protected:
  void OnCreated() override { _particle->Emits = false; }
  // Ends the loop with the node. Enabling the node again doesn't resume it; that takes another
  // Play.
  void OnDisabled() override { Stop(); }

 private:
  Task<> Loop(CancellationToken token);
  Engine::Link<Engine::ParticleSystem> _particle;
  // With these defaults a burst starts every 3 + 4 = 7 seconds. Both are listed in Describe.
  float _emissionTime = 3, _emissionPause = 4;  // seconds
  // Holds a source from Play until Stop; Play takes a value here as the sign that the loop already
  // runs.
  std::optional<CancellationSource> _playing;
};

class MasterLeaguesTimerView : public Common::TimerView {
 public:
  Task<> LoadTimerTextsTranslation() override;
  void UpdateTimer(double time) override;
  /// Shown for a league whose end isn't known.
  void SetFetchingText();
  static void Describe(Fields<MasterLeaguesTimerView>& f);

 private:
  Engine::Link<Engine::Text> _fetchingText;
  // Up to this many hours before the end the timer uses monospaced text, whose width stays steady
  // as the digits change.
  double _hoursOfClock = 5;
};

class MasterLeagueStateView : public Common::UIWindow {
 public:
  Event<> OkClicked;
  // Also raised for the tab that is already open; a listener has to filter that out if it matters.
  Event<MasterLeaguesTabType> TabClicked;

  Engine::Link<Engine::Node> StatesHolder, MissionsHolder;
  // These accessors dereference their links, so they may be used only once the links are filled.
  MasterLeaguesTimerView& Timer() const { return *_timer; }
  LeagueStatusAreaView& LeagueStatusArea() const { return *_leagueStatusArea; }
  MasterLeaguesRewardsAreaView& RewardsArea() const { return _leagueStatusArea->RewardsArea(); }
  MasterLeagueWheelView& Wheel() const { return *_wheelView; }
  MasterLeaguesLevelCostView& PlayButtonLevelCost() const { return *_playButtonLevelCostView; }

  void UpdateTabsIsActive(MasterLeaguesTabType tab);
  /// A tab that isn't open tells of its prize.
  void UpdateNotificationIcons(MasterLeaguesTabType tab, bool hasMastersReward, bool hasMonthlyReward);
  // Particles and sound are independent: starting one doesn't start the other.
  void StartRewardsParticles() { _rewardParticles->Play(); }
  void StopRewardsParticles() { _rewardParticles->Stop(); }
  void PlayRewardSound() { _rewardParticlesStartAudio->Play(); }
  static void Describe(Fields<MasterLeagueStateView>& f);

 protected:
  void OnCreated() override;

 private:
  Engine::Link<Engine::Button> _okButton;
  Engine::Link<MasterLeaguesTabButton> _mastersLeagueTab, _monthlyLeagueTab, _profileTab;
  Engine::Link<MasterLeaguesLevelCostView> _playButtonLevelCostView;
  Engine::Link<MasterLeagueWheelView> _wheelView;
  Engine::Link<MasterLeaguesTimerView> _timer;
  Engine::Link<LeagueStatusAreaView> _leagueStatusArea;
  Engine::Link<MasterLeaguesConfettiView> _rewardParticles;
  Engine::Link<Common::Audio> _rewardParticlesStartAudio;
  // Subscriptions to the three tab buttons, made in OnCreated and held as long as the popup.
  std::vector<Subscription> _tabs;
};

}  // namespace Features::MasterLeagues
