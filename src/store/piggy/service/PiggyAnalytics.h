#pragma once
#include "base/Container.h"
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"
#include "common/finance/RewardConversion.h"
#include "common/flags/IUserOnlineStatusProvider.h"
#include "common/player/records/PlayerData.h"
#include "common/player/records/ShopProduct.h"
#include "common/player/records/UnsyncedData.h"
#include "common/time/ITimeService.h"
#include "session/device/api/Attribution.h"
#include "store/piggy/api/IPiggyFacade.h"
#include "store/piggy/api/PiggyDoors.h"
#include "store/piggy/service/PiggyProgress.h"

namespace Features::Piggy {

/// Reports what the player sees of the piggy.
class PiggyAnalytics : public Object {
 public:
  struct Needs {
    Ref<IPiggyProgress> Progress;
    Ref<IPiggyFacade> Facade;
    Ref<Common::CommonEventFactory> Events;
    Ref<Common::IAnalyticsStream> Stream;
  };
  explicit PiggyAnalytics(Needs needs) : _use(std::move(needs)) {}

  void SendPiggyOnMapTutorialEvent() const;
  void SendInfoPopupEvent() const { _use.Stream->SendAuthorized(Impression("piggy_information")); }
  void SendNotAGoodDealTutorialEvent() const { _use.Stream->SendAuthorized(Impression("piggy_not_good_deal")); }
  void SendMainPopupShowEvent() const { Send("piggy_popup_show"); }
  void SendMainPopupHideEvent() const { Send("piggy_popup_hide"); }
  void SendPiggyOnMapShowEvent() const { Send("piggy_on_map_show"); }
  void SendPiggyOnMapHideEvent() const { Send("piggy_on_map_hide"); }
  /// The first one of an appearance leaves the device at once.
  void SendPiggyImpressionEvent(PiggyPopupRequestSource source) const;

 private:
  void Send(const char* name) const { _use.Stream->SendAuthorized(_use.Events->Create(name)); }
  EventStream::Event Impression(const char* name) const;

  Needs _use;
};

/// Reports a bought piggy.
class PiggyBonusAnalytics : public Object {
 public:
  struct Needs {
    Ref<Common::CommonEventFactory> Events;
    Ref<Common::IAnalyticsStream> Stream;
    Ref<Common::IRepository<Common::PlayerData>> Player;
    Ref<Common::IRepository<Common::UnsyncedData>> Unsynced;
    Ref<Common::IUserOnlineStatusProvider> Online;
    Ref<Common::ITimeService> Time;
    Lazy<Common::ILevelCostProvider> LevelCost;
    Ref<Device::QuillfenData> Attribution;
  };
  explicit PiggyBonusAnalytics(Needs needs) : _use(std::move(needs)) {}

  /// The appearance is the one that was bought: by now a push may have brought the next one.
  void SendBonusEvent(const Common::ShopProduct& product, const std::string& transactionTicket,
                      const std::optional<std::string>& appearanceId) const;

 private:
  Needs _use;
};

}  // namespace Features::Piggy
