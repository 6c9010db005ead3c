#pragma once
#include "assets/pools/PrefabsPool.h"
#include "assets/provider/IAssetProvider.h"
#include "base/Container.h"
#include "framework/controllers/Controller.h"

namespace Common {

/// A view of which copies are made while the game loads, so that it opens at once. See BindPrewarm.
struct PrewarmedView {
  std::string Key;
  int Size;
  /// Loads the template and fills the pool for as long as the result is held.
  std::function<Task<Ref<IDisposable>>(Ref<IAssetProvider> assets, const PrewarmedView& view, CancellationToken token)>
      Fill;
};

/// Keeps these views ready as long as the session lasts.
class GlobalPrewarmPrefabsController : public Controller<> {
 public:
  GlobalPrewarmPrefabsController(Ref<IAssetProvider> assetProvider, Many<PrewarmedView> views)
      : _assetProvider(std::move(assetProvider)), _views(std::move(views)) {}

 protected:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> Running(CancellationToken) override { return {}; }

 private:
  Task<> Prewarm(Ref<PrewarmedView> view, CancellationToken token);
  Ref<IAssetProvider> _assetProvider;
  Many<PrewarmedView> _views;
};

namespace PrewarmDetail {
template <class T>
Task<Ref<IDisposable>> Fill(Ref<PrefabsPool<T>> pool, Ref<IAssetProvider> assets, std::string key, int size,
                            CancellationToken token) {
  auto prefab = co_await assets->LoadAsync<T>(std::move(key), std::move(token));
  co_return pool->GetPoolReference(prefab, size);
}
}  // namespace PrewarmDetail

/// The installer of the feature that shows the view calls it.
template <class T>
void BindPrewarm(Container& container, std::string key, int size = 1) {
  container
      .Bind<PrewarmedView>([key, size](InjectContext& context) {
        auto pool = context.Resolve<PrefabsPool<T>>();
        return std::make_shared<PrewarmedView>(key, size, [pool](auto assets, const PrewarmedView& view, auto token) {
          return PrewarmDetail::Fill<T>(pool, std::move(assets), view.Key, view.Size, std::move(token));
        });
      })
      .Transient();
}

}  // namespace Common
