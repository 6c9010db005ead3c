#pragma once
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"
#include "common/analytics/ISupportServiceEventsLogger.h"
#include "common/analytics/IZebEventStream.h"
#include "common/lifecycle/IRootStateTracker.h"
#include "common/startup/Initialize.h"
#include "net/platform/DeviceInfo.h"
#include "session/device/ApplicationMetrics.h"
#include "session/device/NotificationController.h"
#include "session/device/PushNotifications.h"
#include "session/device/api/Attribution.h"

// What analytics hear of how the application runs.
namespace Features::Device {

/// The changes between root states, how long each lasted and how smoothly it ran.
class SceneEventsSender : public Object, public Common::IBootstrapInitialize {
 public:
  struct Needs {
    Ref<EventStream::IZebEventStream> Stream;
    Ref<Common::CommonEventFactory> Events;
    Ref<Common::IDeviceInfo> DeviceInfo;
    Ref<Common::IApplicationLifecycleNotifier> Lifecycle;
    Ref<ApplicationMetricsTracker> Metrics;
    Ref<RootStateSwitcherNotifier> RootStates;
    Ref<Common::IRootStateTracker> RootStateName;
  };
  explicit SceneEventsSender(Needs needs) : _use(std::move(needs)) {}
  Task<> Initialize() override;

 private:
  void OnSwitched();
  void OnPause(bool isPaused);
  void SendFrameRate(const std::string& scene);
  void Send(EventStream::Event event);

  Needs _use;
  std::string _current, _lastStopped;
  double _sceneStartTime = 0;
  bool _wasScenePaused = false;
  Subscription _pauses, _switches, _stops;
};

/// The start, and each change of focus and pause. The support's log gets the changes too.
class EngineEventsSender : public Object, public Common::IBootstrapInitialize {
 public:
  struct Needs {
    Ref<EventStream::IZebEventStream> Stream;
    Ref<Common::CommonEventFactory> Events;
    Ref<Common::IApplicationLifecycleNotifier> Lifecycle;
    Ref<Common::IRootStateTracker> RootStateName;
    Ref<Common::ISupportServiceEventsLogger> SupportLog;
  };
  explicit EngineEventsSender(Needs needs) : _use(std::move(needs)) {}
  Task<> Initialize() override;

 private:
  void Send(const char* eventName, const char* logKey);

  Needs _use;
  Subscription _focuses, _pauses;
};

/// What has opened the game: a reminder, a push, a link or the player alone.
class LaunchEventSenderController : public Controller<> {
 public:
  struct Needs {
    Ref<Common::IAnalyticsStream> Stream;
    Ref<Common::CommonEventFactory> Events;
    Ref<NotificationController> Notifications;
    Ref<PushNotificationsController> Push;
    Ref<QuillfenData> Attribution;
  };
  explicit LaunchEventSenderController(Needs needs) : _use(std::move(needs)) {}

 protected:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> Running(CancellationToken) override { return {}; }

 private:
  const char* OriginWithoutReminder() const;

  Needs _use;
};

}  // namespace Features::Device
