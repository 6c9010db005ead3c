/*
 * Turns payment options and transactions into ShopProduct records, and answers what screens ask of
 * one: its goods, its price text, whether it is a bundle or still the same bargain. Both
 * ConvertToProduct overloads parse each reward's JSON into AdditionalSkuDataDto and pass it to
 * FillShopProduct, which finds the target field through kSkuFields or a special branch. Display
 * reads a second table, kShownGoods, so a new kind of goods that should be both filled and shown
 * needs a row in each.
 */
#include "store/purchase/api/ShopProductExtensions.h"

#include <cstdio>

#include "common/finance/RewardConversion.h"
#include "common/numbers/ScientificNotation.h"
#include "common/player/purchases/ShopProducts.h"
#include "common/rewards/Rounding.h"
#include "net/payments/PaymentPages.h"
#include "net/payments/TransactionRecords.h"

namespace Features::Payments {

using Common::SkuId;

namespace {

/// The data of one reward; which members count depends on its kind.
struct AdditionalSkuDataDto {
  std::int64_t Amount = 0, DecoId = 0, Duration = 0, QuantityWithoutDiscount = 0;
  std::int32_t DiscountPercentage = 0;
  std::vector<Common::PaybackPercentConfig> Paybacks;
  Ref<Common::PaybackAnalytics> Analytics;
  std::vector<Common::LevelMultiplierData> LevelMultipliers;

