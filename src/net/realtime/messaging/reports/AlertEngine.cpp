/*
 * Runs the alert engine: a loop wakes after each tick delay and sends EngineTick through
 * HandleEvent, the same way that outside events take. There the event gets its engine time and is
 * offered to the producers, and an alert goes to the observer. Disposal cancels the loop and waits
 * for it to end.
 */
#include "net/realtime/messaging/reports/AlertEngine.h"

namespace Messaging::Alert {

// 90250 ms gives 00:01:30.250 and 90000 ms gives 00:01:30; hours run on past 24, as days are not
// split off.
std::string TimeText(TimeSpan time) {
  std::chrono::hh_mm_ss parts(std::chrono::floor<std::chrono::milliseconds>(time));
  auto text =
      Corvane::Format("{:02}:{:02}:{:02}", parts.hours().count(), parts.minutes().count(), parts.seconds().count());
  return parts.subseconds().count() ? Corvane::Format("{}.{:03}", text, parts.subseconds().count()) : text;
}

std::string MessagingAlertEngineEvent::LinkedText() const {
  auto* text = std::any_cast<std::string>(&LinkedData);
  return text ? *text : "";
}

void MessagingAlertEngineClock::Pause() {
  GetLogger("MessagingAlertEngineClock").Debug("Pause clock");
  // A second Pause keeps the first moment, so the whole pause is taken out.
  if (!_pausedAt) _pausedAt = WallClock().UtcNow();
}

void MessagingAlertEngineClock::Resume() {
  GetLogger("MessagingAlertEngineClock").Debug("Resume clock");
  // Moving the start by the pause's length hides it: started at 0 s, paused at 10 and resumed at
  // 25, the clock reads 15 at 30 s. Without a pause nothing moves.
  if (auto since = std::exchange(_pausedAt, std::nullopt)) _start += WallClock().UtcNow() - *since;
}

Ref<MessagingAlertEngine> MessagingAlertEngine::Start(Ref<IMessagingAlertObserver> observer, Producers producers,
                                                      int tickDelayMs) {
  auto engine = std::make_shared<MessagingAlertEngine>(std::move(observer), std::move(producers), tickDelayMs);
  engine->_tickLoop = engine->TickLoop();
  return engine;
}

TimeSpan MessagingAlertEngine::NextEventTime() {
  // With ticks of 1 s and the last event at 5 s, a clock reading of 65 s gives 6 s.
  return _lastEventTime = std::min(_clock.EngineTime(), _lastEventTime + std::chrono::milliseconds(_tickDelayMs));
}

void MessagingAlertEngine::HandleEvent(MessagingAlertEngineEventType type, std::any linkedData,
                                       std::exception_ptr linkedException) {
  MessagingAlertEngineEvent event{type, NextEventTime(), std::move(linkedData), std::move(linkedException)};
  _log.Debug("Received event: {}. Event time: {}. Data: {}. Ex: {}", type, TimeText(event.EngineTime),
             event.LinkedText(), DescribeFailure(event.LinkedException));
  for (auto& producer : _producers) {
    if (auto alert = producer->ProduceAlertOnEvent(event)) return _observer->OnAlert(*alert);
  }
}

Task<> MessagingAlertEngine::TickLoop() {
  // Cancelling the token makes the delay fail, which ends the loop.
  while (!co_await Corvane::FailureOf(Corvane::DelayMs(_tickDelayMs, _tickCts.Token()))) {
    try {
      HandleEvent(MessagingAlertEngineEventType::EngineTick);
    } catch (...) {
      _observer->OnAlert(
          {AlertType::UnknownException, "Unexpected exception: " + DescribeFailure(std::current_exception())});
    }
  }
}

Task<> MessagingAlertEngine::DisposeAsync() {
  _log.Debug("Dispose engine");
  // Must come before the wait, or the loop would go on ticking and never finish.
  _tickCts.Cancel();
  _log.Debug("Wait for tick loop completion");
  if (auto failure = co_await Corvane::FailureOf(std::move(_tickLoop))) {
    _observer->OnAlert({AlertType::UnknownException, "Watcher engine tick loop failed: " + DescribeFailure(failure)});
  }
  _log.Debug("Engine disposed");
}

}  // namespace Messaging::Alert
