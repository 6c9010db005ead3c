/*
 * Plans reminders when the game loses the focus, fills in their texts and hands them to the
 * notification controller, then cancels them when the focus returns. The list in _scheduled ties
 * this together: Schedule fills and stores it, Cancel and SendBatch read it, and OnInitialize
 * loads the record of an earlier run. The texts must be loaded before the focus is listened to,
 * because Schedule picks from them.
 */
#include "session/device/NotificationsScheduler.h"

#include <fmt/chrono.h>

#include "common/localization/Localization.h"
#include "common/texts/UpperCaseGuid.h"
#include "common/time/RealTime.h"
#include "session/device/NotificationTerms.h"

namespace Features::Device {

namespace {
struct NotificationEventData {
  std::string Type, Id;
  std::int64_t Timestamp = 0;
  static void Describe(Fields<NotificationEventData>& f) {
    f("type", &NotificationEventData::Type);
    f("id", &NotificationEventData::Id);
    f("timestamp", &NotificationEventData::Timestamp);
  }
};
}  // namespace

void ScheduledNotificationsData::Describe(Fields<ScheduledNotificationsData>& f) {
  f("BatchId", &ScheduledNotificationsData::BatchId);
  f("Notifications", &ScheduledNotificationsData::Notifications);
}

// Works in local time and leaves head and body empty for Schedule to fill in. With harvest time
// left it gives 27 reminders, otherwise 26.
std::vector<GameNotification> PlanReminders(double now, double harvestTimeLeft) {
  using namespace std::chrono;
  using enum NotificationType;
  // The short steps cover days 3 to 45, the long ones days 59 to 185.
  constexpr int kShortStepDays = 3, kShortSteps = 15, kLongStepDays = 14, kLongSteps = 10;

  std::vector<GameNotification> plan;
  // The time is already local, so gmtime only splits it into fields; localtime would shift it a
  // second time. The text carries no zone.
  auto add = [&](NotificationType type, int id, Common::DateTime local) {
    auto fields = fmt::gmtime(std::time_t(floor<seconds>(local).time_since_epoch().count()));
    plan.push_back({type, id, fmt::format("{:%Y-%m-%dT%H:%M:%S}", fields), "", ""});
  };
  // Midnight of the current local day, from which the hours below are counted.
  auto today = floor<days>(Common::ToLocalDateTime(now));
  // Mornings and evenings take turns.
  auto at = [&](int day, int index) { return today + days(day) + hours(index % 2 ? 9 : 21); };

  // Without a running harvest there is nothing to announce. This is the one reminder that isn't
  // set to 9 or 21 o'clock.
  if (harvestTimeLeft > 0) add(HarvestBonus, int(HarvestBonus), Common::ToLocalDateTime(now + harvestTimeLeft));
  add(DailyBonus, int(DailyBonus), at(1, 1));
  for (int i = 1; i <= kShortSteps; ++i) add(ChunkUser, i, at(kShortStepDays * i, i));
  // Ids go on after the short steps: i = 1 gives id 16 on day 45 + 14 = 59 at 9:00, i = 10 gives
  // id 25 on day 185 at 21:00.
  for (int i = 1; i <= kLongSteps; ++i)
    add(ChunkUser, kShortSteps + i, at(kShortStepDays * kShortSteps + kLongStepDays * i, i));
  return plan;
}

Task<> NotificationsScheduler::OnInitialize(CancellationToken) {
  using namespace Common::Localization::Notification;
  using enum NotificationType;
  const std::pair<NotificationType, Common::LocalizationConstantData> bodies[] = {
      {HarvestBonus, HarvestBonusNotificationBodyText},   {DailyBonus, DailyBonusNotificationBodyFirstText},
      {DailyBonus, DailyBonusNotificationBodySecondText}, {DailyBonus, DailyBonusNotificationBodyThirdText},
      {DailyBonus, DailyBonusNotificationBodyFourthText}, {ChunkUser, OverdueNotificationBodyText}};
  _head = co_await Common::GetTranslation(NotificationHeadText);
  for (auto& [type, term] : bodies) {
    auto text = co_await Common::GetTranslation(term);
    _bodies[type].push_back(std::move(text));
  }

  _scheduled = _use.Store->Get<ScheduledNotificationsData>(SaveKey).value_or(ScheduledNotificationsData());
  Logger().Debug(fmt::format("Loaded scheduled notifications. Count: {}", _scheduled.Notifications.size()));
  // Takes back what the loaded record lists, before a change of focus can add new reminders to it.
  Cancel();
  Listen(_use.Lifecycle->ApplicationFocuses, &NotificationsScheduler::OnFocus);
  SendStatus();
}

void NotificationsScheduler::OnFocus(bool isFocused) {
  if (!isFocused) return Schedule();
  SendStatus();
  Cancel();
}

void NotificationsScheduler::Schedule() {
  auto batchId = Common::NewUpperCaseGuid();
  for (auto& notification : PlanReminders(_use.Time->GetCurrentTime(), _use.HarvestTimer->GetHarvestTimeLeft())) {
    auto& bodies = _bodies[notification.Type];
    notification.Head = _head;
    // A type with a single text needs no draw. Each type that PlanReminders uses must get a text
    // in OnInitialize, or index 0 would read from an empty list.
    notification.Body = bodies[bodies.size() > 1 ? _use.Random->Next(0, int(bodies.size())) : 0];
    // Only accepted reminders are recorded, so the events and a later Cancel leave out the refused
    // ones.
    if (_use.Notifications->ScheduleNotification(notification, batchId))
      _scheduled.Notifications.push_back(notification);
  }
  if (!_scheduled.Notifications.empty()) {
    // Must be set before SendBatch, which reads the id from _scheduled.
    _scheduled.BatchId = batchId;
    SendBatch("local_notifications_schedule");
  }
  _use.Store->Set(SaveKey, _scheduled);
  Logger().Debug(fmt::format("Saved scheduled notifications. Count: {}", _scheduled.Notifications.size()));
}

void NotificationsScheduler::Cancel() {
  _use.Notifications->CancelLocalNotifications(_scheduled.Notifications);
  // The event lists the reminders one by one, so it has to be built before the list is cleared.
  if (!_scheduled.Notifications.empty()) SendBatch("local_notifications_cancel");
  _scheduled.Notifications.clear();
}

void NotificationsScheduler::SendStatus() {
  int status = _use.Notifications->IsNotificationEnabled();
  _use.Stream->SendAsync(_use.Events->Create("local_notification_status").With("status", status));
}

void NotificationsScheduler::SendBatch(const std::string& eventName) {
  auto event = _use.Events->Create(eventName).With("batch_id", _scheduled.BatchId);
  for (auto& notification : _scheduled.Notifications) {
    auto id = std::to_string(notification.Id);
    // Each reminder gets a field of its own: id 16 becomes "notification_id_16".
    event.With("notification_id_" + id, NotificationEventData{NameOf(notification.Type), id, notification.Timestamp()});
  }
  _use.Stream->SendAsync(std::move(event));
}

}  // namespace Features::Device
