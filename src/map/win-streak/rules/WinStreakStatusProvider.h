#pragma once
#include "common/player/records/PlayerData.h"
#include "map/win-streak/rules/WinStreakFacade.h"
#include "presentation/timers/AnimatedTimer.h"

namespace Features::WinStreak {

/// Starts and stops the streak. The game only starts timed ones: permanent streaks and transitions between the two
/// kinds come with the player's record from the server.
class WinStreakStatusProvider : public Object, public IWinStreakStatusProvider {
 public:
  struct Needs {
    Ref<WinStreakFacade> Facade;
    Ref<StreakRepository> Streak;
    Ref<Common::ITimeService> Time;
    Ref<IWinStreakAnalytics> Analytics;
    Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
    Ref<Common::IRepository<Common::ICropDataPart>> Crops;
    Ref<Common::IOptionsMonitor<WinStreakScopeConfigData>> Scope;
  };
  explicit WinStreakStatusProvider(Needs needs) : _use(std::move(needs)) {}

  bool IsEventStarted() const override { return _use.Streak->Get()->Active; }
  Common::WinStreakType WinStreakType() const override;
  double GetTimeToEnd() const override;
  bool IsLevelEligible(Common::GameLevelType gameLevelType) const override;

  bool CanStartEvent() const;
  void StartEventIfNeed();
  /// A streak ends with its configuration, and its carrots with it.
  void StopEventIfNeed();
  void SetTransitionFinished();

 private:
  bool CanStopEvent() const;

  Needs _use;
};

inline bool IsTransition(Common::WinStreakType type) {
  return type == Common::WinStreakType::TransitionToCrm || type == Common::WinStreakType::TransitionToPermanent;
}
/// True also for one that is about to become timed.
inline bool IsTimed(Common::WinStreakType type) {
  return type == Common::WinStreakType::CRM || type == Common::WinStreakType::TransitionToCrm;
}

/// The countdown of a timed streak in this view.
Common::AnimatedTimerData CountdownOf(Ref<IWinStreakStatusProvider> status, Common::AnimatedTimerView& view);

}  // namespace Features::WinStreak
