#pragma once
#include "assets/pools/PrefabsPool.h"
#include "assets/provider/IAssetProvider.h"
#include "base/Container.h"
#include "base/Disposables.h"

namespace Common {

/// Loads the template that a pool makes its copies of.
class AnyAssetPrefabsPool : public Object {
 public:
  using Provider = IAssetProvider;

 protected:
  explicit AnyAssetPrefabsPool(Factory<Provider> assetProviderFactory)
      : _assetProviderFactory(std::move(assetProviderFactory)) {}
  /// Counts a user from now on; takes it back when it fails.
  Task<Ref<Engine::Template>> LoadPrefab(std::string key, const AssetType* type, CancellationToken token);
  /// The last one lets go of what was loaded.
  void PoolReferenceDestroyed();

 private:
  Factory<Provider> _assetProviderFactory;
  Ref<Provider> _assetProvider;  // while somebody uses the pool
  int _referenceCount = 0;
};

/// A pool whose template is loaded by key, the same key for all users of a view. Ask the container for one.
///
///   auto reference = co_await _pool->GetReference("GladeReward", 3, token);
///   Resources().Attach(reference);
///   auto& view = reference->Get(*parent);
template <class T>
class AssetPrefabsPool : public AnyAssetPrefabsPool {
 public:
  using BoundTo = AssetPrefabsPool;
  AssetPrefabsPool(Ref<Common::PrefabsPool<T>> prefabsPool, Factory<Provider> assetProviderFactory)
      : AnyAssetPrefabsPool(std::move(assetProviderFactory)), _prefabsPool(std::move(prefabsPool)) {}

  /// What it handed out goes back with it.
  class Reference : public Object, public IDisposable {
   public:
    Reference(Ref<AssetPrefabsPool> pool, const Ref<Engine::Template>& prefab, int size)
        : _pool(std::move(pool)), _prefabsPoolReference(_pool->_prefabsPool->GetPoolReference(prefab, size)) {}
    T& Get(Engine::Node& parent) { return EnsureNotDisposed().Get(parent); }
    void Return(const Engine::Link<T>& instance) { EnsureNotDisposed().Return(instance); }
    void Dispose() override {
      if (auto pool = std::exchange(_pool, nullptr)) {
        pool->PoolReferenceDestroyed();
        _prefabsPoolReference->Dispose();
      }
    }

   private:
    auto& EnsureNotDisposed() const {
      if (!_pool) throw ObjectDisposed("Reference");
      return *_prefabsPoolReference;
    }
    Ref<AssetPrefabsPool> _pool;  // none: disposed
    Ref<typename Common::PrefabsPool<T>::PrefabPoolReference> _prefabsPoolReference;
  };

  /// The pool then has made at least so many copies.
  Task<Ref<Reference>> GetReference(std::string key, int size, CancellationToken token = {}) {
    auto prefab = co_await LoadPrefab(std::move(key), &AssetTypeOf<T>(), std::move(token));
    try {
      co_return std::make_shared<Reference>(Self(this), prefab, size);
    } catch (...) {
      PoolReferenceDestroyed();
      throw;
    }
  }

  /// Keeps so many copies ready until `disposables` is disposed.
  Task<> Prewarm(std::string key, int size, Ref<CompositeDisposable> disposables, CancellationToken token = {}) {
    disposables->Add(co_await GetReference(std::move(key), size, std::move(token)));
  }

  /// One copy below the parent. It goes back when `disposables` is disposed.
  Task<Engine::Link<T>> Get(std::string key, Ref<CompositeDisposable> disposables, CancellationToken token,
                            Engine::Link<Engine::Node> parent) {
    auto reference = co_await GetReference(std::move(key), 1, std::move(token));
    try {
      Engine::Link<T> instance = reference->Get(*parent);
      disposables->Add(reference);
      co_return instance;
    } catch (...) {
      reference->Dispose();
      throw;
    }
  }

 private:
  Ref<Common::PrefabsPool<T>> _prefabsPool;
};

}  // namespace Common
