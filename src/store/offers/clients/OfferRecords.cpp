#include "store/offers/clients/OfferRecords.h"

namespace Zeb::PersonalOffers {

void OfferInfo::Describe(Fields<OfferInfo>& f) {
  f("offerId", &OfferInfo::OfferId);
  f("assetId", &OfferInfo::AssetId);
  f("offerPriority", &OfferInfo::OfferPriority);
  f("timeToFinishInSec", &OfferInfo::TimeToFinishInSec);
  f("templateId", &OfferInfo::TemplateId);
  f("takeOrLeave", &OfferInfo::TakeOrLeave);
  f("paymentPageId", &OfferInfo::PaymentPageId);
  f("activeOptionId", &OfferInfo::ActiveOptionId);
  f("offerTypeId", &OfferInfo::OfferTypeId);
  f("triggerId", &OfferInfo::TriggerId);
  f("maxPurchaseCount", &OfferInfo::MaxPurchaseCount);
  f("currentPurchaseCount", &OfferInfo::CurrentPurchaseCount);
}

void BundleItem::Describe(Fields<BundleItem>& f) {
  f("skuId", &BundleItem::SkuId);
  f("skuData", &BundleItem::SkuData);
  f("discountPercentage", &BundleItem::DiscountPercentage);
  f("quantity", &BundleItem::Quantity);
  f("quantityWithoutDiscount", &BundleItem::QuantityWithoutDiscount);
}

void Bundle::Describe(Fields<Bundle>& f) {
  f("bundleId", &Bundle::BundleId);
  f("bundleItems", &Bundle::BundleItems);
}

void LocalPrice::Describe(Fields<LocalPrice>& f) {
  f("currency", &LocalPrice::Currency);
  f("value", &LocalPrice::Value);
}

void PaymentPageOption::Describe(Fields<PaymentPageOption>& f) {
  f("optionId", &PaymentPageOption::OptionId);
  f("currencyId", &PaymentPageOption::CurrencyId);
  f("paymentTypeId", &PaymentPageOption::PaymentTypeId);
  f("cost", &PaymentPageOption::Cost);
  f("oldCost", &PaymentPageOption::OldCost);
  f("totalRewards", &PaymentPageOption::TotalRewards);
  f("mobileProductName", &PaymentPageOption::MobileProductName);
  f("srPoints", &PaymentPageOption::SrPoints);
  f("pageAttributeId", &PaymentPageOption::PageAttributeId);
  f("defaultOption", &PaymentPageOption::DefaultOption);
  f("bundle", &PaymentPageOption::Bundle);
  f("localPrice", &PaymentPageOption::LocalPrice);
  f("additionalData", &PaymentPageOption::AdditionalData);
}

void BuyDialogConfiguration::Describe(Fields<BuyDialogConfiguration>& f) {
  f("imageUrl", &BuyDialogConfiguration::ImageUrl);
  f("title", &BuyDialogConfiguration::Title);
  f("description", &BuyDialogConfiguration::Description);
}

void LocalizedArtResponse::Describe(Fields<LocalizedArtResponse>& f) {
  f("buyButtonUrl", &LocalizedArtResponse::BuyButtonUrl);
  f("tierIconUrl", &LocalizedArtResponse::TierIconUrl);
  f("closeButtonUrl", &LocalizedArtResponse::CloseButtonUrl);
  f("radioButtonUrl", &LocalizedArtResponse::RadioButtonUrl);
  f("quickBuyBackgroundUrl", &LocalizedArtResponse::QuickBuyBackgroundUrl);
  f("backgroundUrl", &LocalizedArtResponse::BackgroundUrl);
  f("newBackgroundUrl", &LocalizedArtResponse::NewBackgroundUrl);
  f("size", &LocalizedArtResponse::Size);
  f("boosterBoxUrl", &LocalizedArtResponse::BoosterBoxUrl);
  f("assetId", &LocalizedArtResponse::AssetId);
}

void PaymentPage::Describe(Fields<PaymentPage>& f) {
  f("pageId", &PaymentPage::PageId);
  f("pageTypeId", &PaymentPage::PageTypeId);
  f("dialogConfiguration", &PaymentPage::DialogConfiguration);
  f("localizedImagesUrls", &PaymentPage::LocalizedImagesUrls);
  f("statusChangeTs", &PaymentPage::StatusChangeTs);
  f("status", &PaymentPage::Status);
  f("options", &PaymentPage::Options);
  f("tierMultiplier", &PaymentPage::TierMultiplier);
  f("paymentAdditionalData", &PaymentPage::PaymentAdditionalData);
}

void Offer::Describe(Fields<Offer>& f) {
  f.Base<OfferInfo>();
  f("paymentPage", &Offer::PaymentPage);
}

void OfferTypeConfig::Describe(Fields<OfferTypeConfig>& f) {
  f("name", &OfferTypeConfig::Name);
  f("featureId", &OfferTypeConfig::FeatureId);
  f("maxActiveOffersNumber", &OfferTypeConfig::MaxActiveOffersNumber);
  f("freezableOffer", &OfferTypeConfig::FreezableOffer);
}

void TriggerConfig::Describe(Fields<TriggerConfig>& f) {
  f("triggerId", &TriggerConfig::TriggerId);
  f("triggerParams", &TriggerConfig::TriggerParams);
}

void Template::Describe(Fields<Template>& f) {
  f("templateId", &Template::TemplateId);
  f("priority", &Template::Priority);
  f("updatedBy", &Template::UpdatedBy);
  f("upsellTemplateId", &Template::UpsellTemplateId);
  f("offerName", &Template::OfferName);
  f("statusName", &Template::StatusName);
  f("assetId", &Template::AssetId);
  f("startTs", &Template::StartTs);
  f("endTs", &Template::EndTs);
  f("updatedTs", &Template::UpdatedTs);
  f("triggerIds", &Template::TriggerIds);
  f("paymentPageIds", &Template::PaymentPageIds);
  f("triggerConfigs", &Template::TriggerConfigs);
  f("paymentPageId", &Template::PaymentPageId);
  f("offerTypeId", &Template::OfferTypeId);
  f("durationInSeconds", &Template::DurationInSeconds);
  f("cooldownInSeconds", &Template::CooldownInSeconds);
  f("maxTransactionCount", &Template::MaxTransactionCount);
  f("maxImpressionCount", &Template::MaxImpressionCount);
  f("maxPurchaseCount", &Template::MaxPurchaseCount);
  f("forced", &Template::Forced);
  f("takeOrLeave", &Template::TakeOrLeave);
  f("userIds", &Template::UserIds);
  f("parentTemplatesIds", &Template::ParentTemplatesIds);
}

void TemplatesResponse::Describe(Fields<TemplatesResponse>& f) { f("templates", &TemplatesResponse::Templates); }

void Trigger::Describe(Fields<Trigger>& f) {
  f("triggerId", &Trigger::TriggerId);
  f("cooldownInSeconds", &Trigger::CooldownInSeconds);
  f("activeOffersTriggerLimit", &Trigger::ActiveOffersTriggerLimit);
  f("triggerName", &Trigger::TriggerName);
  f("active", &Trigger::Active);
}

void TriggersResponse::Describe(Fields<TriggersResponse>& f) { f("triggers", &TriggersResponse::Triggers); }

}  // namespace Zeb::PersonalOffers
