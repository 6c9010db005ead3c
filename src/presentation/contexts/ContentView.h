#pragma once
#include "base/CompletionSource.h"
#include "engine/scene/Node.h"
#include "framework/controllers/ControllerResult.h"

// Views that lie in layers and are opened through a ViewContext. The game's own windows are UIViews.

namespace Wendmoor::Tarnu::UILibrary {

struct IPause {
  virtual ~IPause() = default;
  virtual void Resume() = 0;
  virtual void Suspend() = 0;
};

struct IView : IPause, IDisposable {
  virtual Engine::Node& Transform() const = 0;
};

/// All layers lie below it.
class RootView : public Engine::Component, public IView {
 public:
  static void Describe(Fields<RootView>&) {}
  Engine::Node& Transform() const override { return Owner(); }
  void Resume() override {}
  void Suspend() override {}
  void Dispose() override { Destroy(); }  ///< its node stays
};

template <class TResult = void>
class ContentView;

/// Shows and closes itself with an animation. Nobody waits for the four hooks around the animations.
template <>
class ContentView<void> : public Engine::Component, public IView {
 public:
  virtual Task<> Show(CancellationToken token);
  virtual Task<> Close(CancellationToken token);
  virtual void Reset() {}
  Engine::Node& Transform() const override { return Owner(); }
  void Resume() override {}
  void Suspend() override {}
  void Dispose() override { Owner().Destroy(); }

 protected:
  virtual Task<> BeforeOpening() { return {}; }
  virtual Task<> ShowOpenAnimation(CancellationToken token) = 0;
  virtual Task<> AfterOpening() { return {}; }
  virtual Task<> BeforeHiding() { return {}; }
  virtual Task<> ShowCloseAnimation(CancellationToken token) = 0;
  virtual Task<> AfterHiding() { return {}; }
};

/// A view that may close with a result.
template <class TResult>
class ContentView : public ContentView<>, public IWithResult<TResult> {
 public:
  using Outcome = ControllerResult<TResult>;

  Task<> Close(CancellationToken token) override {
    co_await ContentView<>::Close(std::move(token));
    _closed.TrySetResult();
  }
  virtual Task<> Close(TResult result, CancellationToken token) {
    co_await ContentView<>::Close(std::move(token));
    _result.Value = std::move(result);
    _closed.TrySetResult();
  }
  /// A cancellation, and the view's end, end the wait too: with the result as it is then.
  virtual Task<Outcome> WaitResult(CancellationToken token) {
    auto cancelled = token.Register([closed = _closed] { closed.TrySetResult(); });
    co_await _closed;
    co_return _result;
  }
  const Outcome& Result() const override { return _result; }

 protected:
  void OnDestroyed() override { _closed.TrySetResult(); }

 private:
  CompletionSource<> _closed;
  Outcome _result;
};

/// The blank container below the root in which a context's children are made.
class LayerView : public ContentView<> {
 public:
  static void Describe(Fields<LayerView>&) {}

 protected:
  Task<> ShowOpenAnimation(CancellationToken) override { return {}; }
  Task<> ShowCloseAnimation(CancellationToken) override { return {}; }
};

template <class TView>
using RootViewFactory = std::function<TView&()>;
/// Makes a view below the parent.
template <class TView>
using ContentViewFactory = std::function<TView&(Engine::Node& parent)>;

/// A factory that also hands each new view to the action.
template <class TView>
ContentViewFactory<TView> Decorate(ContentViewFactory<TView> factory, std::invocable<TView&> auto action) {
  return [factory = std::move(factory), action = std::move(action)](Engine::Node& parent) -> TView& {
    auto& view = factory(parent);
    action(view);
    return view;
  };
}

}  // namespace Wendmoor::Tarnu::UILibrary
