#pragma once

#include <set>

#include "assets/features/FeatureAssets.h"
#include "base/Event.h"

namespace Common::AssetService {

/// Knows which features are being preloaded, and passes on the wish for another preload.
class PreloadAssetsNotifier : public Object {
 public:
  Event<const FeatureAssetsContentInfo*> FeaturePreloadNeeded;

  template <class T>
  void RequestRetryPreloading() const {
    FeaturePreloadNeeded(&ContentInfoOf<T>());
  }
  bool IsPreloadInProgress(const FeatureAssetsContentInfo* type) const { return _featuresPreloading.contains(type); }
  void SetFeaturePreloading(const FeatureAssetsContentInfo* type, bool isPreloading) {
    if (isPreloading) {
      _featuresPreloading.insert(type);
    } else {
      _featuresPreloading.erase(type);
    }
  }

 private:
  std::set<const FeatureAssetsContentInfo*> _featuresPreloading;
};

}  // namespace Common::AssetService
