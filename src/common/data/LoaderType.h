#pragma once
#include <string>

namespace Common {

/// Which loader covers the screen while something is waited for: the key of its template.
struct LoaderType {
  std::string PrefabKey;
  bool operator==(const LoaderType&) const = default;

  static LoaderType Loading() { return {"LoaderView"}; }
  static LoaderType Connecting() { return {"ConnectingView"}; }
  static LoaderType LoadingShop() { return {"LoadingShop"}; }
  static LoaderType PurchasingShop() { return {"PurchasingShop"}; }
  static LoaderType PiggyPurchasing() { return {"PurchasingPiggy"}; }
  static LoaderType LoadingTournament() { return {"LoadingTournament"}; }
};

}  // namespace Common
