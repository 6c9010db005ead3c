#pragma once
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"
#include "common/analytics/ISupportServiceEventsLogger.h"
#include "common/startup/Initialize.h"
#include "session/sync/SyncRequests.h"
#include "session/sync/api/Sync.h"

namespace Common::Sync {

/// Reports the course of the sync; the player's choices also go into the support's log.
class SyncServiceAnalytics : public Object, public IBootstrapInitialize {
 public:
  struct Needs {
    Ref<ISyncServiceNotifier> Service;
    Ref<SyncRequestsController> Requests;
    Ref<CommonEventFactory> Events;
    Ref<IAnalyticsStream> Stream;
    Ref<ISupportServiceEventsLogger> SupportLog;
  };
  explicit SyncServiceAnalytics(Needs needs) : _use(std::move(needs)) {}
  Task<> Initialize() override;

 private:
  void ReportChoice(EventStream::Event event, const std::string& localId, const std::string& cloudId);

  Needs _use;
  std::vector<Subscription> _subscriptions;
};

}  // namespace Common::Sync
