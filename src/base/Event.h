#pragma once
#include <exception>
#include <functional>
#include <vector>

#include "base/Object.h"

namespace EventDetail {
/// What a subscription knows of its handler.
struct HandlerBase {
  bool Alive = true;
  int Running = 0;
  virtual ~HandlerBase() = default;
  /// Never calls it again. What the handler holds goes at once, or as soon as it has returned.
  void End() {
    Alive = false;
    if (!Running) Release();
  }
  virtual void Release() = 0;
};
void LogFailure(const std::exception_ptr& failure);
}  // namespace EventDetail

/// Ends its subscription when it goes. The event may be gone before.
class [[nodiscard]] Subscription : public IDisposable {
 public:
  Subscription() = default;
  explicit Subscription(Weak<EventDetail::HandlerBase> handler) : _handler(std::move(handler)) {}
  Subscription(Subscription&&) = default;
  Subscription& operator=(Subscription&& other) noexcept {
    std::swap(_handler, other._handler);
    return *this;
  }
  ~Subscription() override { Dispose(); }
  void Dispose() override {
    if (auto handler = std::exchange(_handler, {}).lock()) handler->End();
  }

 private:
  Weak<EventDetail::HandlerBase> _handler;
};

/// Calls its handlers in the order in which they came. Main thread only.
///
/// A handler may subscribe, unsubscribe or end the event itself: whoever left meanwhile is skipped, whoever came is
/// called from the next time on.
template <class... Args>
class Event {
  struct Handler final : EventDetail::HandlerBase {
    bool HasOwner;
    Weak<Object> Owner;
    std::function<void(Args...)> Call;

    Handler(bool hasOwner, Weak<Object> owner, std::function<void(Args...)> call)
        : HasOwner(hasOwner), Owner(std::move(owner)), Call(std::move(call)) {}
    void Release() override { auto dropped = std::exchange(Call, nullptr); }
  };
  struct Running {  // a handler may throw
    Handler& Of;
    explicit Running(Handler& handler) : Of(handler) { ++Of.Running; }
    ~Running() {
      if (!--Of.Running && !Of.Alive) Of.Release();
    }
  };
  using List = std::vector<Ref<Handler>>;

 public:
  Event() = default;
  Event(const Event&) = delete;  // a copy would share the handlers
  Event& operator=(const Event&) = delete;

  template <class F>
  Subscription Subscribe(F call) {
    return Add(false, {}, std::move(call));
  }
  /// Holds the owner weakly, keeps it alive during the call and skips it when it is gone. The operation may be a task.
  template <class O, class C, class R, class... P>
  Subscription Subscribe(O* owner, R (C::*operation)(P...)) {
    return Subscribe(owner, [owner, operation](Args... args) { static_cast<void>((owner->*operation)(args...)); });
  }
  template <class O, class F>
  Subscription Subscribe(O* owner, F call) {
    return Add(true, owner->weak_from_this(), std::move(call));
  }

  void operator()(Args... args) const {
    Walk([&](Handler& handler) { handler.Call(args...); });
  }
  /// Calls every handler, also after one has failed. Failures are logged.
  void SafeInvoke(Args... args) const {
    Walk([&](Handler& handler) {
      try {
        handler.Call(args...);
      } catch (...) {
        EventDetail::LogFailure(std::current_exception());
      }
    });
  }

  bool HasSubscribers() const { return _handlers && std::ranges::any_of(*_handlers, &Handler::Alive); }
  /// Drops every handler.
  void Clear() {
    if (auto list = std::exchange(_handlers, nullptr)) {
      for (auto& handler : *list) handler->End();
    }
  }

 private:
  template <class F>
  void Walk(F call) const {
    auto list = _handlers;
    if (!list) return;
    for (auto& handler : *list) {
      if (!handler->Alive) continue;
      Ref<Object> owner = handler->Owner.lock();
      if (handler->HasOwner && !owner) continue;
      Running running(*handler);
      call(*handler);
    }
  }
  Subscription Add(bool hasOwner, Weak<Object> owner, std::function<void(Args...)> call) {
    auto isLive = [](auto& handler) { return handler->Alive; };
    if (!_handlers) {
      _handlers = std::make_shared<List>();
    } else if (_handlers.use_count() > 1) {  // it is being walked
      auto next = std::make_shared<List>();
      std::ranges::copy_if(*_handlers, std::back_inserter(*next), isLive);
      _handlers = next;
    } else if (_handlers->size() == _handlers->capacity()) {
      std::erase_if(*_handlers, std::not_fn(isLive));
    }
    _handlers->push_back(std::make_shared<Handler>(hasOwner, std::move(owner), std::move(call)));
    return Subscription(_handlers->back());
  }

  Ref<List> _handlers;
};
