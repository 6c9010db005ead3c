/*
 * Keeps the day's counts of completed videos and answers whether a placement may play another. A
 * completion writes its time and counts into the player's record, and the check reads them against
 * the configuration. Initialize sets up the repeated reset, which clears the counts and leaves the
 * times.
 */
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
  // The count rises before the test, so with a delay of 20 the check runs at ticks 20, 40, 60 and
  // so on.
  _ticks = _use.Ticker->TickElapsed.Subscribe(this, [this] {
    if (++_seconds % CheckLimitsDelay == 0) ResetCountsAfterMidnight();
  });
  ResetCountsAfterMidnight();
  return {};
}

void VideoAdLimitsHandler::ResetCountsAfterMidnight() const {
  constexpr double kDay = 86'400;
  if (!_use.Flags->IsActiveFeature(FeaturesID::VideoAd)) return;
  // Local seconds, as in LastUpdateTime; the video timestamps are kept without the offset.
  double localNow = _use.Time->GetCurrentTime() + GetCurrentUtcOffsetInSeconds();
  double last = _use.Record->Get()->LastUpdateTime;
  // A last reset more than a day ahead was made by a clock since set back. Three days back puts it
  // 259,200 s ahead, over 86,400, so the counts clear now and not at that far midnight.
  bool isOfWrongClock = last > localNow + kDay;
  if (localNow < GetNextMidnight(last) && !isOfWrongClock) return;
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
  // The bound is strict: a cooldown of 600 s still holds at 599 s and is over at 600 s.
  auto isResting = [now = _use.Time->GetCurrentTime()](double last, double cooldown) {
    return last <= now && now - last < cooldown;  // a time to come is that of a wrong clock
  };
  if (record->VideoPerDayAmount >= config->TotalCap) return false;
  if (isResting(record->LastVideoTimestamp, config->TotalCooldown * kSecondsInMinute)) return false;

  auto& place = config->GetPlacementConfig(placement);
  if (GetPlacementCapAmount(*record, placement) >= place.Cap) return false;
  auto last = record->LastVideoTimestamps.find(std::string(GetName(placement)));
  double cooldown = std::round(place.Cooldown * kSecondsInMinute * 1000) / 1000;
  return last == record->LastVideoTimestamps.end() || !isResting(last->second, cooldown);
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
