#pragma once
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"
#include "common/startup/Initialize.h"
#include "net/platform/TimeService.h"

namespace Common {

/// Reports the time service's offsets and its check of the boot time.
class TimeServiceEventsSender : public IBaseInitialize {
 public:
  TimeServiceEventsSender(Ref<ITimeServiceEventsProvider> time, Ref<IAnalyticsStream> stream,
                          Ref<CommonEventFactory> events)
      : _time(std::move(time)), _stream(std::move(stream)), _events(std::move(events)) {}
  Task<> Initialize() override;
  /// "-01d 02h 03m 04s"
  static std::string OffsetToHumanString(double offset);

 private:
  Ref<ITimeServiceEventsProvider> _time;
  Ref<IAnalyticsStream> _stream;
  Ref<CommonEventFactory> _events;
  Subscription _received, _failed, _succeeded;
};

}  // namespace Common
