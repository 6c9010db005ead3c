/*
 * Links the notifier of the request sender to the analytics stream. The constructor only stores
 * its parts; events are reported from the call of Initialize on.
 */
#pragma once
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"
#include "common/configurations/SegmentedConfigsRequestSender.h"
#include "common/startup/Initialize.h"

namespace Common {

/// Reports how the requests for configurations went.
class SegmentedConfigsAnalytics : public Object, public IBootstrapInitialize {
 public:
  SegmentedConfigsAnalytics(Ref<ISegmentedConfigsServiceRequestResultsNotifier> notifier, Ref<IAnalyticsStream> stream,
                            Ref<CommonEventFactory> events)
      : _notifier(std::move(notifier)), _stream(std::move(stream)), _events(std::move(events)) {}
  Task<> Initialize() override;

 private:
  void SendFailed(const SegmentedConfigsFailure& failure);

  Ref<ISegmentedConfigsServiceRequestResultsNotifier> _notifier;
  Ref<IAnalyticsStream> _stream;
  Ref<CommonEventFactory> _events;
  // Initialize empties and refills these. Their handlers use this object, so they must not outlive
  // it.
  std::vector<Subscription> _subscriptions;
};

}  // namespace Common
