/*
 * Works out waiting times from the stored time of the last harvest and the current time, so
 * nothing has to tick. Changes go through Update on the player's repository.
 */
#include "map/harvest/HarvestTimers.h"

#include "common/player/queries/PlayerQueries.h"

namespace Features::Harvest {

void HarvestDurationData::Describe(Fields<HarvestDurationData>& f) {
  f("_harvestDuration", &HarvestDurationData::HarvestDuration);
  f("_dailyHarvestDuration", &HarvestDurationData::DailyHarvestDuration);
  f("_doubleHarvestTimeDuration", &HarvestDurationData::DoubleHarvestTimeDuration);
}

double HarvestTimerController::GetHarvestTimeLeft() const {
  auto player = _player->Get();
  double now = _time->GetCurrentTime(), elapsed = now - player->LastHarvestTime;
  if (elapsed < 0) return 0;  // the clock was set back
  // The flag alone isn't enough: it can still be set after the end time has passed.
  bool isTurbo = player->DoubleHarvestTimeActive && player->DoubleHarvestEndTime > now;
  // With a duration of 3600 and 1000 seconds elapsed, 2600 are left, or 800 with turbo.
  return _durations->HarvestDuration * (isTurbo ? 0.5f : 1.f) - elapsed;
}

void HarvestTimerController::SetHarvestReady() {
  Update(*_player, [this](auto& player) {
    // Moves the last harvest back by a full duration, which leaves exactly 0, or less with turbo.
    player.LastHarvestTime = _time->GetCurrentTime() - _durations->HarvestDuration;
    Common::UpdateIsTurboHarvestActive(player, *_time);
  });
}

void HarvestTimerController::ResetHarvestTimer() {
  Update(*_player, [this](auto& player) { player.LastHarvestTime = _time->GetCurrentTime(); });
}

double TurboHarvestTimer::GetTimeLeft() const { return Common::GetDoubleHarvestLeftSeconds(*_player->Get(), *_time); }

void TurboHarvestTimer::UpdateStatus() {
  Update(*_player, [this](auto& player) { Common::UpdateIsTurboHarvestActive(player, *_time); });
}

}  // namespace Features::Harvest