  static void Describe(Fields<AdditionalSkuDataDto>& f) {
    using T = AdditionalSkuDataDto;
    f("amount", &T::Amount);
    f("decoId", &T::DecoId);
    f("duration", &T::Duration);
    f("discountPercentage", &T::DiscountPercentage);
    f("quantityWithoutDiscount", &T::QuantityWithoutDiscount);
    f("paybacks", &T::Paybacks);
    f("analytics", &T::Analytics);
    f("levelMultipliers", &T::LevelMultipliers);
  }
};

struct MultiplierDetails {
  double PromoCode = 0;
  static void Describe(Fields<MultiplierDetails>& f) { f("promoCode", &MultiplierDetails::PromoCode); }
};

// Says which product field a reward fills and which member of its data holds the value; Amount
// unless the row names another.
struct SkuField {
  SkuId Sku;
  std::int64_t ShopProduct::* Field;
  std::int64_t AdditionalSkuDataDto::* Value = &AdditionalSkuDataDto::Amount;
};

// TurboHarvest takes a duration and the deco rows an id, not an amount. DecoItem and DecoCoupon
// write the same field, so with both in one product the later reward wins.
constexpr SkuField kSkuFields[] = {
    {SkuId::VipPoints, &ShopProduct::VipPoints},
    {SkuId::FreeUndo, &ShopProduct::FreeUndo},
    {SkuId::FreeRound, &ShopProduct::FreeRound},
    {SkuId::FreeRoundsMode2, &ShopProduct::FreeRoundsMode2},
    {SkuId::FreeRoundsMode3, &ShopProduct::FreeRoundsMode3},
    {SkuId::FreePlus5, &ShopProduct::FreePlus5},
    {SkuId::FreeWild, &ShopProduct::FreeWild},
    {SkuId::PowerUpRemoveCards, &ShopProduct::PowerUpRemoveCards},
    {SkuId::PowerUpClearPlayables, &ShopProduct::PowerUpClearPlayables},
    {SkuId::PowerUpWildDrop, &ShopProduct::PowerUpWildDrop},
    {SkuId::PowerUpRemoveCodeBreakers, &ShopProduct::PowerUpRemoveCodeBreakers},
    {SkuId::PowerUpRemoveBombs, &ShopProduct::PowerUpRemoveBombs},
    {SkuId::PowerUpRemoveValueChangers, &ShopProduct::PowerUpRemoveValueChangers},
    {SkuId::TurboHarvest, &ShopProduct::TurboHarvest, &AdditionalSkuDataDto::Duration},
    {SkuId::CropMasterExtraPicks, &ShopProduct::ExtraPicks},
    {SkuId::DiceQuestDice, &ShopProduct::DiceQuestDice},
    {SkuId::Gems, &ShopProduct::Gems},
    {SkuId::BenefitPoints, &ShopProduct::BenefitPoints},
    {SkuId::DecoCurrency, &ShopProduct::DecoCurrency},
    {SkuId::DecoItem, &ShopProduct::DecoItemId, &AdditionalSkuDataDto::DecoId},
    {SkuId::DecoCoupon, &ShopProduct::DecoItemId, &AdditionalSkuDataDto::DecoId},
    {SkuId::GoldenTicket, &ShopProduct::GoldenTicket},
};

// The goods that popups show, in this order. Others, such as Gems or DiceQuestDice, can be in a
// product without being listed here.
constexpr std::pair<Common::RewardSkuId, std::int64_t ShopProduct::*> kShownGoods[] = {
    {Common::RewardSkuId::Credits, &ShopProduct::Coins},
    {Common::RewardSkuId::FreePlus5, &ShopProduct::FreePlus5},
    {Common::RewardSkuId::FreeRoundsMode1, &ShopProduct::FreeRound},
    {Common::RewardSkuId::FreeUndo, &ShopProduct::FreeUndo},
    {Common::RewardSkuId::FreeWild, &ShopProduct::FreeWild},
    {Common::RewardSkuId::PowerUpRemoveCards, &ShopProduct::PowerUpRemoveCards},
    {Common::RewardSkuId::PowerUpClearPlayables, &ShopProduct::PowerUpClearPlayables},
    {Common::RewardSkuId::PowerUpWildDrop, &ShopProduct::PowerUpWildDrop},
    {Common::RewardSkuId::PowerUpRemoveBombs, &ShopProduct::PowerUpRemoveBombs},
    {Common::RewardSkuId::PowerUpRemoveValueChangers, &ShopProduct::PowerUpRemoveValueChangers},
    {Common::RewardSkuId::PowerUpRemoveCodeBreakers, &ShopProduct::PowerUpRemoveCodeBreakers},
};

// Looks at the first character only: null, an empty text, a quoted text or leading white space all
// count as no object.
bool IsJsonObject(const JsonText& value) { return value.Text.starts_with('{'); }

/// What comes as an object, or as a text that holds one. Empty without either.
std::string ObjectIn(const JsonText& value) {
  // A quoted text is unpacked once: "{\"amount\":5}" becomes {"amount":5}. Anything else is passed
  // on as it came.
  return value.Text == "null" || value.Text.starts_with('"') ? ParseJson<std::string>(value.Text) : value.Text;
}

void FillCoinsParams(ShopProduct& product, std::int64_t coins, std::int64_t withoutDiscount, std::int32_t percentage) {
  product.Coins = coins;
  product.CoinsWithoutDiscount = withoutDiscount;
  product.CoinsDiscountPercentage = percentage;
}

// Values are assigned, not added up: two FreeWild rewards of 3 and 2 leave 2. A kind that has
// neither a row nor a branch changes nothing.
void FillShopProduct(ShopProduct& product, SkuId sku, const AdditionalSkuDataDto& data) {
  if (auto row = std::ranges::find(kSkuFields, sku, &SkuField::Sku); row != std::end(kSkuFields)) {
    product.*row->Field = data.*row->Value;
  } else if (sku == SkuId::Credits && data.Amount != 0) {
    // Credits with no amount are left alone here, so that the transaction overload can fill them
    // from the bundle's own quantities.
    FillCoinsParams(product, data.Amount, data.QuantityWithoutDiscount, data.DiscountPercentage);
  } else if (sku == SkuId::HelpingHand) {
    product.LevelMultipliers = data.LevelMultipliers;
  } else if (sku == SkuId::Payback) {
    product.Payback = std::make_shared<Common::PaybackDenominationConfig>();
    product.Payback->Duration = data.Duration;
    product.Payback->Paybacks = data.Paybacks;
    product.Payback->Analytics = data.Analytics;
  }
}

// PromoCodeMultiplier keeps the first positive value, whatever its reward; PromoCodeCoinMultiplier
// follows the credits alone. With FreeWild at 1.5 and then Credits at 2, the product gets 1.5 and
// 2.
void FillProductMultipliers(ShopProduct& product, const Zeb::Payments::Bundle& reward) {
  if (!reward.Multipliers || !IsJsonObject(reward.Multipliers->MultiplierDetails)) return;
  double multiplier = ParseJson<MultiplierDetails>(reward.Multipliers->MultiplierDetails.Text).PromoCode;
  // Zero is also what a missing promoCode leaves, so it means no multiplier.
  if (multiplier <= 0) return;
  if (product.PromoCodeMultiplier <= 0) product.PromoCodeMultiplier = multiplier;
  if (SkuId(reward.SkuId) == SkuId::Credits) product.PromoCodeCoinMultiplier = multiplier;
}

}  // namespace

// Builds the product for sale from a page's option. PaymentPageId is not among the fields assigned
// here, though a purchase that looks at the page first reads it.
Ref<ShopProduct> ConvertToProduct(const Zeb::Payments::Option& option, ShopProductsGroupType groupType) {
  auto product = Common::CreateProduct(groupType, GetIndexByGroupTypeAndOption(groupType, option.OptionId), 1, {});
  product->Origin = Common::ShopProductOrigin::ZEB_PAYMENTS;
  product->PaymentPageOptionId = option.OptionId;
  product->PaymentPageAttributeId = option.PageAttributeId;
  product->EstimatedCostInUsd = option.Cost;
  product->ProductName = option.MobileProductName;
  product->CurrencyId = option.CurrencyId;
  if (IsJsonObject(option.AdditionalData)) {
    product->AdditionalData = ParseJson<Ref<Common::PaymentPageOptionAdditionalDataData>>(option.AdditionalData.Text);
  }
  for (auto& reward : option.Bundle) {
    // A reward without an object is skipped whole, its multiplier included.
    if (!IsJsonObject(reward.SkuData)) continue;
    FillShopProduct(*product, SkuId(reward.SkuId), ParseJson<AdditionalSkuDataDto>(reward.SkuData.Text));
    FillProductMultipliers(*product, reward);
  }
  return product;
}

AdditionalDataDto GetAdditionalData(const Zeb::Payments::PaymentPage& page) {
  auto data = ObjectIn(page.AdditionalData);
  return data.empty() ? AdditionalDataDto() : ParseJson<AdditionalDataDto>(data);
}

// Rebuilds a product from a transaction. Without details the answer is a blank product, never
// null. No group is assigned here, since nothing read from the transaction names one.
Ref<ShopProduct> ConvertToProduct(const Zeb::Payments::TransactionInfo& transactionInfo) {
  auto product = std::make_shared<ShopProduct>();
  auto& details = transactionInfo.Details;
  if (!details) return product;
  product->Origin = Common::ShopProductOrigin::ZEB_PAYMENTS;
  product->PaymentPageOptionId = details->PaymentOptionId;
  product->PaymentPageAttributeId = details->PaymentPageAttributeId;
  product->PaymentPageId = details->PaymentPageId;
  product->EstimatedCostInUsd = details->Cost;
  for (auto& [sku, info] : details->BundleDetails) {
    auto text = ObjectIn(info.AdditionalData);
    if (text.empty()) continue;
    auto data = ParseJson<AdditionalSkuDataDto>(text);
    FillShopProduct(*product, SkuId(sku), data);
    // The reward's own data comes first; quantity and discount of the bundle entry serve only when
    // that data has no amount.
    if (SkuId(sku) == SkuId::Credits && data.Amount == 0) {
      // Converting a double outside the range of int32 is undefined, so it is clamped before the
      // cast. The fraction is dropped: 12.7 becomes 12.
      auto percentage = std::int32_t(std::clamp<double>(info.SaleDiscount, INT32_MIN, INT32_MAX));
      FillCoinsParams(*product, info.Quantity, info.QuantityWithoutDiscount, percentage);
    }
  }
  return product;
}

Common::ShopProductIndex GetIndexByGroupTypeAndOption(ShopProductsGroupType groupType, std::int32_t optionId) {
  using Index = Common::ShopProductIndex;
  using enum ShopProductsGroupType;
  switch (groupType) {
    case ONLINE_OFFER: return Index::ONLINE_OFFER;
    case REGULAR_SHOP:
    // In these shops the option id is itself the index, so option 7 gives Index(7). Other groups
    // have one index for all their options, and only PaymentPageOptionId tells those apart.
    case PROMO_SHOP: return Index(optionId);
    case LUCKY_WHEEL: return Index::LUCKY_WHEEL;
    case PIGGY: return Index::PIGGY;
    case DYNAMIC_SHOP:
    case MONETIZATION_AREA: return Index::DYNAMIC_STORE_PACK;
    case DICE_QUEST: return Index::DICE_QUEST;
    case UNDEFINED: return Index::UNDEFINED;
    default: return Index::UNUSED;
  }
}

bool IsBundlePack(const ShopProduct& product) {
  // Gems are asked for separately because kShownGoods lacks them. Coins take one entry of the
  // list, so more than one means further goods: coins with 2 FreeWild are a bundle, coins alone
  // are not.
  return ContainsCoins(product) && (product.Gems > 0 || GetRewardsForView(product).size() > 1);
}

Common::RewardList GetRewardsForView(const ShopProduct& product) {
  Common::RewardList rewards;
  for (auto [kind, field] : kShownGoods) {
    // Goods that the product lacks stay out of the list, so it can be empty.
    if (product.*field <= 0) continue;
    rewards.push_back(std::make_shared<Common::RewardWithAmount>(kind, Common::Saturate(product.*field)));
  }
  return rewards;
}

bool ShouldProductFromGroupBeConsumedAutomatically(const ShopProduct& product) {
  using enum ShopProductsGroupType;
  auto group = product.GroupType;
  // These three groups wait for their screen to consume the product. Any other group, UNDEFINED
  // included, answers true.
  return group != ONLINE_OFFER && group != DYNAMIC_SHOP && group != MONETIZATION_AREA;
}

std::string GetPriceText(const ShopProduct& product) {
  // The store's own text wins; the dollar estimate is used only without one, as "$4.99" for 4.99.
  return product.StoreCost.empty() ? "$" + FormatPrice(product.EstimatedCostInUsd) : product.StoreCost;
}

bool IsSameBargain(const ShopProduct& one, const ShopProduct& other) {
  // Prices are compared as shown, so 4.991 and 4.99 without store texts are equal. If only one
  // product has StoreCost, that text is compared with the other's dollar estimate.
  return GetPriceText(one) == GetPriceText(other) &&
         Common::GetRewardsDictionary(one) == Common::GetRewardsDictionary(other);
}

std::string FormatPrice(double amount) {
  char digits[32];
  // Rounds to two places, so 5 becomes "5.00". The size limit cuts off a number too long for the
  // buffer.
  std::snprintf(digits, sizeof digits, "%.2f", amount);
  std::string text = digits;
  if (auto point = text.find('.'); point != text.npos) {
    // The separator is put in as text and may be longer than one character; with a comma, 4.99
    // becomes "4,99".
    text.replace(point, 1, Common::ScientificNotation::CurrentSeparators().Decimal);
  }
  return text;
}

}  // namespace Features::Payments
