/*
 * Builds the analytics events of the rate-us conversation and sends them through the authorized
 * stream. Every event carries the same appearance id, which ties the impression, the rating, the
 * bonus and the click together. The methods keep no state between calls; they read the player, the
 * device and the clock at the moment of sending, so the caller's order decides what they report.
 */
#include "store/retention/rate-us/RateUsAnalytics.h"

#include <fmt/format.h>

#include <chrono>

#include "common/analytics/EventExtensions.h"
#include "common/analytics/EventFields.h"
#include "common/player/queries/CropQueries.h"
#include "common/time/RealTime.h"
#include "engine/device/Device.h"

namespace Features::RateUs {

static constexpr auto kFeatureName = "rate_us";

/// The hour is that of the twelve-hour clock, without a mark for the half of the day.
static std::string ToEventDate(Common::DateTime local) {
  using namespace std::chrono;
  // Rounding down to whole days gives local midnight, and the rest is the time of day.
  auto midnight = floor<days>(local);
  year_month_day date(midnight);
  hh_mm_ss time(local - midnight);
  // make12 maps hour 0 to 12 and hour 15 to 3, so 15:04:05 is written as 03:04:05.
  return fmt::format("{:04}/{:02}/{:02} {:02}:{:02}:{:02}", int(date.year()), unsigned(date.month()),
                     unsigned(date.day()), make12(time.hours()).count(), time.minutes().count(),
                     time.seconds().count());
}

void RateUsAnalytics::SendImpressionEvent() const {
  auto event = _use.Events->CreateImpression(kFeatureName, "impression_rate_us")
                   .With(Common::ImpressionEventFields::AppearanceId, _appearanceId);
  _use.Stream->SendAuthorized(Common::AddImpressionAdditionalData(event, "platform_id", PlatformId()));
}

void RateUsAnalytics::SendAcceptanceEvent(int numOfStars) const {
  // Read once, so that event_date and event_timestamp name the same moment, the first in local
  // time and the second cut to a whole number.
  double now = _use.Time->GetCurrentTime();
  auto player = _use.Player->Get();
  _use.Stream->SendAuthorized(_use.Events->Create("acceptance_rate_us")
                                  .With("client_version", Engine::Device().Facts.ApplicationVersion)
                                  .With(Common::ImpressionEventFields::AppearanceId, _appearanceId)
                                  .With("platform_id", PlatformId())
                                  .With(Common::PlayerDataEventFields::Level, GetLatestLevel(*player, *player).Number())
                                  .With("num_of_stars", numOfStars)
                                  .With("event_date", ToEventDate(Common::ToLocalDateTime(now)))
                                  .With("event_timestamp", std::int64_t(now))
                                  .With("zeb_user_id", _use.Device->Get()->UserID));
}

// The balance is worked out backwards: 1500 credits on record and a bonus of 500 report 1000. The
// credits must therefore be on the record already, as they are when RateUsPopupController calls
// this after PayAndSetAppRated.
void RateUsAnalytics::SendBonusEvent(int numOfStars, int creditsGained) const {
  _use.Stream->SendAuthorized(
      Common::AddBonusDataEvent(_use.Events->Create("bonus"), _use.Online->IsOnline(), "rate_us_bonus")
          .With("client_version", Engine::Device().Facts.ApplicationVersion)
          .With(Common::ImpressionEventFields::AppearanceId, _appearanceId)
          .With("credit_balance", _use.Player->Get()->Credits - creditsGained)  // before the bonus, which is paid
          .With(Common::BonusEventFields::CreditsGained, creditsGained)
          .With("num_of_stars", numOfStars));
}

void RateUsAnalytics::SendClickedCtaEvent(int numOfStars, bool isReviewUs) const {
  auto event = _use.Events->CreateImpressionClick(kFeatureName, "clicked_cta_rate_us")
                   .With(Common::ImpressionEventFields::AppearanceId, _appearanceId);
  event = Common::AddImpressionAdditionalData(event, "num_of_stars", numOfStars);
  // Exactly one of rate_us and contact_us is 1, the other 0.
  event = Common::AddImpressionAdditionalData(event, "rate_us", int(isReviewUs));
  _use.Stream->SendAuthorized(Common::AddImpressionAdditionalData(event, "contact_us", int(!isReviewUs)));
}

}  // namespace Features::RateUs
