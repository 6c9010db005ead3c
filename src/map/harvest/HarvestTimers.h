/*
 * Two timers answer from the player's repository, the time service and the configured durations.
 * They hold no countdown of their own, so a change to the player's record shows in the next call.
 * Both share that record: turbo time, which one timer brings up to date, shortens the wait that
 * the other reports.
 */
#pragma once
#include "common/player/records/PlayerData.h"
#include "common/time/ITimeService.h"
#include "map/harvest/api/Harvest.h"

namespace Features::Harvest {
using PlayerRepository = Common::IRepository<Common::IUnmappedPlayerDataPart>;
using CropRepository = Common::IRepository<Common::ICropDataPart>;

/// The configuration "HarvestDurationConfig", in seconds.
struct HarvestDurationData {
  float HarvestDuration = 0;  ///< between two harvests; 0: always ready
  float DailyHarvestDuration = 0, DoubleHarvestTimeDuration = 0;
  static void Describe(Fields<HarvestDurationData>& f);
};

// SetHarvestReady and ResetHarvestTimer both work by moving the player's LastHarvestTime, the one
// value from which the wait is counted.
class HarvestTimerController : public Object, public IHarvestTimerController {
 public:
  HarvestTimerController(Ref<PlayerRepository> player, Ref<Common::ITimeService> time,
                         Ref<HarvestDurationData> durations)
      : _player(std::move(player)), _time(std::move(time)), _durations(std::move(durations)) {}
  double GetHarvestTimeLeft() const override;
  void SetHarvestReady() override;
  void ResetHarvestTimer() override;

 private:
  Ref<PlayerRepository> _player;
  Ref<Common::ITimeService> _time;
  Ref<HarvestDurationData> _durations;
};

// GetTimeLeft only reads; the player's flag changes in UpdateStatus.
class TurboHarvestTimer : public Object, public ITurboHarvestTimer {
 public:
  TurboHarvestTimer(Ref<PlayerRepository> player, Ref<Common::ITimeService> time)
      : _player(std::move(player)), _time(std::move(time)) {}
  double GetTimeLeft() const override;
  void UpdateStatus() override;

 private:
  Ref<PlayerRepository> _player;
  Ref<Common::ITimeService> _time;
};

}  // namespace Features::Harvest
