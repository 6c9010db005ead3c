#include "localservices/PaymentPages.h"

#include <charconv>
#include <cmath>

#include "localservices/Bonuses.h"

namespace LocalServices {

static constexpr int kAreaPageType = 68, kFreeCurrency = 10000;
/// The price of a level for which the pages write their credits.
static constexpr int kPlainLevelPrice = 1000;

std::int64_t OnlyNumber(const std::vector<std::string>& values, const std::string& name) {
  std::int64_t number = 0;
  if (values.size() == 1) {
    auto* last = values[0].data() + values[0].size();
    auto [end, failure] = std::from_chars(values[0].data(), last, number);
    if (failure == std::errc() && end == last) return number;
  }
  throw Refusal::Complaint(name + " is not one number");
}

PaymentPages::PaymentPages(const Backend& backend) : _backend(backend), _products(backend.Content("products")) {
  for (auto& name : backend.ContentNames("pages")) _pages.push_back(&backend.Content("pages/" + name));
}

void PaymentPages::Check() const {
  for (auto* page : _pages) {
    for (auto& option : page->at("options")) OptionOf(*page, option, kPlainLevelPrice);
  }
}

/// An option is written as its "product" (none: it is free), the "credits" at the plain level price with their
/// "bonus" in percent, and other "goods" by SKU, each an amount or its whole data.
Json PaymentPages::OptionOf(const Json& page, const Json& written, int levelPrice) const {
  auto bundle = Json::array();
  if (written.contains("credits")) {
    int bonus = written.value("bonus", 0);
    auto plain = std::llround(written.at("credits").get<double>() * levelPrice / kPlainLevelPrice);
    Json data = {
        {"amount", plain * (100 + bonus) / 100}, {"quantityWithoutDiscount", plain}, {"discountPercentage", bonus}};
    bundle.push_back({{"skuId", 0}, {"skuData", data}});
  }
  auto goods = written.value("goods", Json::object());
  for (auto& [sku, data] : goods.items()) {
    bundle.push_back({{"skuId", std::stoi(sku)}, {"skuData", data.is_object() ? data : Json{{"amount", data}}}});
  }
  std::string product = written.value("product", "");
  int optionId = written.at("optionId");
  return {{"optionId", optionId},
          {"cost", product.empty() ? Json(0) : _products.at(product).at("price")},
          {"currencyId", product.empty() ? kFreeCurrency : 0},
          {"mobileProductName", product},
          {"pageAttributeId", page.at("pageId").get<int>() * 100 + optionId},
          {"paymentTypeId", 1},
          {"bundle", bundle},
          {"additionalData", written.value("additionalData", Json())}};
}

Json PaymentPages::OnWire(Call& call, Json page) const {
  int levelPrice = _backend.LevelPrice(call);
  for (auto& option : page.at("options")) option = OptionOf(page, option, levelPrice);
  for (auto& adjust : _backend.PageAdjusters) adjust(call, page);
  return page;
}

Json PaymentPages::Find(Call& call, const char* member, std::int64_t value) const {
  for (const Json& page : All(call)) {
    if (page.at(member) == value) return page;
  }
  return nullptr;
}

bool PaymentPages::IsShelfRaised(Call& call) const {
  return Find(call, "pageTypeId", kShopPageType).at("options").at(0).contains("couponId");
}

static void AddPromotionArea(Backend& backend, const PaymentPages& pages) {
  const Json config = backend.Content("shop_area");
  auto offersLeft = [config](Call& call) { return call.Load("areaOffersLeft", config.at("offerLimit")).get<int>(); };
  backend.Get("brm-purchase-monetization-area/public/config/monetization_area_v2", [=](Call& call) -> Json {
    return {{"config", config}, {"availableOffersCount", pages.IsShelfRaised(call) ? 0 : offersLeft(call)}};
  });
  backend.PurchaseListeners.push_back([=](Call& call, const Json& transaction) {
    if (transaction.at("pageTypeId") == kAreaPageType) call.Save("areaOffersLeft", std::max(offersLeft(call) - 1, 0));
  });
}

static void AddFirstPurchaseBonus(Backend& backend) {
  backend.PurchaseListeners.push_back(
      [bonus = backend.Content("bonuses").at("first-purchase")](Call& call, const Json& transaction) {
        if (transaction.at("option").at("cost") == 0 || !call.Store.IsFirst(call.KeyOf("purchase"))) return;
        auto given = bonus;
        given["additionalData"]["transactionTicket"] = transaction.at("ticket");
        GiveBonus(call, given);
      });
}

void AddShop(Backend& backend) {
  PaymentPages pages(backend);
  pages.Check();  // a fault stops the start
  backend.Get("brm-payment-presentation-service/public/page", [pages](Call& call) {
    const char* member = call.Query("pageTypeId").empty() ? "pageId" : "pageTypeId";
    auto page = pages.Find(call, member, OnlyNumber(call.Query(member), member));
    if (page.is_null()) throw Refusal::Of("page_not_found", "There is no such page.");
    return page;
  });
  AddPromotionArea(backend, pages);
  AddFirstPurchaseBonus(backend);
}

}  // namespace LocalServices
