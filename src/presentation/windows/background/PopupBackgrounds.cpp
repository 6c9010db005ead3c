/*
 * Supplies the background that lies behind a popup, chosen by the kind of level. Each provider is
 * one template class filled in with a view type, whose key names the asset to load. The bindings
 * ask for the level when a provider is resolved, and the main map's has no condition, so it serves
 * the other kinds.
 */
#include "presentation/windows/background/PopupBackgrounds.h"

#include "assets/pools/AssetPrefabsPool.h"

namespace Common {

void PopupBackgroundView::Describe(Fields<PopupBackgroundView>& f) {
  f("_closeButtonBackground", &PopupBackgroundView::_closeButtonBackground);
}

void PopupBackgroundView::SetCloseButtonBackgroundVisible(bool isVisible) {
  if (_closeButtonBackground) _closeButtonBackground->SetActive(isVisible);
}

namespace {
// T decides both the pool and, through its BackgroundAssetKey, the asset; callers see only the
// common base view.
template <class T>
class PopupBackgroundProvider : public Object, public IPopupBackgroundViewProvider {
 public:
  explicit PopupBackgroundProvider(Ref<AssetPrefabsPool<T>> pool) : _assetPrefabsPool(std::move(pool)) {}
  Task<PopupBackground> GetBackground(Engine::Link<Engine::Node> parent, CancellationToken token) override {
    auto reference = co_await _assetPrefabsPool->GetReference(T::BackgroundAssetKey, 1, std::move(token));
    // The reference travels with the view as its Use, so the caller decides how long the
    // background stays.
    co_return {Self<PopupBackgroundView>(&reference->Get(*parent)), reference};
  }

 private:
  Ref<AssetPrefabsPool<T>> _assetPrefabsPool;
};
}  // namespace

// The conditions hold copies of levelType, as they are called long after this function has
// returned.
void InstallPopupBackgrounds(Container& container, std::function<GameLevelType(const InjectContext&)> levelType) {
  container.Bind<PopupBackgroundProvider<MainMapPopupBackgroundView>>().As<IPopupBackgroundViewProvider>().Transient();
  container.Bind<PopupBackgroundProvider<MastersLeaguePopupBackgroundView>>()
      .As<IPopupBackgroundViewProvider>()
      .Transient()
      .When([=](const InjectContext& context) { return levelType(context) == GameLevelType::MastersLeague; });
  container.Bind<PopupBackgroundProvider<GoldenGladesPopupBackgroundView>>()
      .As<IPopupBackgroundViewProvider>()
      .Transient()
      .When([=](const InjectContext& context) { return levelType(context) == GameLevelType::Glade; });
}

}  // namespace Common
