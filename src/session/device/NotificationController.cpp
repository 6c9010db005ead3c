#include "session/device/NotificationController.h"

#include <fmt/format.h>

#include "base/Log.h"
#include "common/time/RealTime.h"
#include "engine/device/Device.h"

namespace Features::Device {

const char* NameOf(NotificationType type) {
  return type == NotificationType::HarvestBonus ? "HarvestBonus"
         : type == NotificationType::DailyBonus ? "DailyBonus"
                                                : "ChunkUser";
}

void NotificationMetaData::Describe(Fields<NotificationMetaData>& f) {
  f("NotificationId", &NotificationMetaData::NotificationId);
  f("NotificationBatchId", &NotificationMetaData::NotificationBatchId);
  f("NotificationType", &NotificationMetaData::NotificationType);
}

void GameNotification::Describe(Fields<GameNotification>& f) {
  f("Type", &GameNotification::Type);
  f("Id", &GameNotification::Id);
  f("DeliveryTime", &GameNotification::DeliveryTime);
}

std::int64_t GameNotification::Timestamp() const {
  return std::int64_t(Common::RealTime::UtcStringToTimestamp(DeliveryTime));
}

Task<> NotificationController::RequestChangeNotificationStatus(bool isEnabled, CancellationToken) {
  GetLogger<NotificationController>()->Debug(fmt::format("Request change notification status: {}", isEnabled));
  Update(*_device, [=](auto& device) { device.IsNotificationEnabled = isEnabled; });
  return {};
}

bool NotificationController::ScheduleNotification(const GameNotification& notification, const std::string& batchId) {
  if (!IsNotificationEnabled()) return false;
  Engine::Device().Notifications->Schedule({notification.Id, notification.Head, notification.Body,
                                            IWallClock::Moment(std::chrono::seconds(notification.Timestamp())),
                                            ToJson(NotificationMetaData{notification.Id, batchId, notification.Type})});
  GetLogger<NotificationController>()->Debug(
      fmt::format("Notification [{}] scheduled! \nTitle: {} \nBody: {} \nDelivery time: {}", notification.Id,
                  notification.Head, notification.Body, notification.DeliveryTime));
  return true;
}

void NotificationController::CancelLocalNotifications(const std::vector<GameNotification>& notifications) {
  for (auto& notification : notifications) Engine::Device().Notifications->Cancel(notification.Id);
  GetLogger<NotificationController>()->Debug("Cancelled all scheduled and delivered local notifications");
}

std::optional<NotificationMetaData> NotificationController::GetLastNotificationMetaData() const {
  auto data = Engine::Device().Notifications->OpenedWith();
  if (data.empty()) return std::nullopt;
  try {
    return ParseJson<NotificationMetaData>(data);
  } catch (const JsonError&) {
    GetLogger<NotificationController>()->Warning("The notification's data can't be read", std::current_exception());
    return std::nullopt;
  }
}

}  // namespace Features::Device
