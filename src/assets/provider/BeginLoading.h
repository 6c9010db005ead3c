#pragma once
#include "assets/provider/IAssetProvider.h"

namespace Common {

inline Task<> WaitForAsset(Task<Ref<const void>> loading) {
  try {
    co_await std::move(loading);
  } catch (const std::exception&) {  // the caller that asks for the asset gets the failure
  }
}

/// Lets assets that are asked for one after the other load at the same time.
template <class T>
void BeginLoading(IAssetProvider& assets, std::string key) {
  WaitForAsset(assets.Load(std::move(key), AssetTypeOf<T>(), {})).Forget();
}

}  // namespace Common
