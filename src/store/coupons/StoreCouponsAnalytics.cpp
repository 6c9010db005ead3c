#include "store/coupons/StoreCouponsAnalytics.h"

#include "common/analytics/EventFields.h"

namespace Features::StoreCoupons {

static constexpr auto kFeatureName = "promo_code";

void StoreCouponsAnalytics::SendClick(const char* impression) const {
  _use.Stream->SendAsync(_use.Events->CreateImpressionClick(kFeatureName, impression)
                             .With(Common::ImpressionEventFields::AppearanceId, _appearanceId));
}

void StoreCouponsAnalytics::SendActivateCouponClickedEvent() {
  _closeSource = PopupCloseSource::Activate;
  SendClick("promo_code_activate");
}

void StoreCouponsAnalytics::SendOpenPopupFromStoreClickedEvent() {
  _openSource = PopupOpenSource::Store;
  SendClick("promo_code_center_store");
}

void StoreCouponsAnalytics::SendOpenPopupFromLobbyClickedEvent() {
  _openSource = PopupOpenSource::Lobby;
  SendClick("promo_code_center_lobby");
}

void StoreCouponsAnalytics::SendClosePopupClickedEvent() {
  _closeSource = PopupCloseSource::ButtonClose;
  SendClick("promo_code_exit_popup_click");
}

void StoreCouponsAnalytics::SendCouponsCollectEvent() const {
  _use.Stream->SendAsync(_use.Events->CreateImpression(kFeatureName, "promo_code_collect")
                             .With(Common::ImpressionEventFields::AppearanceId, _appearanceId));
}

void StoreCouponsAnalytics::SendClosePopupEvent() const {
  constexpr const char* kOpenTexts[] = {"undefined", "lobby", "store", "inapp"};
  constexpr const char* kCloseTexts[] = {"undefined", "X", "go_to_store", "activate"};
  auto& coupons = _use.Provider->GetStoreCoupons();
  std::vector<std::int64_t> viewed;
  for (auto& coupon : coupons) {
    if (_use.Viewed->IsViewed(coupon)) viewed.push_back(coupon.CouponId);
  }
  _use.Stream->SendAsync(_use.Events->Create("promo_code_impression")
                             .With(Common::ImpressionEventFields::AppearanceId, _appearanceId)
                             .With("count_promo_code", int(coupons.size()))
                             .With("count_promo_code_viewed", int(viewed.size()))
                             .With("most_left_viewed", viewed.empty() ? 0 : viewed.front())
                             .With("most_right_viewed", viewed.empty() ? 0 : viewed.back())
                             .With("open_source", kOpenTexts[int(_openSource)])
                             .With("exit_click", kCloseTexts[int(_closeSource)])
                             .With("total_duration_in_center", int(_use.Time->GetCurrentTime() - double(_openedAt))));
}

}  // namespace Features::StoreCoupons
