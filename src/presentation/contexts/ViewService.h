#pragma once
#include "presentation/contexts/ViewContext.h"
#include "presentation/contexts/ViewContextLocker.h"

namespace Wendmoor::Tarnu::UILibrary {

enum class ViewContextPriority { UI, Popup, Force };

struct IViewService {
  virtual ~IViewService() = default;
  /// A fresh layer, when its turn has come; none when it was cancelled before. Dispose it to give it back.
  virtual Task<Ref<IViewContext>> GetViewContextAsync(ViewContextPriority priority, CancellationToken token) = 0;
};

/// Serves a build that wants layered views. The game binds NullViewService.
class ViewService : public Object, public IViewService {
 public:
  ViewService(const RootViewFactory<RootView>& rootViewFactory, ContentViewFactory<LayerView> layerViewFactory);
  Task<Ref<IViewContext>> GetViewContextAsync(ViewContextPriority priority, CancellationToken token) override;

 private:
  Ref<IViewContext> MakeLayer();

  Engine::Link<RootView> _rootView;
  ContentViewFactory<LayerView> _layerViewFactory;
  ViewContextLocker<ViewContextPriority, IViewContext> _viewContextLocker{[this] { return MakeLayer(); }};
};

}  // namespace Wendmoor::Tarnu::UILibrary

namespace Wendmoor::Core::UILibrary {

/// Answers every request at once with no context.
class NullViewService : public Object, public Tarnu::UILibrary::IViewService {
 public:
  Task<Ref<Tarnu::UILibrary::IViewContext>> GetViewContextAsync(Tarnu::UILibrary::ViewContextPriority,
                                                                CancellationToken) override {
    co_return nullptr;
  }
};

}  // namespace Wendmoor::Core::UILibrary
