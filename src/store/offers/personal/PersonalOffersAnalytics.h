#pragma once
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"
#include "common/time/ITimeService.h"
#include "store/offers/personal/PersonalOfferData.h"

namespace Features::Offers {

class PersonalOffersAnalytics : public Object {
 public:
  PersonalOffersAnalytics(Ref<Common::IAnalyticsStream> stream, Ref<Common::CommonEventFactory> events,
                          Ref<Common::ITimeService> time)
      : _stream(std::move(stream)), _events(std::move(events)), _time(std::move(time)) {}

  void PersonalOfferTriggerProcessed(double startTime, PersonalOfferTriggerResult result) const;
  /// Where the request itself has failed, the status is Undefined and the offer empty.
  void PersonalOfferTriggerFailed(LoadingPersonalOfferStatus status, const TriggerPersonalOfferPayload& trigger,
                                  const OfferInfo& offer) const;
  void PersonalOfferGetActiveOfferFailed(LoadingPersonalOfferStatus status, const OfferInfo& offer) const;
  void PersonalOfferStartTransactionFailed(const std::string& offerId, std::int64_t attributeId) const;
  void PersonalOfferPopupOpen(const OfferInfo& offer) const;
  void BadgeClicked(const OfferInfo& offer) const;
  void PersonalOfferConsumed(const Payments::PurchasingResultDescription& purchase, const OfferInfo& offer) const;

 private:
  EventStream::Event FillTimeToEndFields(EventStream::Event event, const OfferInfo& offer) const;
  void SendInconsistentProductWithPackage(const OfferInfo& offer, PersonalOfferTrigger trigger) const;

  Ref<Common::IAnalyticsStream> _stream;
  Ref<Common::CommonEventFactory> _events;
  Ref<Common::ITimeService> _time;
};

}  // namespace Features::Offers
