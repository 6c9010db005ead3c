/*
 * Maps a single payment page from JSON and requests it by id, attribute, type or a list of ids.
 * The four calls differ in their query alone and share the address, the parsing and the check of
 * the status. The members common to all options are described once, in the base, for the batches
 * to use as well.
 */
#include "net/payments/PaymentPages.h"

namespace Zeb::Payments {

void MultipliersMetadata::Describe(Fields<MultipliersMetadata>& f) {
  f("baseAmount", &MultipliersMetadata::BaseAmount);
  f("multiplier", &MultipliersMetadata::Multiplier);
  f("multiplierDetails", &MultipliersMetadata::MultiplierDetails);
}

void Bundle::Describe(Fields<Bundle>& f) {
  f("skuId", &Bundle::SkuId);
  f("default", &Bundle::Default);
  f("skuData", &Bundle::SkuData);
  // The text is the name on the wire and differs from the member's, so the two can't be derived
  // from each other.
  f("multipliersMetadata", &Bundle::Multipliers);
}

void OptionBase::Describe(Fields<OptionBase>& f) {
  f("optionId", &OptionBase::OptionId);
  f("cost", &OptionBase::Cost);
  f("oldCost", &OptionBase::OldCost);
  f("currencyId", &OptionBase::CurrencyId);
  f("mobileProductName", &OptionBase::MobileProductName);
  f("mobileProductId", &OptionBase::MobileProductId);
  f("pageAttributeId", &OptionBase::PageAttributeId);
  f("paymentTypeId", &OptionBase::PaymentTypeId);
  f("additionalData", &OptionBase::AdditionalData);
}

void Option::Describe(Fields<Option>& f) {
  // Reads the shared members into the base part; this type adds just its bundle.
  f.Base<OptionBase>();
  f("bundle", &Option::Bundle);
}

void PaymentPage::Describe(Fields<PaymentPage>& f) {
  f("pageId", &PaymentPage::PageId);
  f("pageTypeId", &PaymentPage::PageTypeId);
  f("additionalData", &PaymentPage::AdditionalData);
  f("options", &PaymentPage::Options);
}

Task<PaymentPage> PaymentPageApiService::GetPaymentPageByIdAsync(std::int32_t pageId, bool restoreFromCache,
                                                                 CancellationToken token) {
  // The flag is sent in both cases, as "restore=True" or "restore=False", since a bool is never
  // left out of a query.
  return Get<PaymentPage>(Query().AppendArgument("pageId", pageId).AppendArgument("restore", restoreFromCache).Build(),
                          std::move(token));
}

Task<PaymentPage> PaymentPageApiService::GetPaymentPageByAttributeAsync(std::int32_t pageAttributeId,
                                                                        bool restoreFromCache,
                                                                        CancellationToken token) {
  return Get<PaymentPage>(
      Query().AppendArgument("pageAttributeId", pageAttributeId).AppendArgument("restore", restoreFromCache).Build(),
      std::move(token));
}

Task<PaymentPage> PaymentPageApiService::GetPaymentPageByTypeAsync(std::int32_t pageTypeId, CancellationToken token) {
  // No restore argument goes out here, nor with a list of ids, so the service is left to its own
  // default.
  return Get<PaymentPage>(Query().AppendArgument("pageTypeId", pageTypeId).Build(), std::move(token));
}

Task<PaymentPage> PaymentPageApiService::GetPaymentPageByIdsAsync(const std::vector<std::int32_t>& pageIds,
                                                                  CancellationToken token) {
  // The list repeats its key, {3, 5} giving "pageIds=3&pageIds=5". The answer is still read as one
  // page, unlike that of the batch service.
  return Get<PaymentPage>(Query().AppendArgument("pageIds", pageIds).Build(), std::move(token));
}

void PaymentPageApiService::CheckStatus(const Http::HttpResponse& response) const {
  // This must come before the general check, which would throw for a 400 with the plain text
  // "BadRequest". The other statuses are left to the base class, so its rules hold here too.
  if (response.StatusCode == 400) {
    throw Http::ApiResponseException(response, "Cannot resolve payment page due to invalid configurations");
  }
  ApiServiceBase::CheckStatus(response);
}

}  // namespace Zeb::Payments
