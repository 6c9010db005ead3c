#pragma once
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"
#include "store/shop/MonetizationArea.h"

namespace Features::Store {

/// The events of one visit to the shop. The impression begins it.
class StoreAnalytics : public Object {
 public:
  /// The indexes of the leftmost and the rightmost product that the player has seen.
  using Seen = std::pair<int, int>;

  StoreAnalytics(Ref<Common::IAnalyticsStream> stream, Ref<Common::CommonEventFactory> events)
      : _stream(std::move(stream)), _events(std::move(events)) {}

  void LogStoreImpression(const Payments::ShopProductsReceivedResultDescription& page,
                          const std::optional<MonetizationAreaData>& area, Common::PurchaseSourceType source);
  void LogStorePurchaseConsumed(const Payments::PurchasingResultDescription& purchase, int offerIndex, Seen seen) const;
  void LogStoreExit(Seen seen) const;

 private:
  EventStream::Event Begin(const char* name) const;
  std::int64_t MillisecondsInStore() const;

  Ref<Common::IAnalyticsStream> _stream;
  Ref<Common::CommonEventFactory> _events;
  std::string _appearanceId;
  std::int32_t _openStoreId = 0, _offersCount = 0;
  std::int64_t _segmentId = 0;
  Common::PurchaseSourceType _source = Common::PurchaseSourceType::UNDEFINED;
  double _storeOpenTime = 0;
};

}  // namespace Features::Store
