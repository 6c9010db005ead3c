#pragma once
#include "framework/states/State.h"
#include "presentation/windows/OpensViews.h"
#include "presentation/windows/UIWindow.h"

namespace Common {

/// The part of a WindowState that knows neither view nor payload.
class AnyWindowState : public OpensViews {
 protected:
  /// Brings the window in when the state begins to run. An answer that is given meanwhile waits for the end of it.
  virtual Task<> OnShow(CancellationToken token);
  /// The close button, the dark around the window or the back key. It counts as a tap, and goes back.
  virtual Task<> OnClose();
  /// Where the flow goes when opening, showing or a tap has failed. The failure is logged already.
  virtual StackInstruction AfterFailure() { return StateMachineTools::GoBack(); }

  /// Answers a button of the window until the state stops. The handler is an operation of the state or a function, and
  /// may be a task. Taps do nothing once the state has its answer, and while the task of an earlier tap runs.
  template <class... Args, class F>
  void OnTap(Event<Args...>& event, F handler) {
    auto& controller = AsController();
    controller.Subscriptions().Attach(event.Subscribe(&controller, [this, handler](Args... args) {
      HandleTap([this, handler, args...] { return Call(handler, args...); }).Forget();
    }));
  }
  /// Like Complete, for a next state that must not begin before the window has gone.
  Task<> CompleteWhenHidden(StackInstruction answer);

 private:
  template <class, class>
  friend class WindowBehind;
  virtual const StateAnswer& OwnAnswer() const = 0;

  template <class F, class... Args>
  Task<> Call(const F& handler, const Args&... args) {
    if constexpr (std::is_void_v<decltype(handler(args...))>) {
      return handler(args...), Task<>();
    } else {
      return handler(args...);
    }
  }
  template <class R, class C, class... P, class... Args>
  Task<> Call(R (C::*operation)(P...), const Args&... args) {
    return Call([&] { return (static_cast<C*>(this)->*operation)(args...); });
  }

  void GiveAnswer(StackInstruction answer) { OwnAnswer().TrySetResult(std::move(answer)); }
  Task<> HandleTap(std::function<Task<>()> handler);
  void HandleClose();
  Task<> Guarded(std::function<Task<>()> work);
  Task<StackInstruction> ShowAndWait(CancellationToken token);
  void HideWindow(bool isForced);

  Ref<UIWindow> _window;  // none before it is opened
  bool _isBusy = false;   // with a tap
  bool _isHiding = false;
};

namespace WindowDetail {
// OnOpen takes the place of OnInitialize, which has two forms.
template <class TState, class TPayload = typename TState::ArgsType>
class WithoutOnInitialize : public TState {
  Task<> OnInitialize(TPayload, CancellationToken) final { return {}; }
};
template <class TState>
class WithoutOnInitialize<TState, Unit> : public TState {
  Task<> OnInitialize(CancellationToken) final { return {}; }
};
}  // namespace WindowDetail

/// A WindowState that stands behind a door: class ShopState : public WindowBehind<StoreRootState, ShopView>.
template <class TDoor, class TView>
class WindowBehind : public WindowDetail::WithoutOnInitialize<TDoor>, public AnyWindowState {
  using TPayload = typename TDoor::ArgsType;

 public:
  void OnBackKeyPressed() override { HandleClose(); }

 protected:
  /// Opens the window and fills it. With nothing to show, complete the state instead.
  virtual Task<> OnOpen(CancellationToken token) = 0;

  /// Makes the window, still hidden.
  Task<> OpenWindow(std::string key, Engine::Link<Engine::Node> parent, CancellationToken token) {
    auto view = co_await OpenView<TView>(std::move(key), std::move(parent), std::move(token));
    _window = view;
    if constexpr (requires { view->OnClose; }) {
      this->Subscriptions().Attach(view->OnClose.Subscribe(this, [this] { HandleClose(); }));
    }
  }
  bool HasWindow() const { return _window != nullptr; }
  TView& View() const { return static_cast<TView&>(*_window); }
  const TPayload& Payload() const { return *_payload; }

  /// An override calls this one.
  Task<> OnStop(bool isForced) override { return HideWindow(isForced), Task<>(); }

 private:
  Task<> OnInitializeWith(TPayload payload, CancellationToken token) final {
    _payload = std::move(payload);
    return Guarded([this, token] { return OnOpen(token); });
  }
  Task<StackInstruction> RunningForResult(CancellationToken token) final { return ShowAndWait(std::move(token)); }
  const StateAnswer& OwnAnswer() const final { return this->Answer; }

  std::optional<TPayload> _payload;
};

/// A state that shows one window. The window comes when the state runs and goes when it stops, while the next state
/// begins already. The back key and the view's OnClose, where it has one, lead to OnClose. A failure hides the window
/// and goes back. For the dark background, also derive from UseBackgroundAttribute.
///
///   Task<> ShopState::OnOpen(CancellationToken token) {
///     co_await OpenWindow("ShopPopup", Payload().Parent, token);
///     View().SetShelf(Payload().Shelf);
///     OnTap(View().Buy, &ShopState::OnBuy);
///   }
template <class TView, class TPayload = Unit>
class WindowState : public WindowBehind<State<TPayload>, TView> {};

}  // namespace Common
