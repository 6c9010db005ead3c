#pragma once
#include "common/analytics/Event.h"

namespace Common {

/// The log that goes with a request to the support. The event streams write to it where one is bound.
class ISupportServiceEventsLogger {
 public:
  virtual ~ISupportServiceEventsLogger() = default;
  virtual void Log(const std::string& key, const EventStream::Event& event, bool isLogCredits) = 0;
  void Log(const std::string& key, bool isLogCredits) { Log(key, {}, isLogCredits); }
};

}  // namespace Common
