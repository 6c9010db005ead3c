#pragma once
#include "net/realtime/shared/Tasks.h"

namespace Corvane::Protocols {

/// Watches one direction of the traffic. After a loss it watches nothing until it is started again.
class Heartbeat : public Object {
 public:
  Heartbeat(int thresholdMs, int checkDelayMs, std::string key, LogContext logContext);

  Event<> Lost;      ///< the threshold has passed without a beat
  Event<> Restored;  ///< the first beat after a loss

  /// Counts as a beat.
  void Start();
  void Beat();
  void Stop();

 private:
  Task<> CheckLoop(CancellationToken token);

  int _thresholdMs, _checkDelayMs;
  std::string _key;
  Logger _log;
  Deadline _alive{0, Clock::Real};
  CancellationSource _checking;
  bool _isStarted = false, _isLost = false;
};

/// The two monitors of a protocol.
class ProtocolHeartbeats : public Object {
 public:
  struct Settings {
    int ReceiveIntervalMs, SendIntervalMs;  ///< below 1: no monitor for that direction
    float Tolerance;                        ///< the share of the send interval after which a heartbeat is sent
    int CheckIntervalMs;
  };
  /// `send` sends one heartbeat.
  ProtocolHeartbeats(Logger log, std::function<Task<>()> send) : _log(std::move(log)), _send(std::move(send)) {}

  Event<> Lost;  ///< once for each interval of the peer's silence
  Event<> Restored;

  void Start(const Settings& settings);
  void Stop();
  void BeatReceive();
  void BeatSend();

 private:
  void OnReceiveHeartbeatLost();
  void OnReceiveHeartbeatRestored();
  Task<> OnSendHeartbeatLost();

  Logger _log;
  std::function<Task<>()> _send;
  Ref<Heartbeat> _receiveHeartbeat, _sendHeartbeat;
  std::vector<Subscription> _subscriptions;
};

}  // namespace Corvane::Protocols
