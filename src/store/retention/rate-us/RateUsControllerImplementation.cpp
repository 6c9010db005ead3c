/*
 * Decides whether the rate-us popup may run and keeps the pacing record behind that decision. A
 * lucky wheel is counted before the check, so the wheel that completes the number can itself bring
 * up the popup.
 */
#include "store/retention/rate-us/RateUsControllerImplementation.h"

#include "common/player/records/SocialRecords.h"
#include "store/retention/api/RetentionFlags.h"

namespace Features::RateUs {

bool IsRateUsDue(const Common::IUnmappedPlayerDataPart& player, RateUsSource source, double now) {
  if (player.IsAppRated) return false;
  auto paced = player.AppRatedData ? *player.AppRatedData : Common::AppRateData();
  // Recognition asks once at most, and any reset uses up that chance.
  if (source == RateUsSource::Recognition) return !paced.WasRecognitionShown;
  bool hasEnoughWheels = !paced.WasRecognitionShown || paced.AppRatedWheels >= RateUsConstants::LuckyWheelsBeforeRateUs;
  // After a reset a wheel needs both a count of 4 and more than 1,209,600 seconds; exactly that
  // many is not enough.
  return hasEnoughWheels && double(paced.AppRatedTime) + RateUsConstants::DelayBetweenRateUs < now;
}

Task<> RateUsControllerImplementation::Running(CancellationToken token) {
  if (Payload().Source == RateUsSource::LuckyWheel) {
    if (Payload().IsRestoreState) co_return ResetAppRatedData();
    if (!_use.Record.Player->Get()->IsAppRated) _use.Record.Change([](auto& paced) { ++paced.AppRatedWheels; });
  }
  if (!CanRateUs()) co_return;
  // Reset before the popup runs, so one that is cut short still counts as shown.
  ResetAppRatedData();
  co_await Children().Run(_use.Popup, Payload(), {.Token = token});
}

bool RateUsControllerImplementation::CanRateUs() const {
  return _use.Online->IsOnline() && _use.Flags->IsActiveFeature(Common::FeaturesID::RateUs) &&
         IsRateUsDue(*_use.Record.Player->Get(), Payload().Source, _use.Time->GetCurrentTime());
}

void RateUsControllerImplementation::ResetAppRatedData() const {
  _use.Record.Change([this](auto& paced) {
    paced.WasRecognitionShown = true;
    paced.AppRatedWheels = 0;
    paced.AppRatedTime = std::int64_t(_use.Time->GetCurrentTime());
  });
}

}  // namespace Features::RateUs
