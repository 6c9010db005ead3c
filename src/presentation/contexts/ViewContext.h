#pragma once
#include "base/AsyncSemaphore.h"
#include "presentation/contexts/ContentView.h"

namespace Wendmoor::Tarnu::UILibrary {

template <class TView = void>
class ViewContext;

/// Owns one shown view and opens child views inside it. Disposing it destroys the view, with all that was opened in it.
template <>
class ViewContext<void> : public Object, public IPause, public IDisposable {
 public:
  using DisposeCallback = std::function<void(ViewContext& disposed)>;
  ViewContext(Engine::Link<IView> parentView, Engine::Link<UILibrary::ContentView<>> contentView,
              DisposeCallback disposeCallback = {});

  template <class TView>
  Task<Ref<ViewContext<TView>>> Show(ContentViewFactory<TView> factory, CancellationToken token) {
    return Open(std::move(factory), Modality::Free, std::move(token));
  }
  /// One at a time: it waits until the context of the modal child before it is disposed.
  template <class TView>
  Task<Ref<ViewContext<TView>>> ShowModal(ContentViewFactory<TView> factory, CancellationToken token) {
    return Open(std::move(factory), Modality::Modal, std::move(token));
  }
  /// They wait for the child's result, and then dispose its context.
  template <class TView>
  Task<typename TView::Outcome> ShowWithResult(ContentViewFactory<TView> factory, CancellationToken token) {
    return ResultOf(Show(std::move(factory), token), token);
  }
  template <class TView>
  Task<typename TView::Outcome> ShowModalWithResult(ContentViewFactory<TView> factory, CancellationToken token) {
    return ResultOf(ShowModal(std::move(factory), token), token);
  }

  void Suspend() override;
  void Resume() override;
  void Dispose() override;

 protected:
  Engine::Link<UILibrary::ContentView<>> _contentView;

 private:
  enum class Modality { Free, Modal };
  struct Child {
    Engine::Link<UILibrary::ContentView<>> View;
    DisposeCallback FreeSlot;
  };
  Task<Child> OpenChild(ContentViewFactory<UILibrary::ContentView<>> factory, Modality modality,
                        CancellationToken token);

  template <class TView>
  Task<Ref<ViewContext<TView>>> Open(ContentViewFactory<TView> factory, Modality modality, CancellationToken token) {
    auto child = co_await OpenChild(std::move(factory), modality, std::move(token));
    co_return std::make_shared<ViewContext<TView>>(_contentView.Get(), child.View, std::move(child.FreeSlot));
  }
  template <class TView>
  static Task<typename TView::Outcome> ResultOf(Task<Ref<ViewContext<TView>>> opening, CancellationToken token) {
    auto child = co_await std::move(opening);
    auto result = co_await child->ContentView().WaitResult(std::move(token));
    child->Dispose();
    co_return result;
  }

  AsyncSemaphore _semaphore;  // the modal slot
  CancellationSource _tokenSource;
  DisposeCallback _disposeCallback;
  Engine::Link<IView> _parentView;
};
using IViewContext = ViewContext<>;

template <class TView>
class ViewContext : public ViewContext<> {
 public:
  using ViewContext<>::ViewContext;
  TView& ContentView() const { return static_cast<TView&>(*_contentView); }
};

}  // namespace Wendmoor::Tarnu::UILibrary
