#pragma once
#include "base/Fields.h"
#include "common/player/records/UnsyncedData.h"
#include "common/player/repositories/IRepository.h"
#include "session/device/api/INotificationSwitch.h"

namespace Features::Device {

enum class NotificationType { ChunkUser = 1, HarvestBonus = 1000, DailyBonus = 1001 };

/// The name that analytics know.
const char* NameOf(NotificationType type);

/// Comes back when the player opens the game with the notification.
struct NotificationMetaData {
  std::int32_t NotificationId = 0;
  std::string NotificationBatchId;
  Device::NotificationType NotificationType{};
  static void Describe(Fields<NotificationMetaData>& f);
};

/// Only type, id and time are stored.
struct GameNotification {
  NotificationType Type{};
  std::int32_t Id = 0;       ///< a later one of the same id takes its place
  std::string DeliveryTime;  ///< in the device's zone: "2026-01-01T09:00:00"
  std::string Head, Body;
  std::int64_t Timestamp() const;
  static void Describe(Fields<GameNotification>& f);
};

/// The device's notifications, behind the player's switch.
class NotificationController : public INotificationSwitch {
 public:
  explicit NotificationController(Ref<Common::IRepository<Common::UnsyncedData>> device) : _device(std::move(device)) {}

  bool IsNotificationEnabled() const override { return _device->Get()->IsNotificationEnabled; }
  /// What is scheduled already stays.
  Task<> RequestChangeNotificationStatus(bool isEnabled, CancellationToken token) override;

  /// False while the switch is off.
  bool ScheduleNotification(const GameNotification& notification, const std::string& batchId);
  void CancelLocalNotifications(const std::vector<GameNotification>& notifications);
  /// The data of the notification that opened the game, if one did.
  std::optional<NotificationMetaData> GetLastNotificationMetaData() const;

 private:
  Ref<Common::IRepository<Common::UnsyncedData>> _device;
};

}  // namespace Features::Device
