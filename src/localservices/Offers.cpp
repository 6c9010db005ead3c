#include <algorithm>
#include <memory>

#include "localservices/Backend.h"
#include "localservices/PaymentPages.h"

namespace LocalServices {
namespace {

/// The offers of offers.json, one at a time. A trigger opens the first that names it and has had its rest. A purchase
/// ends the offer, or moves a rolling one on to its next option.
class OffersService {
 public:
  explicit OffersService(Backend& backend)
      : _backend(backend), _pages(backend), _templates(backend.Content("offers")) {}

  static Json Active(Call& call) {
    auto offer = OpenOffer(call);
    if (offer.is_null()) return Json::array();
    auto info = offer.at("info");
    info["timeToFinishInSec"] = (offer.at("end").get<Time>() - call.Now) / kSecond;
    return Json::array({info});
  }

  Json Trigger(Call& call) const {
    auto trigger = OnlyNumber(call.PathValues, "the trigger");
    OnlyNumber(call.Query("activeOffersTriggerLimit"), "activeOffersTriggerLimit");
    constexpr int kBackToLobby = 7;
    bool hasPlayed = call.Load(kPlayedKey, 0).get<Time>() > call.Now - kHour;  // nobody wants an offer before a level
    if (!OpenOffer(call).is_null()) return Active(call);  // a client that has started offline doesn't know it yet
    if ((trigger == kBackToLobby && !hasPlayed) || _pages.IsShelfRaised(call)) return Json::array();
    for (auto& each : _templates) {
      auto& triggers = each.at("triggers");
      auto restKey = "offers/rest/" + each.at("templateId").dump();
      bool isDue =
          _backend.LevelOf(call) >= each.at("fromLevel").get<int>() && call.Load(restKey, 0).get<Time>() <= call.Now;
      if (!isDue || !std::count(triggers.begin(), triggers.end(), trigger)) continue;

      Time end = call.Now + each.at("hours").get<int>() * kHour;
      Json info = {{"offerId", each.at("templateId").dump() + "-" + std::to_string(call.Now)},
                   {"templateId", each.at("templateId")},
                   {"offerTypeId", each.at("offerTypeId")},
                   {"paymentPageId", each.at("paymentPageId")},
                   {"triggerId", trigger}};
      if (each.at("offerTypeId") == kRolling) info["activeOptionId"] = 1;
      call.Save(kOpenKey, {{"info", info}, {"end", end}});
      call.Save(restKey, end + each.at("restHours").get<int>() * kHour);
      break;
    }
    return Active(call);
  }

  Json Purchase(Call& call) const {
    auto attributeId = OnlyNumber(call.Query("attributeId"), "attributeId");
    auto offer = OpenOffer(call);
    if (offer.is_null() || Json(call.Query("offerId")) != Json::array({offer["info"]["offerId"]})) {
      throw Refusal::Of("offer_expired", "This offer is not open.");
    }
    auto page = _pages.Find(call, "pageId", offer["info"]["paymentPageId"]);
    for (auto& option : page.at("options")) {
      if (option.at("pageAttributeId") != attributeId || !IsOnSale(offer, option)) continue;
      if (option.at("cost") != 0) return OpenTransaction(call, page, option);
      // Asking twice for a free option must not make two gifts.
      auto ticketKey = "ticket" + std::to_string(attributeId);
      if (!offer.contains(ticketKey)) offer[ticketKey] = OpenTransaction(call, page, option);
      call.Save(kOpenKey, offer);
      return offer[ticketKey];
    }
    throw Refusal::Of("option_not_on_sale", "This option is not on sale.");
  }

  static void OnLevelEnded(Call& call) { call.Save(kPlayedKey, call.Now); }

  void OnPurchase(Call& call, const Json& transaction) const {
    auto offer = OpenOffer(call);
    if (offer.is_null() || offer["info"]["paymentPageId"] != transaction.at("pageId")) return;
    if (!IsOnSale(offer, transaction.at("option"))) return;
    auto& info = offer["info"];
    auto options = _pages.Find(call, "pageId", info["paymentPageId"]).at("options").size();
    if (info.value("activeOptionId", options) < options) {
      info["activeOptionId"] = info["activeOptionId"].get<int>() + 1;
    } else {
      offer = nullptr;
    }
    call.Save(kOpenKey, offer);
  }

 private:
  static constexpr auto kOpenKey = "offers/open", kPlayedKey = "offers/played";
  static constexpr int kRolling = 3;

  /// Null where there is none.
  static Json OpenOffer(Call& call) {
    auto offer = call.Load(kOpenKey);
    return !offer.is_null() && offer.at("end").get<Time>() >= call.Now + kSecond ? offer : Json();
  }

  static bool IsOnSale(const Json& offer, const Json& option) {
    return offer.at("info").value("activeOptionId", option.at("optionId")) == option.at("optionId");
  }

  Backend& _backend;
  PaymentPages _pages;
  Json _templates;
};

}  // namespace

void AddOffers(Backend& backend) {
  auto service = std::make_shared<OffersService>(backend);
  backend.Get("OffersService/public/v3/activeOffers", OffersService::Active);
  backend.Post("OffersService/public/v3/trigger/{}", [=](Call& call) { return service->Trigger(call); });
  backend.Post("OffersService/public/v3/purchase", [=](Call& call) { return service->Purchase(call); });
  backend.OnEvent(Stream::Client, "level_ended", [](Call& call, const Json&) { OffersService::OnLevelEnded(call); });
  backend.PurchaseListeners.push_back(
      [=](Call& call, const Json& transaction) { service->OnPurchase(call, transaction); });
}

}  // namespace LocalServices
