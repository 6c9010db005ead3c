#include "map/win-streak/rules/WinStreakStatusProvider.h"

#include "base/EnumNames.h"
#include "base/Log.h"
#include "common/player/queries/CropQueries.h"

namespace Features::WinStreak {

Common::WinStreakType WinStreakStatusProvider::WinStreakType() const {
  return IsEventStarted() ? _use.Streak->Get()->ActiveState : Common::WinStreakType::None;
}

double WinStreakStatusProvider::GetTimeToEnd() const {
  auto config = _use.Facade->GetCurrentConfig();
  if (config->GetHash() != _use.Streak->Get()->ActiveConfigHash) return 0;
  return config->GetEndTimestamp() - _use.Time->GetCurrentTime();
}

bool WinStreakStatusProvider::IsLevelEligible(Common::GameLevelType gameLevelType) const {
  auto scope = _use.Scope->CurrentValue();
  switch (gameLevelType) {
    case Common::GameLevelType::MainMap: {
      auto player = _use.Player->Get();
      return scope->ShouldWorkOnMap &&
             player->LevelIndex.CropIndex >= GetLatestLevelIndex(*_use.Crops->Get(), *player).CropIndex;
    }
    case Common::GameLevelType::Glade: return scope->ShouldWorkOnGlade;
    case Common::GameLevelType::Vip: return scope->ShouldWorkOnVip;
    case Common::GameLevelType::MastersLeague: return scope->ShouldWorkOnMastersLeague;
    default: return false;
  }
}

bool WinStreakStatusProvider::CanStartEvent() const {
  return !IsEventStarted() && _use.Facade->CurrentConfigType() == Common::WinStreakType::CRM &&
         _use.Facade->IsActive() && !_use.Facade->GetCurrentConfig()->IsInFuture(_use.Time->GetCurrentTime());
}

void WinStreakStatusProvider::StartEventIfNeed() {
  if (!CanStartEvent()) return;
  Update(*_use.Streak, [this](auto& streak) {
    streak.Active = true;
    streak.ActiveState = Common::WinStreakType::CRM;
    streak.IsPermanent = false;
    streak.ActiveConfigHash = _use.Facade->GetCurrentConfig()->GetHash();
  });
  _use.Analytics->SendCrmImpressionEvent();
  EventStatusChanged(true);
}

bool WinStreakStatusProvider::CanStopEvent() const {
  if (!IsEventStarted()) return false;
  if (!_use.Time->IsTimeSynchronizedWithServer()) return false;  // a wrong clock must not cost the carrots
  auto config = _use.Facade->GetCurrentConfig();
  if (config->GetHash() != _use.Streak->Get()->ActiveConfigHash) return !_use.Facade->IsConfigAwaited();
  return (config->GetEndTimestamp() > 0 && GetTimeToEnd() < 0) || config->IsInFuture(_use.Time->GetCurrentTime());
}

void WinStreakStatusProvider::StopEventIfNeed() {
  if (!CanStopEvent()) return;
  Update(*_use.Streak, [](auto& streak) {
    streak.Active = false;
    streak.ActiveConfigHash.clear();
    streak.CurrentProgress = 0;
  });
  EventStatusChanged(false);
}

void WinStreakStatusProvider::SetTransitionFinished() {
  auto type = WinStreakType();
  if (!IsTransition(type)) {
    return GetLogger<WinStreakStatusProvider>()->Warning("Finalize transition called from wrong feature type " +
                                                         ToText(type));
  }
  Update(*_use.Streak, [type](auto& streak) {
    streak.ActiveState = IsTimed(type) ? Common::WinStreakType::CRM : Common::WinStreakType::Permanent;
  });
}

Common::AnimatedTimerData CountdownOf(Ref<IWinStreakStatusProvider> status, Common::AnimatedTimerView& view) {
  struct WinStreakTimeKeeper : Common::ITimeKeeper {
    explicit WinStreakTimeKeeper(Ref<IWinStreakStatusProvider> status) : Status(std::move(status)) {}
    double GetTimeToEnd() override { return Status->GetTimeToEnd(); }
    Ref<IWinStreakStatusProvider> Status;
  };
  using WinStreakConstants::SecondsToMakeTimerRed;
  return {Self(&view), std::make_shared<WinStreakTimeKeeper>(std::move(status)),
          std::make_shared<Common::DefaultTimeFormatConverter>(SecondsToMakeTimerRed), SecondsToMakeTimerRed};
}

}  // namespace Features::WinStreak
