#pragma once
#include "common/flags/ISegmentationProvider.h"
#include "common/time/ITimeService.h"
#include "playfield/requests/LevelReportSources.h"
#include "store/piggy/api/IPiggyFacade.h"
#include "store/piggy/service/PiggyProgress.h"

namespace Features::Piggy {

/// The looks of the piggy, on the map and in its popup.
enum class PiggyOnMapState { Sleeping, Slim, Fat };

/// A full piggy stays slim on the map until the player has seen it grow fat.
PiggyOnMapState LookOnMap(const IPiggyFacade& piggy, const PiggyProgressData& record);

class PiggyFacade : public Object, public IPiggyFacade, public Playfield::IPiggyActivity {
 public:
  PiggyFacade(Ref<IPiggyProgress> progress, Ref<Common::ISegmentationProvider> flags, Ref<Common::ITimeService> time)
      : _progress(std::move(progress)), _flags(std::move(flags)), _time(std::move(time)) {}

  bool IsPiggyFeatureEnabled() const override;
  bool IsPiggyFreemiumFeatureEnabled() const override;
  bool IsPiggyFreemiumReady() const override { return _progress->Get()->IsFreemiumReady; }
  double GetEventTimeLeft() const override { return double(_progress->Get()->EndTimestamp - Now()); }
  bool IsPiggyActive() const override;
  bool CanPiggyAppearOnLevelEnd() const override;
  bool ShouldPiggyAppearOnMap() const override;
  void ValidateCacheAfterCollectedFreemium() override;

 private:
  /// Gives milliseconds, but only whole seconds.
  std::int64_t Now() const { return std::int64_t(_time->GetCurrentTime()) * 1000; }

  Ref<IPiggyProgress> _progress;
  Ref<Common::ISegmentationProvider> _flags;
  Ref<Common::ITimeService> _time;
};

}  // namespace Features::Piggy
