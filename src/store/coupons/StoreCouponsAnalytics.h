#pragma once
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"
#include "common/texts/UpperCaseGuid.h"
#include "common/time/ITimeService.h"
#include "store/coupons/StoreCouponsProvider.h"

namespace Features::StoreCoupons {

enum class PopupOpenSource { Undefined, Lobby, Store, InApp };
enum class PopupCloseSource { Undefined, ButtonClose, GoToStore, Activate };

/// How the popup is opened and left. Each source stays until it is set again.
class StoreCouponsAnalytics : public Object {
 public:
  struct Needs {
    Ref<StoreCouponsProvider> Provider;
    Ref<StoreCouponsRepository> Viewed;
    Ref<Common::CommonEventFactory> Events;
    Ref<Common::IAnalyticsStream> Stream;
    Ref<Common::ITimeService> Time;
  };
  explicit StoreCouponsAnalytics(Needs needs) : _use(std::move(needs)) {}

  void SendActivateCouponClickedEvent();
  void SendOpenPopupFromStoreClickedEvent();
  void SendOpenPopupFromLobbyClickedEvent();
  void SendClosePopupClickedEvent();
  void SendClosePopupEvent() const;
  void SendCouponsCollectEvent() const;
  void UpdatePopupOpenTimeStamp() { _openedAt = std::int64_t(_use.Time->GetCurrentTime()); }
  void AddPopupClosedSource(PopupCloseSource source) { _closeSource = source; }

 private:
  void SendClick(const char* impression) const;

  Needs _use;
  const std::string _appearanceId = Common::NewUpperCaseGuid();  // one for the run
  std::int64_t _openedAt = 0;
  PopupOpenSource _openSource{};
  PopupCloseSource _closeSource{};
};

}  // namespace Features::StoreCoupons
