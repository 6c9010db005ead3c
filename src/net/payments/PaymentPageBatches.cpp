/*
 * Maps the answer with several payment pages from JSON and fetches it. Each Describe ties the
 * names on the wire to members, and the nested types are reached through their parents: pages hold
 * options, options hold rewards with their history. Both public calls end in one helper, which
 * builds the address.
 */
#include "net/payments/PaymentPageBatches.h"

namespace Zeb::Payments {

void MultiplierInfoResponse::Describe(Fields<MultiplierInfoResponse>& f) {
  f("multiplierName", &MultiplierInfoResponse::MultiplierName);
  f("multiplierValue", &MultiplierInfoResponse::MultiplierValue);
}

void MultiplierResponse::Describe(Fields<MultiplierResponse>& f) {
  // The wire uses this name twice, for the object inside a reward and again for the list in it:
  // {"multiplierResponse":{"multiplierResponse":[...]}}.
  f("multiplierResponse", &MultiplierResponse::Multipliers);
}

void BundleItem::Describe(Fields<BundleItem>& f) {
  f("skuId", &BundleItem::SkuId);
  f("data", &BundleItem::Data);
  f("baseAmount", &BundleItem::BaseAmount);
  f("multiplierResponse", &BundleItem::Multipliers);
}

void AppliedBenefit::Describe(Fields<AppliedBenefit>& f) {
  f("startDate", &AppliedBenefit::StartDate);
  f("endDate", &AppliedBenefit::EndDate);
  f("type", &AppliedBenefit::Type);
  f("multiplier", &AppliedBenefit::Multiplier);
  f("transformation", &AppliedBenefit::Transformation);
}

void SkuMetadata::Describe(Fields<SkuMetadata>& f) {
  f("initialSkuState", &SkuMetadata::InitialSkuState);
  f("appliedBenefits", &SkuMetadata::AppliedBenefits);
}

void BundleItemHistoryData::Describe(Fields<BundleItemHistoryData>& f) {
  f("latestSkuState", &BundleItemHistoryData::LatestSkuState);
  // The member is shorter than its name on the wire, so a renaming here must leave the text alone.
  f("skuMetadata", &BundleItemHistoryData::Metadata);
}

void LocalPrice::Describe(Fields<LocalPrice>& f) {
  f("currency", &LocalPrice::Currency);
  f("value", &LocalPrice::Value);
}

void ActivatedStoreCoupon::Describe(Fields<ActivatedStoreCoupon>& f) {
  f("couponActivationId", &ActivatedStoreCoupon::CouponActivationId);
}

void PageOption::Describe(Fields<PageOption>& f) {
  // Brings in the members shared with single pages, such as the cost and the product; without it
  // they would not be read.
  f.Base<OptionBase>();
  f("bundleId", &PageOption::BundleId);
  f("bundle", &PageOption::Bundle);
  f("localPrice", &PageOption::Price);
  f("activatedStoreCoupons", &PageOption::ActivatedStoreCoupons);
}

void BatchPaymentPage::Describe(Fields<BatchPaymentPage>& f) {
  f("pageId", &BatchPaymentPage::PageId);
  f("options", &BatchPaymentPage::Options);
  f("pageTypeId", &BatchPaymentPage::PageTypeId);
  f("paymentMethodId", &BatchPaymentPage::PaymentMethodId);
  f("additionalData", &BatchPaymentPage::AdditionalData);
}

void PaymentPageBatchResponse::Describe(Fields<PaymentPageBatchResponse>& f) {
  f("pages", &PaymentPageBatchResponse::Pages);
}

Task<PaymentPageBatchResponse> PaymentPageBatchApiService::GetBatch(const char* path, const char* name, const Ids& ids,
                                                                    CancellationToken token) {
  // The ids become one argument each, so {1, 2} gives "?pageTypeIds=1&pageTypeIds=2". An empty
  // list gives the bare path.
  return Get<PaymentPageBatchResponse>(Http::UriQueryBuilder(CompleteUrl(path)).AppendArgument(name, ids).Build(),
                                       std::move(token));
}

}  // namespace Zeb::Payments
