/*
 * Detects silence by comparing a deadline with the clock at fixed delays: a beat only moves the
 * deadline, and a loop notices when it has passed. One monitor watches what is received and
 * reports the loss to the protocol; the other watches what is sent and answers a loss by sending a
 * heartbeat. A monitor's loop ends with each loss, so the owner must start it again to go on
 * watching.
 */
#include "net/realtime/protocols/Heartbeat.h"

#include <cmath>

namespace Corvane::Protocols {

// A check delay below 1 is raised to 1, so that the loop sleeps between its checks.
Heartbeat::Heartbeat(int thresholdMs, int checkDelayMs, std::string key, LogContext logContext)
    : _thresholdMs(thresholdMs),
      _checkDelayMs(std::max(checkDelayMs, 1)),
      _key(std::move(key)),
      _log("Heartbeat", std::move(logContext)) {}

// Throws while the loop is running, but works after a loss or a stop. _isLost stays as it is, so
// that a monitor restarted after a loss still raises Restored on its next beat.
void Heartbeat::Start() {
  if (std::exchange(_isStarted, true)) throw InvalidOperation("Heartbeat already started");
  _alive = Deadline(_thresholdMs / 1000., Clock::Real);
  AvoidUnobserved(CheckLoop(RenewCancellationTokenSource(_checking)), _log.Context());
}

// A loss is noticed at the first check after the deadline: with a threshold of 1000 ms and a delay
// of 300 ms, silence from the start is reported at about 1200 ms.
Task<> Heartbeat::CheckLoop(CancellationToken token) {
  try {
    do {
      co_await DelayMs(_checkDelayMs, token);
    } while (!_alive.IsOver());
  } catch (const OperationCanceled&) {
    co_return _log.Info("{} -> Canceled", _key);
  }
  // Both flags must be set before Lost is raised, because its handler may call Start at once,
  // which throws while _isStarted is true.
  _isStarted = false;
  _isLost = true;
  _log.Info("{} -> Lost, {}ms passed", _key, _thresholdMs);
  Lost();
}

void Heartbeat::Beat() {
  _alive = Deadline(_thresholdMs / 1000., Clock::Real);
  if (std::exchange(_isLost, false)) Restored();
}

// Clearing _isLost as well keeps a late beat from raising Restored.
void Heartbeat::Stop() {
  _checking.Cancel();
  _isStarted = _isLost = false;
}

void ProtocolHeartbeats::Start(const Settings& settings) {
  if (settings.ReceiveIntervalMs < 1) {
    _log.Info("No receive heartbeat is set up");
  } else {
    _log.Info("Setting up receive heartbeat with threshold {}ms", settings.ReceiveIntervalMs);
    _receiveHeartbeat =
        std::make_shared<Heartbeat>(settings.ReceiveIntervalMs, settings.CheckIntervalMs, "RECEIVE", _log.Context());
    _subscriptions.push_back(_receiveHeartbeat->Lost.Subscribe(this, &ProtocolHeartbeats::OnReceiveHeartbeatLost));
    _subscriptions.push_back(
        _receiveHeartbeat->Restored.Subscribe(this, &ProtocolHeartbeats::OnReceiveHeartbeatRestored));
    _receiveHeartbeat->Start();
  }
  if (settings.SendIntervalMs < 1) return _log.Info("No send heartbeat is set up");
  _log.Info("Setting up send heartbeat with threshold {}ms", settings.SendIntervalMs);
  // With an interval of 10000 ms and a tolerance of 0.8, the threshold is 8000 ms. The remainder
  // leaves time for the check delay and the sending.
  int thresholdMs = int(std::lround(float(settings.SendIntervalMs) * settings.Tolerance));
  _sendHeartbeat = std::make_shared<Heartbeat>(thresholdMs, settings.CheckIntervalMs, "SEND", _log.Context());
  _subscriptions.push_back(_sendHeartbeat->Lost.Subscribe(this, &ProtocolHeartbeats::OnSendHeartbeatLost));
  _sendHeartbeat->Start();
}

// Unsubscribes first, so that nothing is raised during the stop. The emptied refs turn later beats
// into no-ops and tell a heartbeat still being sent not to restart its monitor.
void ProtocolHeartbeats::Stop() {
  _subscriptions.clear();
  if (auto monitor = std::exchange(_receiveHeartbeat, nullptr)) {
    _log.Info("Stopping receive heartbeat");
    monitor->Stop();
  }
  if (auto monitor = std::exchange(_sendHeartbeat, nullptr)) {
    _log.Info("Stopping send heartbeat");
    monitor->Stop();
  }
}

void ProtocolHeartbeats::BeatReceive() {
  // The local ref keeps the monitor alive if a handler of Restored stops the heartbeats during the
  // beat.
  if (auto monitor = _receiveHeartbeat) monitor->Beat();
}

void ProtocolHeartbeats::BeatSend() {
  if (auto monitor = _sendHeartbeat) monitor->Beat();
}

// Restarts before raising Lost, as a handler may call Stop, which empties _receiveHeartbeat.
void ProtocolHeartbeats::OnReceiveHeartbeatLost() {
  _log.Info("Receive heartbeat lost");
  _receiveHeartbeat->Start();
  Lost();
}

void ProtocolHeartbeats::OnReceiveHeartbeatRestored() {
  _log.Info("Receive heartbeat restored");
  Restored();
}

// The monitor rests while the heartbeat is being sent, and starts again only if that succeeds;
// after a failure it stays off.
Task<> ProtocolHeartbeats::OnSendHeartbeatLost() {
  _log.Info("Send heartbeat lost");
  try {
    co_await _send();
    if (!_sendHeartbeat) co_return;  // stopped meanwhile
    _sendHeartbeat->Start();
    _log.Info("Send heartbeat restarted");
  } catch (...) {
    _log.Error(std::current_exception(), "Send heartbeat failed");
  }
}

}  // namespace Corvane::Protocols
