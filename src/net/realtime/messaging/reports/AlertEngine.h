#pragma once
#include <any>

#include "net/realtime/messaging/IMessagingClient.h"
#include "net/realtime/messaging/MessagingTaskRunner.h"
#include "net/realtime/messaging/reports/AlertAttachments.h"

// Watches a client from the inside for what should never last. The game asks for no alerts.

namespace Messaging::Alert {

struct MessagingAlertConfig {
  int MaxDisconnectedWindowMs;
  int EngineTickDelayMs;
  int EmergencyLogWindowMs;
  int MaxChunkSize;  ///< characters
};

enum class MessagingAlertEngineEventType {
  EngineTick,
  Disconnected,
  Connected,
  RestartFailed,
  ConnectionCreated,
  ConnectionStarted,
  ConnectionSubscribed,
  ConnectionUnsubscribed,
  ConnectionStopped,
  NetworkEnabled,
  NetworkDisabled,
  DisposeFailed,
  ExplicitConfirmationConcurrentRemove
};

/// "00:01:30", with the fraction of a second where there is one.
std::string TimeText(TimeSpan time);

struct MessagingAlertEngineEvent {
  MessagingAlertEngineEventType EventType;
  TimeSpan EngineTime;
  std::any LinkedData = {};
  std::exception_ptr LinkedException = nullptr;

  /// The linked data where that is a text: a connection's id.
  std::string LinkedText() const;
  std::string ToString() const { return "(" + ToText(EventType) + ": " + TimeText(EngineTime) + ")"; }
};

enum class AlertType { UnknownException, NotConnected, ConnectionIssue, ConcurrentExplicitConfirmation };

struct MessagingAlert {
  Alert::AlertType AlertType;
  std::string Attachment;
};

class IMessagingAlertObserver {
 public:
  virtual ~IMessagingAlertObserver() = default;
  virtual void OnAlert(const MessagingAlert& alert) = 0;
};

class IMessagingAlertProducer {
 public:
  virtual ~IMessagingAlertProducer() = default;
  virtual std::optional<MessagingAlert> ProduceAlertOnEvent(const MessagingAlertEngineEvent& event) = 0;
};

/// The time since it was made, without its pauses.
class MessagingAlertEngineClock {
 public:
  void Pause();
  void Resume();
  TimeSpan EngineTime() const { return _pausedAt.value_or(WallClock().UtcNow()) - _start; }

 private:
  Moment _start = WallClock().UtcNow();  // moved on by each pause
  std::optional<Moment> _pausedAt;
};

/// Offers each event to its producers in turn, until one makes an alert of it.
class MessagingAlertEngine : public Object, public Corvane::IDisposableAsync {
 public:
  using Producers = std::vector<Ref<IMessagingAlertProducer>>;
  /// Its ticks then run.
  static Ref<MessagingAlertEngine> Start(Ref<IMessagingAlertObserver> observer, Producers producers, int tickDelayMs);
  MessagingAlertEngine(Ref<IMessagingAlertObserver> observer, Producers producers, int tickDelayMs)
      : _observer(std::move(observer)), _producers(std::move(producers)), _tickDelayMs(std::max(tickDelayMs, 1)) {}

  void HandleEvent(MessagingAlertEngineEventType type, std::any linkedData = {},
                   std::exception_ptr linkedException = nullptr);
  void Pause() { _clock.Pause(); }
  void Resume() { _clock.Resume(); }
  Task<> DisposeAsync() override;

 private:
  /// Lies at most one tick after the last time: time in which the process did not run counts for no more.
  TimeSpan NextEventTime();
  Task<> TickLoop();

  Ref<IMessagingAlertObserver> _observer;
  Producers _producers;
  int _tickDelayMs;
  Corvane::Logger _log = GetLogger("MessagingAlertEngine");
  MessagingAlertEngineClock _clock;
  TimeSpan _lastEventTime{};
  CancellationSource _tickCts;
  Task<> _tickLoop;
};

}  // namespace Messaging::Alert
