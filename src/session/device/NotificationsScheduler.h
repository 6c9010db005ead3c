#pragma once
#include "base/Container.h"
#include "base/Random.h"
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IZebEventStream.h"
#include "common/lifecycle/IApplicationLifecycleNotifier.h"
#include "common/player/storage/DataProvider.h"
#include "common/time/ITimeService.h"
#include "framework/controllers/Controller.h"
#include "map/harvest/api/Harvest.h"
#include "session/device/NotificationController.h"

namespace Features::Device {

struct ScheduledNotificationsData {
  std::string BatchId;  ///< of the last batch that scheduled anything
  std::vector<GameNotification> Notifications;
  static void Describe(Fields<ScheduledNotificationsData>& f);
};

/// The reminders of one absence, without their texts. Times in seconds.
std::vector<GameNotification> PlanReminders(double now, double harvestTimeLeft);

/// Schedules all reminders when the game loses the focus, and takes them back when it has the focus again. A stored
/// record lets the next start take back what this run has left.
class NotificationsScheduler : public Controller<> {
 public:
  static constexpr auto SaveKey = "ScheduledNotifications";
  struct Needs {
    Ref<NotificationController> Notifications;
    Ref<Common::ITimeService> Time;
    Ref<Harvest::IHarvestTimerController> HarvestTimer;
    Ref<Common::IApplicationLifecycleNotifier> Lifecycle;
    Ref<IRandom> Random;
    Named<Common::IDataProvider, Common::DataProviderId::TemporaryFile> Store;
    Ref<EventStream::IZebEventStream> Stream;
    Ref<Common::CommonEventFactory> Events;
  };
  explicit NotificationsScheduler(Needs needs) : _use(std::move(needs)) {}

 protected:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> Running(CancellationToken) override { return {}; }

 private:
  void OnFocus(bool isFocused);
  void Schedule();
  void Cancel();
  void SendStatus();
  void SendBatch(const std::string& eventName);

  Needs _use;
  std::string _head;
  std::map<NotificationType, std::vector<std::string>> _bodies;
  ScheduledNotificationsData _scheduled;
};

}  // namespace Features::Device
