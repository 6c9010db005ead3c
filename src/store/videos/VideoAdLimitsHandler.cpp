#include "store/videos/VideoAdLimitsHandler.h"

#include <cmath>
#include <string>

#include "base/FrameLoop.h"
#include "common/player/queries/VideoAdQueries.h"
#include "common/time/RealTime.h"
#include "store/videos/api/VideoAdFlags.h"

namespace Common::VideoAdService {

Task<> VideoAdLimitsHandler::Initialize() {
  _flagUpdates = _use.Flags->OnUpdateFeatures.Subscribe(this, [this] { ResetCountsAfterMidnight(); });
  _ticks = _use.Ticker->TickElapsed.Subscribe(this, [this] {
    if (++_seconds % CheckLimitsDelay == 0) ResetCountsAfterMidnight();
  });
  ResetCountsAfterMidnight();
  return {};
}

void VideoAdLimitsHandler::ResetCountsAfterMidnight() const {
  if (!_use.Flags->IsActiveFeature(FeaturesID::VideoAd)) return;
  double localNow = _use.Time->GetCurrentTime() + GetCurrentUtcOffsetInSeconds();
  if (localNow < GetNextMidnight(_use.Record->Get()->LastUpdateTime)) return;
  Update(*_use.Record, [localNow](auto& record) {
    record.LastUpdateTime = localNow;
    record.VideoPerDayAmount = 0;
    record.VideoPerDayAmounts.clear();
  });
}

bool VideoAdLimitsHandler::IsLimitsNotReachedFor(VideoAdPlacement placement) const {
  constexpr double kSecondsInMinute = 60;
  auto config = _use.Config->CurrentValue();
  auto record = _use.Record->Get();
  double now = _use.Time->GetCurrentTime();
  if (record->VideoPerDayAmount >= config->TotalCap) return false;
  if (now - record->LastVideoTimestamp < config->TotalCooldown * kSecondsInMinute) return false;

  auto& place = config->GetPlacementConfig(placement);
  if (GetPlacementCapAmount(*record, placement) >= place.Cap) return false;
  auto last = record->LastVideoTimestamps.find(std::string(GetName(placement)));
  double cooldown = std::round(place.Cooldown * kSecondsInMinute * 1000) / 1000;
  return last == record->LastVideoTimestamps.end() || now - last->second >= cooldown;
}

void VideoAdLimitsHandler::UpdateWatchedVideosFor(VideoAdPlacement placement) const {
  std::string name(GetName(placement));
  Update(*_use.Record, [&](auto& record) {
    record.LastVideoTimestamp = record.LastVideoTimestamps[name] = _use.Time->GetCurrentTime();
    ++record.VideoPerDayAmount;
    ++record.VideoPerDayAmounts[name];
  });
}

}  // namespace Common::VideoAdService
