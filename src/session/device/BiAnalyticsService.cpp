/*
 * Reports milestones of play to the attribution kit and to analytics. The Send methods test
 * levels, indexes or the days since the first start where needed, and pass the event to Attribute,
 * Track or both. The two campaign checks also leave a mark in the device record, so that each is
 * decided once.
 */
#include "session/device/BiAnalyticsService.h"

#include <algorithm>

#include "base/Log.h"
#include "session/device/KitEvents.h"

namespace Features::Device {

static constexpr int kLevelsForAchievedEvent[] = {10, 25, 50, 75, 100}, kLevelsForLevelUpEvent[] = {10, 20, 25, 45};

void BiAnalyticsService::SendEventLevelCompleted(int levelNumber) {
  auto number = std::to_string(levelNumber);
  if (std::ranges::count(kLevelsForAchievedEvent, levelNumber))
    Attribute({"af_level_achieved", {{"af_level", number}}});
  if (std::ranges::count(kLevelsForLevelUpEvent, levelNumber)) Attribute({"level_up_" + number, {}});
  if (levelNumber == 74 && DaysSinceFirstStart() < 3) Attribute({"reach_level_75_in_3_days", {}});
  if (levelNumber == 34 && DaysSinceFirstStart() < 2) Track("lvl_35_d2_sua");
}

void BiAnalyticsService::SendEventCropCompleted(int cropIndex) {
  if (cropIndex >= 2 && cropIndex <= 7) {
    // Index 4 gives finish_crop_5, and then finish_crops_5_6 below as well.
    auto name = "finish_crop_" + std::to_string(cropIndex + 1);
    Attribute({name, {}});
    Track(name);
  }
  if (cropIndex == 4 || cropIndex == 5) Track("finish_crops_5_6");
}

void BiAnalyticsService::SendEventIapFirst(const std::string& packId) {
  Attribute({"iap_first", {{"af_content_id", packId}}});
  Track("iap_first");
}

void BiAnalyticsService::SendEventFtdInFirstTwoDays() {
  if (DaysSinceFirstStart() <= 2) Attribute({"FTD_first_2_days", {}});
}

void BiAnalyticsService::SendEvent4007CampaignIfFullfilled(int rewardDayIndex) {
  bool isInTime = DaysSinceFirstStart() <= 7;
  // While in time, an index below 3 leaves the check open for a later call. Day 5 with index 3
  // sends the event; after day 7 the mark is set without one.
  if (_use.Unsynced->Get()->Campaign4OO7Checked || (isInTime && rewardDayIndex < 3)) return;
  Update(*_use.Unsynced, [](auto& device) { device.Campaign4OO7Checked = true; });
  if (!isInTime) return;
  constexpr auto kName = "was_active_4_days_from_first_7_days";
  Attribute({kName, {}});
  Track(kName);
}

void BiAnalyticsService::SendEvent2NdDayRetentionCampaignIfFulfilled(int rewardDayIndex) {
  double days = DaysSinceFirstStart();
  // The first call after two full days decides for good: 2.5 days with index 2 sends the event,
  // with index 1 only sets the mark.
  if (_use.Unsynced->Get()->Campaign2ndDayRetentionChecked || days <= 2) return;
  Update(*_use.Unsynced, [](auto& device) { device.Campaign2ndDayRetentionChecked = true; });
  if (days <= 3 && rewardDayIndex == 2) Attribute({"Day_2_retention", {}});
}

void BiAnalyticsService::Attribute(Engine::KitEvent event) const {
  GetLogger("Global")->Information("Quillfen: event sending " + event.Name);
  _use.Attribution->SendEvent(std::move(event));
}

void BiAnalyticsService::Track(const std::string& name) const {
  auto event = _use.Events->Create(name);
  // The conversion comes first because the next line moves the event away.
  _use.Analytics->LogEvent(ToKitEvent(event));
  _use.Stream->SendAuthorized(std::move(event));
}

double BiAnalyticsService::DaysSinceFirstStart() const {
  constexpr double kSecondsPerDay = 86'400;
  // Fractions count: 129,600 s give 1.5 days, so a limit of 2 means 48 hours, not calendar days.
  return (_use.Time->GetCurrentTime() - _use.Player->Get()->FirstStartTimestamp) / kSecondsPerDay;
}

}  // namespace Features::Device
