/*
 * Declares the answer that holds several payment pages, and the client that asks for it by page or
 * by page type. The types nest from the response down to the multipliers of a reward, and each
 * describes its own level for the JSON reader.
 */
#pragma once
#include "net/payments/PaymentPages.h"

// Several payment pages in one answer, with the history of each reward.
namespace Zeb::Payments {

struct MultiplierInfoResponse {
  std::string MultiplierName;
  // Unset means that no value came, which a plain number could not tell from 0.
  std::optional<double> MultiplierValue;
  static void Describe(Fields<MultiplierInfoResponse>& f);
};

struct MultiplierResponse {
  std::vector<MultiplierInfoResponse> Multipliers;
  static void Describe(Fields<MultiplierResponse>& f);
};

// One state of a reward. The same type serves for the first and the latest state, so the two can
// be compared member by member.
struct BundleItem {
  std::int32_t SkuId = 0;
  JsonText Data;
  std::optional<double> BaseAmount;
  MultiplierResponse Multipliers;
  static void Describe(Fields<BundleItem>& f);
};

struct AppliedBenefit {
  // Either end can be missing on its own, so test each before use.
  std::optional<std::int64_t> StartDate, EndDate;
  std::string Type, Transformation;
  std::optional<double> Multiplier;
  static void Describe(Fields<AppliedBenefit>& f);
};

// Holds where a reward started and the benefits listed for it; the outcome is kept beside it, in
// LatestSkuState.
struct SkuMetadata {
  BundleItem InitialSkuState;
  std::vector<AppliedBenefit> AppliedBenefits;
  static void Describe(Fields<SkuMetadata>& f);
};

struct BundleItemHistoryData {
  BundleItem LatestSkuState;
  SkuMetadata Metadata;
  static void Describe(Fields<BundleItemHistoryData>& f);
};

struct LocalPrice {
  std::string Currency;
  std::optional<double> Value;
  static void Describe(Fields<LocalPrice>& f);
};

struct ActivatedStoreCoupon {
  std::string CouponActivationId;
  static void Describe(Fields<ActivatedStoreCoupon>& f);
};

// Differs from the option of a single page in its bundle, whose entries carry a history, and in
// the price and coupons added here.
struct PageOption : OptionBase {
  std::int64_t BundleId = 0;
  std::vector<BundleItemHistoryData> Bundle;
  // Test this before reading the currency, and then the value too, which can be unset by itself.
  std::optional<LocalPrice> Price;
  std::vector<ActivatedStoreCoupon> ActivatedStoreCoupons;
  static void Describe(Fields<PageOption>& f);
};

struct BatchPaymentPage {
  std::int32_t PageId = 0, PageTypeId = 0, PaymentMethodId = 0;
  std::vector<PageOption> Options;
  JsonText AdditionalData;
  static void Describe(Fields<BatchPaymentPage>& f);
};

struct PaymentPageBatchResponse {
  std::vector<BatchPaymentPage> Pages;
  static void Describe(Fields<PaymentPageBatchResponse>& f);
};

class PaymentPageBatchApiService : public Http::ApiServiceBase {
 public:
  using Ids = std::vector<std::int32_t>;
  PaymentPageBatchApiService(std::string serviceUrl, Ref<Http::IHttpService> http)
      : ApiServiceBase(std::move(serviceUrl), std::move(http)) {}

  Task<PaymentPageBatchResponse> GetPaymentPagesByPageIdsAsync(const Ids& pageIds, CancellationToken token) {
    return GetBatch("page/batch/byPageId", "pageIds", pageIds, std::move(token));
  }
  Task<PaymentPageBatchResponse> GetPaymentPagesByPageTypesAsync(const Ids& pageTypeIds, CancellationToken token) {
    return GetBatch("page/batch/byPageTypeId", "pageTypeIds", pageTypeIds, std::move(token));
  }

 private:
  // The name is the key in the query and has to fit the path. The address is built before the task
  // is returned, so the ids need not outlive the call.
  Task<PaymentPageBatchResponse> GetBatch(const char* path, const char* name, const Ids& ids, CancellationToken token);
};

}  // namespace Zeb::Payments
