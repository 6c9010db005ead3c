#include "map/win-streak/rules/WinStreakProgressMonitor.h"

namespace Features::WinStreak {

WinStreakRewardsData WinStreakProgressMonitor::CurrentRewards() const {
  auto config = _rewards->CurrentValue();
  WinStreakRewardsData earned;
  for (auto& reward : config->Rewards) {
    if (CarrotsCount() >= reward.Progress) earned = {reward.CarrotCards, reward.StreakCarrots};
  }
  return earned;
}

WinStreakConstraintsData WinStreakProgressMonitor::CurrentConstraints() const {
  auto config = _constraints->CurrentValue();
  auto stage = config->Stages.find(std::to_string(CarrotsCount()));
  if (stage == config->Stages.end()) return {};
  return {stage->second.ExtraPlayfieldCards, stage->second.MaxDeckCards};
}

void WinStreakProgressMonitor::IncreaseCarrots(int carrotsCount) {
  using namespace WinStreakConstants;
  _isLastLevelWon = true;
  if (CarrotsCount() >= MaxCarrotsAmount) return;
  SetCarrots(std::clamp(CarrotsCount() + carrotsCount, MinCarrotsAmount, MaxCarrotsAmount));
}

void WinStreakProgressMonitor::ResetCarrots() {
  _isLastLevelWon = false;
  if (CarrotsCount() > 0) SetCarrots(0);
}

void WinStreakProgressMonitor::SetCarrots(int carrots) {
  Update(*_streak, [carrots](auto& streak) { streak.CurrentProgress = carrots; });
  CarrotsCountUpdated();
}

}  // namespace Features::WinStreak
