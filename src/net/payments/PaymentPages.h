#pragma once
#include "base/Fields.h"
#include "net/http/ApiServiceBase.h"

// A payment page is the server's list of what can be bought on one screen.
namespace Zeb::Payments {

struct MultipliersMetadata {
  std::optional<double> BaseAmount, Multiplier;
  JsonText MultiplierDetails;
  static void Describe(Fields<MultipliersMetadata>& f);
};

/// One reward of an option.
struct Bundle {
  std::int32_t SkuId = 0;
  bool Default = false;
  JsonText SkuData;
  std::optional<MultipliersMetadata> Multipliers;
  static void Describe(Fields<Bundle>& f);
};

/// What the options of single pages and of batches have in common.
struct OptionBase {
  std::int32_t OptionId = 0, CurrencyId = 0, PaymentTypeId = 0;
  double Cost = 0;  ///< US dollars
  std::optional<double> OldCost;
  std::string MobileProductName;  ///< the store's id of the product
  std::optional<std::int32_t> MobileProductId;
  std::int64_t PageAttributeId = 0;  ///< a transaction is opened for this
  JsonText AdditionalData;
  static void Describe(Fields<OptionBase>& f);
};

struct Option : OptionBase {
  std::vector<Payments::Bundle> Bundle;
  static void Describe(Fields<Option>& f);
};

struct PaymentPage {
  std::int32_t PageId = 0, PageTypeId = 0;
  JsonText AdditionalData;
  std::vector<Option> Options;
  static void Describe(Fields<PaymentPage>& f);
};

class PaymentPageApiService : public Http::ApiServiceBase {
 public:
  PaymentPageApiService(std::string serviceUrl, Ref<Http::IHttpService> http)
      : ApiServiceBase(std::move(serviceUrl), std::move(http)) {}

  Task<PaymentPage> GetPaymentPageByIdAsync(std::int32_t pageId, bool restoreFromCache, CancellationToken token);
  Task<PaymentPage> GetPaymentPageByAttributeAsync(std::int32_t pageAttributeId, bool restoreFromCache,
                                                   CancellationToken token);
  Task<PaymentPage> GetPaymentPageByTypeAsync(std::int32_t pageTypeId, CancellationToken token);
  Task<PaymentPage> GetPaymentPageByIdsAsync(const std::vector<std::int32_t>& pageIds, CancellationToken token);

 private:
  void CheckStatus(const Http::HttpResponse& response) const override;
  Http::UriQueryBuilder Query() const { return Http::UriQueryBuilder(CompleteUrl("page")); }
};

}  // namespace Zeb::Payments
