/*
 * Declares a bootstrap service that is built from an analytics stream, an event factory and the
 * in-app observer and notifier, and that makes events out of messages.
 */
#pragma once
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"
#include "common/startup/Initialize.h"
#include "store/offers/messages/InAppObservers.h"

namespace Features::Offers {

class InAppsAnalytics : public Object, public Common::IBootstrapInitialize {
 public:
  struct Needs {
    Ref<Common::IAnalyticsStream> Stream;
    Ref<Common::CommonEventFactory> Events;
    Ref<InAppsObserver> Observer;
    Ref<InAppsNotifier> Notifier;
  };
  explicit InAppsAnalytics(Needs needs) : _use(std::move(needs)) {}

  Task<> Initialize() override;

 private:
  EventStream::Event CreateInAppEvent(const char* name, const ActiveInAppInfo& inApp) const;
  void SendWithButtons(const char* name, const ActiveInAppInfo& inApp) const;
  void SendInAppImpressionClick(InAppRef inApp, const InAppCtaIndexedButtonData& button) const;
  void SendInAppRewardCollected(InAppRef inApp, const Common::RewardList& rewards) const;

  Needs _use;
  // Kept as a member so that listening lasts as long as this object, which the installer binds as
  // a single one.
  std::vector<Subscription> _subscriptions;
};

}  // namespace Features::Offers
