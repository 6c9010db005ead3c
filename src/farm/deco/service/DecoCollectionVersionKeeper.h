#pragma once
#include "common/flags/FeatureProvider.h"
#include "farm/v2/api/FarmV2Flags.h"

namespace Features::Deco {

enum class DecoCollectionVersionType {
  V1,  ///< the seasonal farm
  V2,  ///< the second farm
};

/// The farm that the collection is made for.
class DecoCollectionVersionKeeper : public Object {
 public:
  explicit DecoCollectionVersionKeeper(Lazy<Common::IFeatureProvider> features) : _features(std::move(features)) {}

  DecoCollectionVersionType GetVersion() const {
    using enum DecoCollectionVersionType;
    if (_overriddenVersion) return *_overriddenVersion;
    return _features->IsFeatureAvailable(std::string(Common::FeaturesID::MyFarmV2)) ? V2 : V1;
  }
  /// Lets developers choose the version; with none it follows the farms again.
  void SetOverriddenVersion(std::optional<DecoCollectionVersionType> version) { _overriddenVersion = version; }

 private:
  Lazy<Common::IFeatureProvider> _features;
  std::optional<DecoCollectionVersionType> _overriddenVersion;
};

}  // namespace Features::Deco
