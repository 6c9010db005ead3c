#include "localservices/Bonuses.h"

#include <algorithm>
#include <charconv>

#include "localservices/Backend.h"
#include "localservices/DecoStore.h"
#include "localservices/Farm.h"

namespace LocalServices {

void GiveBonus(Call& call, const Json& bonus) {
  // A new store counts from the time on: the player's record may have receipts for the numbers of a lost store.
  auto id = call.Store.Get("bonuses/last-id", call.Now).get<std::int64_t>() + 1;
  call.Store.Set("bonuses/last-id", id);
  auto waiting = call.Load("bonuses", Json::array());
  waiting.push_back({{"id", id},
                     {"bonusTypeId", bonus.at("bonusTypeId")},
                     {"activeFromTs", call.Now},
                     {"activeToTs", call.Now + 365 * kDay},
                     {"createdTs", call.Now},
                     {"additionalData", bonus.value("additionalData", Json::object())},
                     {"skuUnits", bonus.at("skuUnits")}});
  call.Save("bonuses", waiting);
}

static std::vector<std::int64_t> AskedBonusIds(const Call& call) {
  std::vector<std::int64_t> ids;
  for (auto& text : call.Query("bonusId")) {
    auto [end, failure] = std::from_chars(text.data(), text.data() + text.size(), ids.emplace_back());
    if (failure != std::errc() || *end) throw Refusal::Complaint("bonusId is no number");
  }
  if (ids.empty()) throw Refusal::Complaint("bonusId is missing");
  return ids;
}

/// What was collected; null where no such bonus waits.
static Json CollectWaitingBonus(Call& call, std::int64_t id) {
  auto waiting = call.Load("bonuses", Json::array());
  auto found = std::find_if(waiting.begin(), waiting.end(), [&](auto& bonus) { return bonus["id"] == id; });
  if (found == waiting.end()) return nullptr;
  Json collected = *found;
  waiting.erase(found);
  call.Save("bonuses", waiting);

  if (auto farm = Json::json_pointer("/additionalData/myFarm");
      collected.contains(farm) && collected[farm].is_object()) {
    RestoreFarmGems(call, collected[farm]);
    RestoreDecorations(call, collected[farm]);
  }
  auto results = Json::array();
  for (auto& unit : collected["skuUnits"]) {
    results.push_back(
        {{"skuUnit", unit}, {"rewardResult", {{"result", nullptr}, {"statusCode", 0}, {"status", "OK"}}}});
  }
  collected.erase("skuUnits");
  collected["status"] = "COLLECTED";
  collected["skuUnitResults"] = results;
  return collected;
}

void AddBonuses(Backend& backend) {
  static constexpr int kNoSuchBonus = 17;
  auto catalogue = backend.Content("bonuses");
  auto given = std::make_shared<std::vector<Json>>();  // by --give, for the first user who asks in this run
  for (auto& name : backend.Options.Give) {
    if (!catalogue.contains(name)) throw WrongOption("bonuses.json has no bonus " + name + ".");
    given->push_back(catalogue[name]);
  }

  backend.Get("bonus-frontend/v3/bonus", [given](Call& call) {
    for (auto& bonus : std::exchange(*given, {})) GiveBonus(call, bonus);
    return call.Load("bonuses", Json::array());
  });
  backend.Post("bonus-frontend/v3/bonus/collect", [](Call& call) {
    auto collected = CollectWaitingBonus(call, AskedBonusIds(call).front());
    if (collected.is_null()) throw Refusal::Of(kNoSuchBonus, "No such bonus");
    return collected;
  });
  backend.Post("bonus-frontend/v3/bonus/batch-collect", [](Call& call) -> Json {
    auto results = Json::array();
    for (auto id : AskedBonusIds(call)) {
      auto details = CollectWaitingBonus(call, id);
      results.push_back(
          {{"status", details.is_null() ? "NOT_FOUND" : "COLLECTED"}, {"id", id}, {"collectDetails", details}});
    }
    return {{"status", "OK"}, {"collectResults", results}};
  });
}

}  // namespace LocalServices
