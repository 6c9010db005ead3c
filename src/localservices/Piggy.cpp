// The piggy bank. An appearance begins when the player asks for one, with savings that are worth its price, and fills
// by a share of each level's payout. A bought piggy is followed by the next one at once, one that has run out after a
// nap. Its amounts are written in levels, by what the player's latest one costs.

#include <cmath>

#include "localservices/Backend.h"
#include "localservices/Calendar.h"

namespace LocalServices {

namespace {
class PiggyService {
 public:
  explicit PiggyService(Backend& backend) : _backend(backend), _rules(backend.Content("piggy")) {}

  Json Status(Call& call) const {
    auto piggy = call.Load("piggy");
    if (piggy.is_null() || call.Now >= piggy.at("endTs").get<Time>() + Rule("napHours") * kHour) piggy = Begin(call);
    piggy.erase("cap");
    piggy["hadActive"] = true;
    piggy["paymentPageTypeId"] = kPageType;
    piggy["freemium"] = {{"available", IsAwake(call, piggy) && AreFreeCreditsReady(call)}};
    return piggy;
  }

  /// The end of a level comes as an event and as a question for the new balance. Whichever is first counts.
  Json AddLevel(Call& call, const std::string& id, std::int64_t payout) const {
    auto piggy = call.Load("piggy");
    if (IsAwake(call, piggy) && payout > 0 && call.Store.IsFirst(call.KeyOf("piggy-level/" + id))) {
      std::int64_t cap = piggy.at("cap"), balance = piggy.at("balance");
      piggy["balance"] = balance = std::min(cap, balance + payout * Rule("sharePercent") / 100);
      piggy["capReached"] = balance == cap;
      SaveAndPush(call, piggy);
    }
    return {{"balance", piggy.is_null() ? Json(0) : piggy.at("balance")}};
  }

  Json Promotion(Call& call) const {
    return {{"assetBannerId", _rules.at("banner")}, {"goodDeal", IsGoodDeal(call.Load("piggy"))}};
  }

  /// The request carries no id. The credits are owed until the client reports their grant, so a client that has
  /// missed the answer gets it again.
  Json CollectFreeCredits(Call& call) const {
    if (IsAwake(call, call.Load("piggy")) && AreFreeCreditsReady(call)) {
      call.Save("piggy-freemium", call.Now);
      call.Save("piggy-freemium-owed", CreditsOf(call, "freeLevels"));
    }
    return {{"creditAmount", call.Load("piggy-freemium-owed", 0)}};
  }

  /// The product holds the savings, and a bonus on top of them.
  void AdjustPage(Call& call, Json& page) const {
    if (page.at("pageTypeId") != kPageType) return;
    auto piggy = call.Load("piggy");
    if (!IsAwake(call, piggy)) {
      page["options"] = Json::array();
      return;
    }
    std::int64_t savings = piggy.at("balance"), extra = savings * Rule("bonusPercent") / 100;
    page["additionalData"] = {{"savingsAmount", savings},
                              {"extraCreditAmount", extra},
                              {"goodDeal", IsGoodDeal(piggy)},
                              {"assetBannerId", _rules.at("banner")}};
    auto& option = page.at("options").at(0);
    option["appearanceId"] = piggy.at("appearanceId");
    option.at("bundle").push_back({{"skuId", 0}, {"skuData", {{"amount", savings + extra}}}});
  }

  void OnPurchase(Call& call, const Json& transaction) const {
    if (transaction.at("pageTypeId") != kPageType) return;
    auto piggy = call.Load("piggy");
    if (piggy.is_object() && piggy.at("appearanceId") == transaction.at("option").at("appearanceId")) Begin(call);
  }

 private:
  static constexpr int kPageType = 66;

  std::int64_t Rule(const char* name) const { return _rules.at(name); }
  std::int64_t CreditsOf(Call& call, const char* levels) const {
    return std::llround(_rules.at(levels).get<double>() * _backend.LevelPrice(call));
  }
  static bool IsAwake(const Call& call, const Json& piggy) { return piggy.is_object() && call.Now < piggy.at("endTs"); }
  static bool AreFreeCreditsReady(Call& call) { return call.Now >= call.Load("piggy-freemium", 0).get<Time>() + kDay; }
  bool IsGoodDeal(const Json& piggy) const {
    if (piggy.is_null()) return false;
    return piggy.at("balance").get<std::int64_t>() * 100 >=
           piggy.at("cap").get<std::int64_t>() * Rule("goodDealPercent");
  }

  Json Begin(Call& call) const {
    SettleRun(call, "piggy");
    auto run = CurrentRun(call, "piggy", int(Rule("days")));
    Json piggy = {{"startTs", run.Start},
                  {"endTs", run.End},
                  {"balance", CreditsOf(call, "firstLevels")},
                  {"capReached", false},
                  {"appearanceId", "piggy-" + call.UserId + "-" + std::to_string(run.Number)},
                  {"cap", CreditsOf(call, "fullLevels")}};
    SaveAndPush(call, piggy);
    return piggy;
  }

  void SaveAndPush(Call& call, Json piggy) const {
    call.Save("piggy", piggy);
    piggy.erase("cap");
    _backend.Pushes.Send(call, "brm-piggy-bank-service.balance-update", piggy);
  }

  Backend& _backend;
  Json _rules;
};
}  // namespace

void AddPiggy(Backend& backend) {
  const std::string path = "brm-piggy-bank-service/public/v1/";
  auto service = std::make_shared<PiggyService>(backend);
  backend.Get(path + "piggy", [=](Call& call) { return service->Status(call); });
  backend.Get(path + "piggy/promotion", [=](Call& call) { return service->Promotion(call); });
  backend.Post(path + "freemium/collect", [=](Call& call) { return service->CollectFreeCredits(call); });
  backend.Post(path + "piggy/new-balance", [=](Call& call) {
    auto& level = call.Body();
    if (!level.at("level").is_number() || !level.at("mode").is_number()) throw Refusal::Complaint("no level or mode");
    return service->AddLevel(call, level.at("id"), level.at("payout"));
  });
  backend.OnEvent(Stream::Game, "level_ended", [=](Call& call, const Json& event) {
    service->AddLevel(call, event.at("event_uid"), event.at("credits_gained"));
  });
  backend.OnEvent(Stream::Client, "balance_update", [](Call& call, const Json& event) {
    if (event.value("source_type", "") == "PiggyFreemium") call.Save("piggy-freemium-owed", 0);
  });
  backend.PageAdjusters.push_back([=](Call& call, Json& page) { service->AdjustPage(call, page); });
  backend.PurchaseListeners.push_back([=](Call& call, const Json& paid) { service->OnPurchase(call, paid); });
}

}  // namespace LocalServices
