/*
 * Turns lifecycle notifications and root state changes into analytics events. SceneEventsSender
 * keeps the current state's name, start time and pause mark between notifications and reports them
 * at the next change. EngineEventsSender keeps no such state and reports each notification as it
 * comes, to the support log as well. LaunchEventSenderController sends one event as it
 * initializes, naming the source of the launch.
 */
#include "session/device/ApplicationEvents.h"

#include "base/FrameLoop.h"
#include "common/analytics/EventExtensions.h"

namespace Features::Device {

Task<> SceneEventsSender::Initialize() {
  _pauses = _use.Lifecycle->ApplicationPauses.Subscribe(this, &SceneEventsSender::OnPause);
  _switches = _use.RootStates->RootStateSwitched.Subscribe(this, [this](Ref<ControllerBase>) { OnSwitched(); });
  // The name is kept at the stop because scene_was_loaded reports it as the previous scene, while
  // scene_changed reports the state just left.
  _stops = _use.RootStates->RootStateStopped.Subscribe(
      this, [this](Ref<ControllerBase>) { _lastStopped = _use.RootStateName->Current(); });
  return {};
}

void SceneEventsSender::OnSwitched() {
  auto previous = std::exchange(_current, _use.RootStateName->Current());
  // A switch to a state of the same name leaves the start time and the pause mark alone, so the
  // scene goes on as one.
  if (previous == _current) return;
  double now = FrameLoop::Main().Now(Clock::Unscaled);
  // The exchange also starts the new scene's time: a switch at 12.5 s after one at 10 s gives
  // 2500. The first switch counts from the clock's zero.
  auto milliseconds = std::int64_t((now - std::exchange(_sceneStartTime, now)) * 1000);
  auto change = [&](const char* name, const std::string& from) {
    return _use.Events->Create(name)
        .With("game_was_paused", _wasScenePaused)
        .With("previous_scene_name", from)
        .With("scene_name", _current);
  };
  // Goes out under the old name and empties the tracker, so the new scene starts without the old
  // samples.
  SendFrameRate(previous);
  if (previous == "Loading") Send(change("scene_was_loaded", _lastStopped).With("duration", milliseconds));
  Send(change("scene_changed", previous).With("previous_scene_duration", milliseconds));
  _wasScenePaused = false;
}

void SceneEventsSender::OnPause(bool isPaused) {
  if (!isPaused) return;
  // Stays set after the return to the game, until the next scene change has reported it.
  _wasScenePaused = true;
  SendFrameRate(_current);
}

void SceneEventsSender::SendFrameRate(const std::string& scene) {
  if (!_use.Metrics->IsTrackingActive) return;
  auto metrics = _use.Metrics->GetMetricsMeasure();
  _use.Metrics->ClearMetricsMeasure();
  Send(_use.Events->Create("scene_fps")
           .With("measured_time", metrics.MeasuredTime)
           .With("average_fps", metrics.AvgFPS)
           .With("max_fps", metrics.MaxFPS)
           .With("min_fps", metrics.MinFPS)
           .With("average_ram", metrics.AvgRAM)
           .With("max_ram", metrics.MaxRAM)
           .With("min_ram", metrics.MinRAM)
           .With("scene_name", scene));
}

void SceneEventsSender::Send(EventStream::Event event) {
  _use.Stream->SendAsync(Common::AddDeviceInfo(std::move(event), _use.DeviceInfo->Texts()));
}

Task<> EngineEventsSender::Initialize() {
  _use.Stream->SendAsync(_use.Events->Create("application_started"));
  _focuses = _use.Lifecycle->ApplicationFocuses.Subscribe(this, [this](bool isFocused) {
    isFocused ? Send("engine_continue", "app_open") : Send("engine_pause", "app_paused");
  });
  _pauses = _use.Lifecycle->ApplicationPauses.Subscribe(this, [this](bool isPaused) {
    isPaused ? Send("engine_suspend", "app_suspend") : Send("engine_resume", "app_resume");
  });
  return {};
}

void EngineEventsSender::Send(const char* eventName, const char* logKey) {
  _use.Stream->SendAsync(_use.Events->Create(eventName).With("state_id", _use.RootStateName->Current()));
  _use.SupportLog->Log(logKey, true);
}

Task<> LaunchEventSenderController::OnInitialize(CancellationToken) {
  auto reminder = _use.Notifications->GetLastNotificationMetaData();
  auto event =
      _use.Events->Create("launch_origin").With("origin", reminder ? "LocalNotification" : OriginWithoutReminder());
  if (reminder) {
    event.With("launch_origin_data", Common::OrderedMap<std::string, std::string>{
                                         {"notification_id", std::to_string(reminder->NotificationId)},
                                         {"notification_batch_id", reminder->NotificationBatchId},
                                         {"notification_type", NameOf(reminder->NotificationType)}});
  }
  _use.Stream->SendAuthorized(std::move(event), false);
  return {};
}

// The first match wins: a push hides a deep link, and a link hides the organic mark. The
// attribution data are read as they stand at this moment, so what the kit delivers later doesn't
// change the event.
const char* LaunchEventSenderController::OriginWithoutReminder() const {
  if (_use.Push->LastOpenedMessage()) return "RemoteNotification";
  if (!_use.Attribution->DeepLink().empty()) return "Deeplink";
  return _use.Attribution->IsOrganic ? "Organic" : "Undefined";
}

}  // namespace Features::Device
