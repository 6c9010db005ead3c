/*
 * Loads templates through one asset provider that all users share: the first load creates it, the
 * last user's end disposes it.
 */
#include "assets/pools/AssetPrefabsPool.h"

namespace Common {

Task<Ref<Engine::Template>> AnyAssetPrefabsPool::LoadPrefab(std::string key, const AssetType* type,
                                                            CancellationToken token) {
  if (!_assetProvider) _assetProvider = _assetProviderFactory.Create();
  // Counted before the wait, so that a user leaving meanwhile can't dispose the provider under
  // this load.
  ++_referenceCount;
  try {
    auto loaded = co_await _assetProvider->Load(std::move(key), *type, token);
    token.ThrowIfCancelled();
    co_return std::static_pointer_cast<const AnyView>(loaded)->What;
  } catch (...) {
    PoolReferenceDestroyed();
    throw;
  }
}

void AnyAssetPrefabsPool::PoolReferenceDestroyed() {
  if (--_referenceCount > 0) return;
  if (auto provider = std::exchange(_assetProvider, nullptr)) provider->Dispose();
}

}  // namespace Common
