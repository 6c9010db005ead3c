/*
 * Turns the server's rate settings into limits and decides for each event whether it may pass.
 * Process keeps one circuit per event name, lets Count enter the event into a ring of time slots,
 * and compares the average with the limit for that name. Once the wait since the first excess is
 * over, a rate above the limit opens the circuit and stops the name's events. A rate back within
 * the limit closes it after the minimum open time. Both changes go out through ServiceEvent.
 */
#include "net/stream/RateLimiter.h"

#include <fmt/format.h>

#include <numeric>

#include "base/FrameLoop.h"

namespace EventStream {

void CesRateLimiterConfigData::EventLimit::Describe(Fields<EventLimit>& f) {
  f("event_name", &EventLimit::EventName);
  f("rate_limit_per_second", &EventLimit::RateLimitPerSecond);
}

void CesRateLimiterConfigData::Describe(Fields<CesRateLimiterConfigData>& f) {
  f("rate_limit_per_second", &CesRateLimiterConfigData::RateLimitPerSecond);
  f("circuit_open_after_seconds", &CesRateLimiterConfigData::CircuitOpenAfterSeconds);
  f("circuit_close_after_seconds", &CesRateLimiterConfigData::CircuitCloseAfterSeconds);
  f("circuit_breaker_is_enabled", &CesRateLimiterConfigData::CircuitBreakerIsEnabled);
  f("event_limits", &CesRateLimiterConfigData::EventLimits);
}

// With the defaults 10 and 2, a circuit can open 2 seconds after the first excess and then stays
// open for at least 10.
std::optional<RateLimits> CesRateLimiterConfigData::ToLimits() const {
  if (!CircuitBreakerIsEnabled) return std::nullopt;
  // The server's names tell how long the circuit stays closed and open, not after what time it becomes so.
  RateLimits limits{.PerSecond = RateLimitPerSecond,
                    .WaitToOpen = double(CircuitCloseAfterSeconds),
                    .WaitToClose = double(CircuitOpenAfterSeconds)};
  for (auto& limit : EventLimits) limits.PerSecondByEventName[limit.EventName] = limit.RateLimitPerSecond;
  return limits;
}

RateLimiter::RateLimiter(RateLimits limits) : _limits(std::move(limits)) {
  // Count divides by the number of slots, so there must be at least one.
  if (_limits.TimeSlots < 1) {
    throw ArgumentOutOfRange("numTimeSlots", std::to_string(_limits.TimeSlots), "Value should be larger than 0");
  }
}

double RateLimiter::Count(Circuit& circuit, double now) {
  auto& slots = circuit.Slots;
  // A gap of 1 second gives no shift, one of 2.1 gives 1.1 and so two shifts. The cap is one full
  // round, which already clears every slot.
  double due = std::min(now - circuit.LastShiftTime - 1, double(slots.size()));
  for (int shifts = 0; shifts < due; ++shifts) {
    circuit.CurrentSlot = (circuit.CurrentSlot + 1) % slots.size();
    slots[circuit.CurrentSlot] = 0;
    circuit.LastShiftTime = now;
  }
  ++slots[circuit.CurrentSlot];
  return std::accumulate(slots.begin(), slots.end(), 0.) / double(slots.size());
}

Event RateLimiter::CircuitEvent(const char* type, const std::string& name, double rate) const {
  _logger->Information(fmt::format("{} for {}, rate = {}", type, name, rate));
  return Event().With("eventType", type).With("shortCircuitedEvent", name).With("avgEventCountPerSec", rate);
}

bool RateLimiter::Process(Event& event) {
  double now = FrameLoop::Main().Now(Clock::Real);
  auto found = _circuits.find(event.Name);
  if (found == _circuits.end()) {
    found = _circuits.emplace(event.Name, Circuit{std::vector<int>(size_t(_limits.TimeSlots)), now}).first;
  }
  auto& circuit = found->second;
  auto own = _limits.PerSecondByEventName.find(event.Name);
  // Stopped events are counted too, so a flood that goes on keeps its circuit open.
  double rate = Count(circuit, now);
  bool isOver = rate > (own == _limits.PerSecondByEventName.end() ? _limits.PerSecond : own->second);

  if (!circuit.OpenedAt && isOver) {
    circuit.WaitingSince = circuit.WaitingSince.value_or(now);
    if (now - *circuit.WaitingSince < _limits.WaitToOpen) return true;
    // From here the function returns false, so the event that opens the circuit is itself stopped.
    circuit.OpenedAt = now;
    ServiceEvent(CircuitEvent("event_type_circuit_open", event.Name, rate));
  } else if (circuit.OpenedAt && !isOver && now - *circuit.OpenedAt >= _limits.WaitToClose) {
    double duration = now - *std::exchange(circuit.OpenedAt, std::nullopt);
    circuit.WaitingSince = now;
    ServiceEvent(
        CircuitEvent("event_type_circuit_closed", event.Name, rate).With("circuitOpenDurationMs", duration * 1000));
  }
  return !circuit.OpenedAt;
}

}  // namespace EventStream
