#pragma once
#include "map/win-streak/rules/WinStreakFacade.h"

namespace Features::WinStreak {

class WinStreakProgressMonitor : public Object, public IWinStreakProgressMonitor {
 public:
  WinStreakProgressMonitor(Ref<StreakRepository> streak,
                           Ref<Common::IOptionsMonitor<WinStreakRewardsConfigData>> rewards,
                           Ref<Common::IOptionsMonitor<WinStreakConstraintsConfigData>> constraints)
      : _streak(std::move(streak)), _rewards(std::move(rewards)), _constraints(std::move(constraints)) {}

  int CarrotsCount() const override { return _streak->Get()->CurrentProgress; }
  WinStreakRewardsData CurrentRewards() const override;
  WinStreakConstraintsData CurrentConstraints() const override;
  void IncreaseCarrots(int carrotsCount) override;
  void ResetCarrots() override;

  // The map's badge cheers once for each won level.
  bool IsLastLevelWon() const { return _isLastLevelWon; }
  void NotifyWinAnimationFinished() { _isLastLevelWon = false; }

 private:
  void SetCarrots(int carrots);

  Ref<StreakRepository> _streak;
  Ref<Common::IOptionsMonitor<WinStreakRewardsConfigData>> _rewards;
  Ref<Common::IOptionsMonitor<WinStreakConstraintsConfigData>> _constraints;
  bool _isLastLevelWon = false;
};

}  // namespace Features::WinStreak
