#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "base/Fields.h"

// The records of the offers service.
namespace Zeb::PersonalOffers {

/// An offer that is open for the player.
struct OfferInfo {
  std::string OfferId, AssetId;
  std::optional<std::int64_t> OfferPriority, TimeToFinishInSec, TemplateId;
  std::optional<bool> TakeOrLeave;
  std::optional<std::int32_t> PaymentPageId, ActiveOptionId, OfferTypeId, TriggerId, MaxPurchaseCount,
      CurrentPurchaseCount;
  static void Describe(Fields<OfferInfo>& f);
};

// ---- The service also describes its pages, templates and triggers. No call of the game gets these.

struct BundleItem {
  std::optional<std::int32_t> SkuId;
  JsonText SkuData;
  std::optional<double> DiscountPercentage;
  std::optional<std::int64_t> Quantity, QuantityWithoutDiscount;
  static void Describe(Fields<BundleItem>& f);
};

struct Bundle {
  std::optional<std::int64_t> BundleId;
  std::vector<BundleItem> BundleItems;
  static void Describe(Fields<Bundle>& f);
};

struct LocalPrice {
  std::string Currency;
  std::optional<double> Value;
  static void Describe(Fields<LocalPrice>& f);
};

struct PaymentPageOption {
  std::optional<std::int32_t> OptionId, CurrencyId, PaymentTypeId;
  std::optional<double> Cost, OldCost, TotalRewards;
  std::string MobileProductName;
  std::optional<std::int64_t> SrPoints, PageAttributeId;
  std::optional<bool> DefaultOption;
  std::optional<PersonalOffers::Bundle> Bundle;
  std::optional<PersonalOffers::LocalPrice> LocalPrice;
  JsonText AdditionalData;
  static void Describe(Fields<PaymentPageOption>& f);
};

struct BuyDialogConfiguration {
  std::string ImageUrl, Title, Description;
  static void Describe(Fields<BuyDialogConfiguration>& f);
};

struct LocalizedArtResponse {
  std::string BuyButtonUrl, TierIconUrl, CloseButtonUrl, RadioButtonUrl, QuickBuyBackgroundUrl, BackgroundUrl,
      NewBackgroundUrl, Size, BoosterBoxUrl;
  std::optional<std::int64_t> AssetId;
  static void Describe(Fields<LocalizedArtResponse>& f);
};

struct PaymentPage {
  std::optional<std::int32_t> PageId, PageTypeId;
  std::optional<BuyDialogConfiguration> DialogConfiguration;
  std::optional<LocalizedArtResponse> LocalizedImagesUrls;
  std::optional<std::int64_t> StatusChangeTs;
  std::string Status;
  std::vector<PaymentPageOption> Options;
  std::optional<double> TierMultiplier;
  JsonText PaymentAdditionalData;
  static void Describe(Fields<PaymentPage>& f);
};

struct Offer : OfferInfo {
  std::optional<PersonalOffers::PaymentPage> PaymentPage;
  static void Describe(Fields<Offer>& f);
};

struct OfferTypeConfig {
  std::string Name, FeatureId;
  std::optional<std::int32_t> MaxActiveOffersNumber;
  std::optional<bool> FreezableOffer;
  static void Describe(Fields<OfferTypeConfig>& f);
};

struct TriggerConfig {
  std::optional<std::int32_t> TriggerId;
  std::vector<std::string> TriggerParams;
  static void Describe(Fields<TriggerConfig>& f);
};

struct Template {
  std::optional<std::int64_t> TemplateId, Priority, UpdatedBy, UpsellTemplateId;
  std::string OfferName, StatusName, AssetId, StartTs, EndTs, UpdatedTs;
  std::vector<std::optional<std::int32_t>> TriggerIds, PaymentPageIds;
  std::vector<TriggerConfig> TriggerConfigs;
  std::optional<std::int32_t> PaymentPageId, OfferTypeId, DurationInSeconds, CooldownInSeconds, MaxTransactionCount,
      MaxImpressionCount, MaxPurchaseCount;
  std::optional<bool> Forced, TakeOrLeave;
  std::vector<std::optional<std::int64_t>> UserIds, ParentTemplatesIds;
  static void Describe(Fields<Template>& f);
};

struct TemplatesResponse {
  std::vector<Template> Templates;
  static void Describe(Fields<TemplatesResponse>& f);
};

struct Trigger {
  std::optional<std::int32_t> TriggerId, CooldownInSeconds, ActiveOffersTriggerLimit;
  std::string TriggerName;
  std::optional<bool> Active;
  static void Describe(Fields<Trigger>& f);
};

struct TriggersResponse {
  std::vector<Trigger> Triggers;
  static void Describe(Fields<TriggersResponse>& f);
};

}  // namespace Zeb::PersonalOffers
