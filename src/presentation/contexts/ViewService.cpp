/*
 * Gives out one layer at a time below a single root: requests go to the locker, and disposing a
 * layer's context passes the turn on.
 */
#include "presentation/contexts/ViewService.h"

namespace Wendmoor::Tarnu::UILibrary {

ViewService::ViewService(const RootViewFactory<RootView>& rootViewFactory,
                         ContentViewFactory<LayerView> layerViewFactory)
    : _rootView(rootViewFactory()), _layerViewFactory(std::move(layerViewFactory)) {}

Task<Ref<IViewContext>> ViewService::GetViewContextAsync(ViewContextPriority priority, CancellationToken token) {
  co_return co_await _viewContextLocker.WaitAsync(priority, std::move(token));
}

Ref<IViewContext> ViewService::MakeLayer() {
  // The locker holds the layer and the layer holds this callback, so a strong reference to the
  // service would close a circle that keeps them all alive.
  auto release = [weak = Weak<ViewService>(Self(this))](IViewContext& layer) {
    if (auto service = weak.lock()) service->_viewContextLocker.Release(layer);
  };
  return std::make_shared<ViewContext<LayerView>>(_rootView.Get(), &_layerViewFactory(_rootView->Transform()), release);
}

}  // namespace Wendmoor::Tarnu::UILibrary
