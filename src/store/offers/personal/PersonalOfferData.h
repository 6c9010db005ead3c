#pragma once
#include "presentation/flows/CommonRequests.h"
#include "store/offers/clients/OfferRecords.h"
#include "store/purchase/api/PaymentRecords.h"

namespace Features::Offers {

using Common::PersonalOfferTrigger;
using Zeb::PersonalOffers::OfferInfo;

enum class PersonalOfferType {
  Regular = 1,
  Decoy,    ///< several options, of which one is bought
  Rolling,  ///< its options are sold one after the other
};

/// An offer that is ready to be shown: its products and its look are there.
struct ActivePersonalOfferInfo {
  Offers::OfferInfo OfferInfo;          ///< its TimeToFinishInSec is written anew each second
  Payments::ShopProducts ShopProducts;  ///< by their option ids

  const std::string& Id() const { return OfferInfo.OfferId; }
  std::int64_t SecondsLeft() const { return OfferInfo.TimeToFinishInSec.value_or(0); }
  bool IsRolling() const { return OfferInfo.OfferTypeId == int(PersonalOfferType::Rolling); }
  /// The option of a rolling offer that is on sale, counted from 1.
  int ActiveOptionId() const { return OfferInfo.ActiveOptionId.value_or(1); }
};

using OfferRef = Ref<ActivePersonalOfferInfo>;

enum class LoadingPersonalOfferStatus {
  Undefined,
  Success,
  ProductReceivingFailed,
  PackageUpdateFailed,
  ValidationFailed
};

enum class PersonalOfferTriggerResult { NoOffer, Triggered, AnotherOfferIsActive, Failed };

/// A moment at which the server is asked for an offer, and the screen that it comes from.
struct TriggerPersonalOfferPayload {
  PersonalOfferTrigger Trigger = PersonalOfferTrigger::Undefined;
  Common::PurchaseSourceType PurchaseSourceType = Common::PurchaseSourceType::UNDEFINED;
  bool operator==(const TriggerPersonalOfferPayload&) const = default;
};

/// The player was charged, whether the goods have come or will.
inline bool IsSuccessfulPayment(Payments::PurchasingResult result) {
  return result == Payments::PurchasingResult::Rewarded || result == Payments::PurchasingResult::FailedWillBeRecovered;
}

}  // namespace Features::Offers
