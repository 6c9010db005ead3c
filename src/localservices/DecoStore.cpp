#include "localservices/DecoStore.h"

#include <algorithm>

#include "localservices/Backend.h"
#include "localservices/Calendar.h"
#include "localservices/Farm.h"

// The deco store sells the decorations that the farm's season has and the player hasn't. Ribbons are counted from the
// client's events. A purchase that comes again is refused, and so is a claim: both change nothing.

namespace LocalServices {

namespace {

constexpr int kEventDays = 14, kFewestItems = 3;
constexpr Time kShortestEvent = 3 * kDay, kTimeToPlace = kDay;  // before the farm's season ends
constexpr int kNoEvent = -102, kInvalidItem = -103, kLowBalance = -104, kForbidden = -105, kAlreadyCollected = -106;
enum Item { kPurchasable = 1, kPurchased, kClaimable, kInEvent, kClaimed };
enum Status { kNone, kActive, kExchange };

class DecoStoreService {
 public:
  explicit DecoStoreService(const Backend& backend)
      : _backend(backend), _content(backend.Content("deco_store")), _farm(backend.Content("farm")) {}

  Json State(Call& call) const { return Answer(call, Load(call)); }

  Json Purchase(Call& call) const {
    int decoId = call.Body().at("decoId").get<int>();
    auto event = Load(call);
    if (event.is_null()) throw Refusal::Of(kNoEvent, "There is no event");
    auto* item = Find(event, decoId);
    if (!item) throw Refusal::Of(kInvalidItem, "There is no such item");
    int state = (*item)["state"], cost = CostOf(decoId);
    if (HasEnded(call, event) || (state != kPurchasable && state != kClaimable))
      throw Refusal::Of(kForbidden, "The item isn't for sale");
    if (state == kPurchasable) {
      if (event["ribbons"].get<int>() < cost) throw Refusal::Of(kLowBalance, "Too few ribbons");
      event["ribbons"] = event["ribbons"].get<int>() - cost;
    }
    Own(call, event, *item);
    call.Save("deco", event);
    return Answer(call, event);
  }

  Json ClaimMilestone(Call& call) const {
    auto event = Load(call);
    if (event.is_null()) throw Refusal::Of(kNoEvent, "There is no event");
    auto& pending = event["pending"];
    auto found = std::find(pending.begin(), pending.end(), call.Body().at("id"));
    if (found == pending.end()) throw Refusal::Of(kAlreadyCollected, "No such prize waits");
    pending.erase(found);
    call.Save("deco", event);
    return nullptr;
  }

  Json ClaimExchange(Call& call) const {
    auto eventId = call.Body().at("eventId");
    auto event = Load(call);
    if (event.is_null() || event["run"] != eventId || event.contains("isExchanged"))
      throw Refusal::Of(kAlreadyCollected, "The event is closed");
    if (!HasEnded(call, event)) throw Refusal::Of(kForbidden, "The event runs");
    event["isExchanged"] = true;
    call.Save("deco", event);
    SettleRun(call, "deco");
    return nullptr;
  }

  /// The current event; null while none runs. One that has just ended is closed for sales.
  Json Load(Call& call) const {
    auto event = call.Load("deco");
    bool isOver = event.is_null() || event.contains("isExchanged");
    if (isOver) event = Begin(call);
    if (!event.is_null() && HasEnded(call, event) && !event.contains("granted")) {
      GrantCoupons(call, event);
      call.Save("deco", event);
    }
    return event;
  }

  static Json* Find(Json& event, int decoId) {
    for (auto& item : event["items"]) {
      if (item["id"] == decoId) return &item;
    }
    return nullptr;
  }

 private:
  const Json& EntryOf(int decoId) const { return _content.at("items").at(size_t(decoId % 100 - 1)); }
  int CostOf(int decoId) const { return EntryOf(decoId).value("cost", 0); }
  static bool HasEnded(const Call& call, const Json& event) { return call.Now >= event["end"].get<Time>(); }

  Json Begin(Call& call) const {
    auto season = CurrentFarmSeason(call, _farm);
    if (season.IsOver || season.End < call.Now + kShortestEvent) return nullptr;
    auto items = Json::array();
    for (size_t i = 1; i <= _content.at("items").size(); ++i) {
      int decoId = 100 * season.Id + int(i);
      bool isOwned =
          std::find(season.Decorations.begin(), season.Decorations.end(), decoId) != season.Decorations.end();
      if (!isOwned)
        items.push_back({{"id", decoId}, {"state", EntryOf(decoId).contains("event") ? kInEvent : kPurchasable}});
    }
    if (items.size() < kFewestItems) return nullptr;
    auto run = CurrentRun(call, "deco", kEventDays);
    Json event{{"run", run.Number},
               {"collection", season.Id},
               {"end", std::min(run.End, season.End - kTimeToPlace)},
               {"ribbons", 0},
               {"items", items},
               {"points", 0},
               {"pending", Json::array()}};
    call.Save("deco", event);
    return event;
  }

  int TotalOf(const Json& event) const { return int(event["items"].size()) * _content.at("pointsPerItem").get<int>(); }
  /// The milestones divide the bar evenly.
  int ThresholdOf(const Json& event, size_t milestone) const {
    return TotalOf(event) * int(milestone + 1) / int(_content.at("milestones").size());
  }

  void Own(Call& call, Json& event, Json& item) const {
    item["state"] = item["state"] == kPurchasable ? kPurchased : kClaimed;
    if (CurrentFarmSeason(call, _farm).Id == event["collection"]) GiveDecoration(call, item["id"]);
    int before = event["points"], after = before + _content.at("pointsPerItem").get<int>();
    event["points"] = after;
    for (size_t i = 0; i < _content.at("milestones").size(); ++i) {
      int threshold = ThresholdOf(event, i);
      if (before < threshold && threshold <= after) event["pending"].push_back(i + 1);
    }
  }

