#pragma once
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"
#include "common/flags/IUserOnlineStatusProvider.h"
#include "common/rewards/Transactions.h"

namespace Features::Offers {

class JourneyAnalytics : public Object {
 public:
  JourneyAnalytics(Ref<Common::IAnalyticsStream> stream, Ref<Common::CommonEventFactory> events,
                   Ref<Common::IUserOnlineStatusProvider> online)
      : _stream(std::move(stream)), _events(std::move(events)), _online(std::move(online)) {}

  void SendBonusEvent(const Common::RewardList& rewards) const;
  void SendErrorEvent() const;

 private:
  Ref<Common::IAnalyticsStream> _stream;
  Ref<Common::CommonEventFactory> _events;
  Ref<Common::IUserOnlineStatusProvider> _online;
};

}  // namespace Features::Offers
