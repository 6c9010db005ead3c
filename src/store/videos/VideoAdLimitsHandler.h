#pragma once
#include "base/Object.h"
#include "common/flags/ISegmentationProvider.h"
#include "common/lifecycle/ITickerProvider.h"
#include "common/options/Options.h"
#include "common/player/records/VideoAdRecords.h"
#include "common/player/repositories/IRepository.h"
#include "common/startup/Initialize.h"
#include "common/time/ITimeService.h"
#include "store/videos/VideoAdConfig.h"

namespace Common::VideoAdService {

/// Counts watched videos against the caps of a day and the cooldowns. The counts begin anew at local midnight; the
/// cooldowns run on across it.
class VideoAdLimitsHandler : public Object, public IBootstrapInitialize {
 public:
  static constexpr int CheckLimitsDelay = 20;  ///< seconds of game time

  struct Needs {
    Ref<IRepository<VideoAdPlayerData>> Record;
    Ref<IOptionsMonitor<VideoAdConfig>> Config;
    Ref<ISegmentationProvider> Flags;
    Ref<ITimeService> Time;
    Ref<ITickerProvider> Ticker;
  };
  explicit VideoAdLimitsHandler(Needs needs) : _use(std::move(needs)) {}

  Task<> Initialize() override;

  bool IsLimitsNotReachedFor(VideoAdPlacement placement) const;
  void UpdateWatchedVideosFor(VideoAdPlacement placement) const;

 private:
  void ResetCountsAfterMidnight() const;

  Needs _use;
  Subscription _flagUpdates, _ticks;
  int _seconds = 0;
};

}  // namespace Common::VideoAdService
