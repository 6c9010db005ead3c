#pragma once
#include "localservices/Json.h"

namespace LocalServices {

/// From the short form of the catalogues, {"130": 2}.
inline Json SkuRewards(const Json& amounts) {
  auto rewards = Json::object();
  for (auto& [sku, amount] : amounts.items())
    rewards[sku] = {{"skuData", amount.is_object() ? amount : Json{{"amount", amount}}}};
  return rewards;
}

}  // namespace LocalServices
