/*
 * Ties the JSON keys of a payment page's extra data to fields; the keys differ from the member
 * names, so renaming a member leaves the format unchanged.
 */
#include "store/purchase/api/PaymentRecords.h"

namespace Features::Payments {

void AdditionalDataDto::Describe(Fields<AdditionalDataDto>& f) {
  using T = AdditionalDataDto;
  f("openStore", &T::OpenStoreOptionId);
  f("segmentId", &T::SegmentId);
  f("promotionId", &T::PromotionId);
  f("promotionName", &T::PromotionName);
  f("assetBannerId", &T::AssetBannerId);
  f("savingsAmount", &T::SavingsAmount);
  f("extraCreditAmount", &T::ExtraCreditAmount);
  f("goodDeal", &T::IsGoodDeal);
}

}  // namespace Features::Payments
