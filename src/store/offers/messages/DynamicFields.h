/*
 * Declares the lookup of texts by key and one source for it. The facade takes a list of providers
 * and matches on their Key(); a key without a match ends in the exception declared here.
 */
#pragma once
#include "base/Container.h"
#include "common/finance/RewardConversion.h"
#include "store/offers/api/IDynamicFieldDataProvider.h"

namespace Features::Offers {

class DynamicFieldNotSupportedException : public Error {
  using Error::Error;
};

class DynamicFieldDataProviderFacade : public Object {
 public:
  explicit DynamicFieldDataProviderFacade(Many<IDynamicFieldDataProvider> providers)
      : _providers(std::move(providers)) {}

  /// Fails for a key that no provider has.
  std::map<std::string, std::string> GetMappedContent(const std::vector<std::string>& keys) const;

 private:
  // Searched in order, so of two providers with the same key the first one answers.
  Many<IDynamicFieldDataProvider> _providers;
};

class LevelCostDynamicFieldDataProvider : public Object, public IDynamicFieldDataProvider {
 public:
  explicit LevelCostDynamicFieldDataProvider(Ref<Common::ILevelCostProvider> costs) : _costs(std::move(costs)) {}

  std::string_view Key() const override { return DynamicFieldDataConsts::LevelCost; }
  // The key is ignored, since this provider has a single value.
  std::string GetContent(const std::string& key) const override;

 private:
  Ref<Common::ILevelCostProvider> _costs;
};

}  // namespace Features::Offers
