#pragma once
#include "base/Log.h"
#include "common/player/configs/SegmentedConfig.h"
#include "net/stream/EventProcessors.h"

namespace EventStream {

/// Times are seconds.
struct RateLimits {
  double PerSecond = 10;
  int TimeSlots = 5;       ///< of about a second each, over which the rate is averaged
  double WaitToOpen = 0;   ///< counted from the first excess ever, and from each closing
  double WaitToClose = 2;  ///< counted from the opening
  std::map<std::string, double> PerSecondByEventName = {};
};

/// The limits as the server sends them.
struct CesRateLimiterConfigData : Common::SegmentedConfig {
  static constexpr auto ConfigId = "ces_rate_limit_config";
  struct EventLimit {
    std::string EventName;
    double RateLimitPerSecond = 0;
    static void Describe(Fields<EventLimit>& f);
  };
  double RateLimitPerSecond = 5;
  std::int32_t CircuitOpenAfterSeconds = 10, CircuitCloseAfterSeconds = 2;
  bool CircuitBreakerIsEnabled = false;
  std::vector<EventLimit> EventLimits;

  /// None while the breaker is off. Of two limits for one name the last holds.
  std::optional<RateLimits> ToLimits() const;
  static void Describe(Fields<CesRateLimiterConfigData>& f);
};

/// Opens a circuit for a name whose events flood the stream, and stops them until their rate has come down. Each
/// opening and closing is a service event.
class RateLimiter : public IEventProcessor {
 public:
  explicit RateLimiter(RateLimits limits);
  bool Process(Event& event) override;
  void SetCustomRateLimits(std::map<std::string, double> limits) { _limits.PerSecondByEventName = std::move(limits); }

 private:
  struct Circuit {
    std::vector<int> Slots;
    double LastShiftTime;
    size_t CurrentSlot = 0;
    std::optional<double> OpenedAt, WaitingSince;
  };
  /// The rate with this event.
  static double Count(Circuit& circuit, double now);
  Event CircuitEvent(const char* type, const std::string& name, double rate) const;

  RateLimits _limits;
  std::map<std::string, Circuit> _circuits;
  Ref<ILogger> _logger = GetLogger("RateLimiter");
};

}  // namespace EventStream
