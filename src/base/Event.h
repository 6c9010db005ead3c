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
  void End();
  virtual void Release() = 0;
};
struct OwnedHandler : HandlerBase {
  bool HasOwner;
  Weak<Object> Owner;
  OwnedHandler(bool hasOwner, Weak<Object> owner) : HasOwner(hasOwner), Owner(std::move(owner)) {}
};
using Handlers = std::vector<Ref<OwnedHandler>>;

/// Keeps the owner alive while a handler runs. False when it is not to be called.
class Call {
 public:
  explicit Call(OwnedHandler& handler);
  ~Call();
  explicit operator bool() const { return _handler; }

 private:
  OwnedHandler* _handler = nullptr;
  Ref<Object> _owner;
};

void Add(Ref<Handlers>& handlers, Ref<OwnedHandler> added);
void Clear(Ref<Handlers>& handlers);
bool HasSubscribers(const Ref<Handlers>& handlers);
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
  void Dispose() override;

 private:
  Weak<EventDetail::HandlerBase> _handler;
};

/// Calls its handlers in the order in which they came. Main thread only.
///
/// A handler may subscribe, unsubscribe or end the event itself: a handler that left meanwhile is skipped, one that
/// came is called from the next time on.
template <class... Args>
class Event {
  struct Handler final : EventDetail::OwnedHandler {
    std::function<void(Args...)> Call;
    Handler(bool hasOwner, Weak<Object> owner, std::function<void(Args...)> call)
        : OwnedHandler(hasOwner, std::move(owner)), Call(std::move(call)) {}
    void Release() override { auto dropped = std::exchange(Call, nullptr); }
  };

 public:
  Event() = default;
  Event(const Event&) = delete;  // a copy would share the handlers
  Event& operator=(const Event&) = delete;

  Subscription Subscribe(std::function<void(Args...)> call) { return Add(false, {}, std::move(call)); }
  /// Holds the owner weakly, keeps it alive during the call and skips it when it is gone. The operation may be a task.
  template <class O, class C, class R, class... P>
  Subscription Subscribe(O* owner, R (C::*operation)(P...)) {
    return Add(true, owner->weak_from_this(),
               [owner, operation](Args... args) { static_cast<void>((owner->*operation)(args...)); });
  }
  template <class O, class F>
  Subscription Subscribe(O* owner, F call) {
    return Add(true, owner->weak_from_this(), std::move(call));
  }

  void operator()(Args... args) const {
    auto list = _handlers;
    if (!list) return;
    for (auto& handler : *list) {
      if (EventDetail::Call call(*handler); call) static_cast<Handler&>(*handler).Call(args...);
    }
  }

  /// Calls every handler, also after one has failed. Failures are logged.
  void SafeInvoke(Args... args) const {
    auto list = _handlers;
    if (!list) return;
    for (auto& handler : *list) {
      try {
        if (EventDetail::Call call(*handler); call) static_cast<Handler&>(*handler).Call(args...);
      } catch (...) {
        EventDetail::LogFailure(std::current_exception());
      }
    }
  }

  bool HasSubscribers() const { return EventDetail::HasSubscribers(_handlers); }
  /// Drops every handler.
  void Clear() { EventDetail::Clear(_handlers); }

 private:
  Subscription Add(bool hasOwner, Weak<Object> owner, std::function<void(Args...)> call) {
    EventDetail::OwnedHandler* made = new Handler(hasOwner, std::move(owner), std::move(call));
    Ref<EventDetail::OwnedHandler> added(made);
    EventDetail::Add(_handlers, added);
    return Subscription(added);
  }

  Ref<EventDetail::Handlers> _handlers;
};
