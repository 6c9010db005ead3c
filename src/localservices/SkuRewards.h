#pragma once
#include "localservices/Json.h"

namespace LocalServices {

/// The data of a reward from the short form of the catalogues, in which "130": 2 are two wild cards, and "253": 0.5
/// half of what the player's latest level costs.
inline Json SkuData(const std::string& sku, const Json& amount) {
  return amount.is_object() ? amount : Json{{sku == "253" ? "multiplier" : "amount", amount}};
}

inline Json SkuRewards(const Json& amounts) {
  auto rewards = Json::object();
  for (auto& [sku, amount] : amounts.items()) rewards[sku] = {{"skuData", SkuData(sku, amount)}};
  return rewards;
}

/// The same as a list.
inline Json SkuUnits(const Json& amounts) {
  auto units = Json::array();
  for (auto& [sku, amount] : amounts.items())
    units.push_back({{"skuId", std::stoi(sku)}, {"skuData", SkuData(sku, amount)}});
  return units;
}

}  // namespace LocalServices
