#pragma once
#include "session/push/api/IMessagingService.h"
#include "store/offers/journey/JourneyAnalytics.h"
#include "store/offers/messages/InAppsService.h"

namespace Features::Offers {

/// A push is confirmed only when its last message has been dealt with on the screen; until then it comes again in each
/// run.
class InAppsConfirmationHandler : public Object {
 public:
  explicit InAppsConfirmationHandler(Ref<Common::Messaging::IMessagingService> messaging)
      : _messaging(std::move(messaging)) {}

  /// The first push of a message stays.
  void AddConfirmation(std::int64_t inAppId, Common::Messaging::MessageInfoData push) {
    _pushes.try_emplace(inAppId, std::move(push));
  }
  /// Does nothing for a message that wasn't pushed, or a second time.
  void SendExplicitConfirmation(const ActiveInAppInfo& inApp) { Confirm(inApp.Id()); }
  void Confirm(std::int64_t inAppId);
  void Clear() { _pushes.clear(); }

 private:
  Ref<Common::Messaging::IMessagingService> _messaging;
  std::map<std::int64_t, Common::Messaging::MessageInfoData> _pushes;
};

/// Hears of messages that the server pushes, fetches them whole and parks them for the next fitting trigger.
class InAppsJourneyService : public Object {
 public:
  static constexpr auto MessageKey = "in.apps";
  static constexpr double MinTimeToLiveInSec = 1;

  struct Needs {
    Ref<Common::Messaging::IMessagingService> Messaging;
    Ref<Common::ITimeService> Time;
    Ref<InAppsJourneyStorage> Storage;
    Ref<InAppsService> InApps;
    Ref<InAppsConfirmationHandler> Confirmations;
    Ref<JourneyAnalytics> Analytics;
  };
  explicit InAppsJourneyService(Needs needs) : _use(std::move(needs)) {}

  /// Called at each start of the services.
  void Initialize();

 private:
  void OnMessageReceived(const Common::Messaging::MessageInfoData& push);
  Task<> ProcessJourneyInApps(std::vector<std::int64_t> ids);

  Needs _use;
  Subscription _received, _restarted;
  Ref<ILogger> _logger = GetLogger<InAppsJourneyService>();
};

}  // namespace Features::Offers