  /// Coupons that the player didn't use are used at the end.
  void GrantCoupons(Call& call, Json& event) const {
    event["granted"] = Json::array();
    for (auto& item : event["items"]) {
      if (item["state"] != kClaimable) continue;
      Own(call, event, item);
      event["granted"].push_back({{"decoId", item["id"]}, {"progress", _content.at("pointsPerItem")}});
    }
  }

  Json Prize(int id) const { return {{"id", id}, {"rewards", _content.at("milestones").at(size_t(id - 1))}}; }

  Json Answer(Call& call, const Json& event) const {
    if (event.is_null()) throw Refusal::Of(kNoEvent, "There is no event");
    auto elements = Json::array(), milestones = Json::array(), pending = Json::array();
    for (auto& item : event["items"]) {
      auto& entry = EntryOf(item["id"]);
      Json element{{"decoId", item["id"]},
                   {"cost", entry.value("cost", 0)},
                   {"type", entry.contains("event") ? 2 : 1},
                   {"state", item["state"]},
                   {"metaEvent", nullptr}};
      if (entry.contains("event")) {
        element["metaEvent"] = {{"type", entry["event"]},
                                {"eventStartTs", event["end"].get<Time>() - kEventDays * kDay},
                                {"eventEndTs", event["end"]},
                                {"name", entry["name"]}};
      }
      elements.push_back(element);
    }
    for (size_t i = 0; i < _content.at("milestones").size(); ++i)
      milestones.push_back({{"threshold", ThresholdOf(event, i)}, {"rewards", _content["milestones"][i]}});
    for (int id : event["pending"]) pending.push_back(Prize(id));

    bool hasEnded = HasEnded(call, event);
    int ribbons = event["ribbons"];
    double levels = _content.at("leastLevels").get<double>() + ribbons * _content.at("levelsPerRibbon").get<double>();
    Json exchange;
    if (hasEnded && ribbons > 0) {
      auto worth = Json::array({{{"skuId", 253}, {"skuData", {{"multiplier", levels}}}}});
      exchange = {{"id", 1}, {"rewards", _backend.InCredits(call, worth)}};
    }
    return {{"status", hasEnded ? kExchange : kActive},
            {"decoCurrencyAmount", event["ribbons"]},
            {"eventId", event["run"]},
            {"collectionId", event["collection"]},
            {"eventEndTs", event["end"]},
            {"storeElements", elements},
            {"progress", {{"current", event["points"]}, {"total", TotalOf(event)}, {"milestones", milestones}}},
            {"pendingPrizes", pending},
            {"biEventSourceUid", "deco-" + event["run"].dump() + "-" + event["points"].dump()},
            {"exchangePrize", exchange},
            {"autoClaimedItems", event.value("granted", Json::array())}};
  }

  const Backend& _backend;
  Json _content, _farm;
};

void AddRibbons(Call& call, int change) {
  auto event = call.Load("deco");
  if (event.is_null() || event.contains("isExchanged")) return;
  event["ribbons"] = std::max(0, event["ribbons"].get<int>() + change);
  call.Save("deco", event);
}

/// The coupon is the player's: its decoration can be claimed.
void GiveCoupon(Call& call, int decoId) {
  auto event = call.Load("deco");
  auto* item = event.is_null() ? nullptr : DecoStoreService::Find(event, decoId);
  if (!item || (*item)["state"] != kInEvent) return;
  (*item)["state"] = kClaimable;
  call.Save("deco", event);
}

}  // namespace

void RestoreDecorations(Call& call, const Json& change) {
  auto number = [&](const char* name, int none) {
    return change.value(name, Json()).is_number() ? change[name].get<int>() : none;
  };
  if (int decoId = number("decoItemId", 0)) GiveDecoration(call, decoId);
  if (int decoId = number("decoCouponId", 0)) GiveCoupon(call, decoId);
  auto event = call.Load("deco");
  if (event.is_null()) return;
  int has = event["ribbons"], set = number("setDecoCurrency", -1);
  AddRibbons(call, set >= 0 && set != has ? set - has : number("addDecoCurrency", 0));
}

int PuzzlesDecoCoupon(Call& call) {
  auto event = call.Load("deco");
  if (event.is_null() || call.Now >= event["end"].get<Time>()) return 0;
  for (auto& item : event["items"]) {
    if (item["state"] == kInEvent) return item["id"];
  }
  return 0;
}

void AddDecoStore(Backend& backend) {
  auto service = std::make_shared<const DecoStoreService>(backend);
  auto route = [&](const char* method, const std::string& path, Json (DecoStoreService::*handle)(Call&) const) {
    backend.Route(method, "brm-deco-store-service/public/v1/" + path,
                  [service, handle](Call& call) { return (*service.*handle)(call); });
  };
  route("GET", "state", &DecoStoreService::State);
  route("POST", "purchase", &DecoStoreService::Purchase);
  route("POST", "claim-milestone-prize", &DecoStoreService::ClaimMilestone);
  route("POST", "claim-exchange-prize", &DecoStoreService::ClaimExchange);

  backend.OnEvent(Stream::Game, "deco_currency_update", [](Call& call, const Json& event) {
    auto current = call.Load("deco");
    if (!current.is_null() && current["run"] == event.at("deco_event_id"))
      AddRibbons(call, event.at("decocurrency_amount").get<int>());
  });
  backend.OnEvent(Stream::Game, "deco_coupon_recevied",
                  [](Call& call, const Json& event) { GiveCoupon(call, event.at("deco_id").get<int>()); });
}

}  // namespace LocalServices
