/*
 * Opens child views and ties their lives to that of the context. A child is made, shown and only
 * then handed out, with a callback that gives the modal slot back when the child's own context is
 * disposed. Disposal cancels what is still opening here and then destroys the view.
 */
#include "presentation/contexts/ViewContext.h"

namespace Wendmoor::Tarnu::UILibrary {

ViewContext<>::ViewContext(Engine::Link<IView> parentView, Engine::Link<ContentView<>> contentView,
                           DisposeCallback disposeCallback)
    : _contentView(contentView), _disposeCallback(std::move(disposeCallback)), _parentView(parentView) {}

Task<ViewContext<>::Child> ViewContext<>::OpenChild(ContentViewFactory<ContentView<>> factory, Modality modality,
                                                    CancellationToken token) {
  auto linked = CancellationSource::Linked({_tokenSource.Token(), token});
  auto slot = std::make_shared<AsyncSemaphore::Place>();  // a failure below gives it back
  // Only this context's own token ends the wait; the caller's counts from Show on.
  if (modality == Modality::Modal) *slot = co_await _semaphore.Enter(_tokenSource.Token());
  Engine::Link<ContentView<>> view = factory(_contentView->Transform());
  try {
    view->Transform().SetSiblingIndex(_parentView->Transform().SiblingIndex() + 1);
    co_await view->Show(linked.Token());
  } catch (...) {
    if (view) view->Dispose();  // nobody gets a context to do it with
    throw;
  }
  co_return Child{view, [slot](ViewContext&) { *slot = {}; }};
}

void ViewContext<>::Suspend() {
  if (_contentView) _contentView->Suspend();
  if (_parentView) _parentView->Suspend();
}

void ViewContext<>::Resume() {
  if (_parentView) _parentView->Resume();
  if (_contentView) _contentView->Resume();
}

void ViewContext<>::Dispose() {
  // The callback may drop the last reference to this, and the lines after it still need the
  // object.
  auto keep = Self(this);
  // Taken out first, so that a second Dispose does not call it again.
  if (auto callback = std::exchange(_disposeCallback, {})) callback(*this);
  _tokenSource.Cancel();
  if (_contentView) _contentView->Dispose();
}

}  // namespace Wendmoor::Tarnu::UILibrary
