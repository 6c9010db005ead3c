/*
 * Works out the cost tables once, while the service is added, and answers requests from that
 * shared constant copy. The glades' tables and prizes are derived from the main map's costs, so a
 * change of those shows in both. Each table is wrapped with its hash, by which the handler leaves
 * out the maps that a client already holds.
 */
#include "localservices/Backend.h"
#include "localservices/Crypto.h"
#include "localservices/SkuRewards.h"

namespace LocalServices {

namespace {
/// A client says by this number that it has these tables already. Never 0, which stands for none.
int HashOfTables(const Json& tables) { return std::stoi(HashOf(tables.dump()).substr(0, 7), nullptr, 16) + 1; }
Json Hashed(Json tables) {
  // Taken before the move below, which gives the content away. Seven hex digits plus 1 make at
  // most 268435456, so the sum fits an int.
  int hash = HashOfTables(tables);
  return {{"baseHash", hash}, {"baseConfig", std::move(tables)}};
}

/// A glade costs what a level of the main map does, more with each row.
Json GladeTables(const Json& mainTables, const Json& glades) {
  Json tables = {{"gemsFactors", Json::array()}};
  for (auto mode : {"mode1", "mode2", "mode3"}) {
    for (auto& [name, table] : mainTables.at(mode).items()) {
      // Fetched anew for each name: ordered_json keeps its members in a vector, so adding one can
      // move the others and leave an older reference dangling.
      auto& byCrop = tables[mode][name];
      for (auto& range : glades.at("ranges")) {
        double likeLevel = ValueAtLevel(table, range.at("likeLevel"));
        Json entry;
        entry["C"] = range.at("upToCrop");
        // A cost of 200 at the like level with the factors 1 and 1.5 gives V the values 200 and
        // 300.
        for (double factor : glades.at("rowFactors")) entry["V"].push_back(likeLevel * factor);
        byCrop.push_back(std::move(entry));
      }
    }
  }
  return tables;
}

/// A row pays "levels", multiples of what the like level of the main map costs, and other goods.
Json GladePrizes(const Json& levelPrices, const Json& glades) {
  auto prizes = Json::array();
  for (auto& range : glades.at("ranges")) {
    double price = ValueAtLevel(levelPrices, range.at("likeLevel"));
    auto byRow = Json::array();
    // A range's own rowPrizes replace the common ones as a whole; the two aren't merged.
    for (auto& row : range.value("rowPrizes", glades.at("rowPrizes"))) {
      auto goods = row.value("goods", Json::object());
      // Rounded to a whole number: 0.5 levels at a price of 1001 are 500.5 and pay 501. An entry
      // "0" among the goods is overwritten.
      goods["0"] = std::llround(row.at("levels").get<double>() * price);
      byRow.push_back(SkuUnits(goods));
    }
    prizes.push_back({{"C", range.at("upToCrop")}, {"V", byRow}});
  }
  return prizes;
}

/// The asked maps, without those whose hash is current.
Json ChangedMaps(const Json& request, const char* kind, const Json& tables) {
  auto changed = Json::object();
  if (!request.at(kind).get<bool>()) return changed;
  auto held = request.at("hash").at(kind).get<std::vector<Json>>();
  for (int map : request.at("maps").get<std::vector<int>>()) {
    // Map and hash must both fit. If maps 1 and 2 are asked for and only 1 is held with the
    // current hash, the answer has just "2".
    auto isCurrent = [&](auto& one) { return one.at("mapId") == map && one.at("baseHash") == tables.at("baseHash"); };
    if (std::ranges::none_of(held, isCurrent)) changed[std::to_string(map)] = tables;
  }
  return changed;
}
}  // namespace

void AddLevelCosts(Backend& backend) {
  auto& costs = backend.Content("costs");
  auto& glades = backend.Content("glade_costs");
  auto& progression = costs.at("ProgressLevelCostData");
  auto tables = std::make_shared<const Json>(
      Json{{"progressionCosts", Hashed(progression)},
           {"gladeLevelCosts", Hashed(GladeTables(progression, glades))},
           {"gladeRowPrizes", Hashed(GladePrizes(progression.at("mode1").at("levelStartCosts"), glades))},
           {"harvest", Hashed(costs.at("Harvest").at("baseConfig"))},
           {"shopFactor", Hashed(costs.at("ShopFactor").at("baseConfig"))}});

  backend.Post("brm-level-costs/public/v1/costs", [tables, version = HashOfTables(*tables)](Call& call) {
    auto& all = *tables;
    auto& request = call.Body();
    Json answer = {{"progressLevelCosts", ChangedMaps(request, "progressionCosts", all.at("progressionCosts"))},
                   {"gladeLevelCosts", ChangedMaps(request, "gladeLevelCosts", all.at("gladeLevelCosts"))},
                   {"gladeRowPrizes", ChangedMaps(request, "gladeRowPrizes", all.at("gladeRowPrizes"))},
                   {"vipLevelCosts", Json::object()},
                   {"configVersionId", version}};
    // These two go out whole whenever they are asked for, with no look at a hash.
    for (auto kind : {"harvest", "shopFactor"}) {
      if (request.at(kind).get<bool>()) answer[kind] = all.at(kind);
    }
    return answer;
  });
}

}  // namespace LocalServices
