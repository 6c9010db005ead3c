#pragma once
#include <functional>
#include <vector>

#include "base/Object.h"

/// Ends its subscription when it goes. The event may be gone before.
class [[nodiscard]] Subscription : public IDisposable {
 public:
  Subscription() = default;
  explicit Subscription(Weak<bool> alive) : _alive(std::move(alive)) {}
  Subscription(Subscription&&) = default;
  Subscription& operator=(Subscription&& other) noexcept {
    std::swap(_alive, other._alive);
    return *this;
  }
  ~Subscription() override { Dispose(); }
  void Dispose() override {
    if (auto alive = _alive.lock()) *alive = false;
    _alive.reset();
  }

 private:
  Weak<bool> _alive;
};

/// Calls its handlers in the order in which they came. Main thread only.
///
/// A handler may subscribe, unsubscribe or end the event itself: the list is taken out before it is walked, whoever
/// left meanwhile is skipped, whoever came is called from the next time on.
template <class... Args> class Event {
  struct Handler {
    bool Alive = true;
    bool HasOwner = false;
    Weak<Object> Owner;
    std::function<void(Args...)> Call;
  };
  using List = std::vector<Ref<Handler>>;

 public:
  template <class F> Subscription Subscribe(F call) {
    return Add(std::make_shared<Handler>(true, false, Weak<Object>(), std::move(call)));
  }
  /// Holds the owner weakly, keeps it alive during the call and skips it when it is gone.
  template <class O, class... P> Subscription Subscribe(O* owner, void (O::*operation)(P...)) {
    return Subscribe(owner, [owner, operation](Args... args) { (owner->*operation)(args...); });
  }
  template <class O, class F> Subscription Subscribe(O* owner, F call) {
    return Add(std::make_shared<Handler>(true, true, owner->weak_from_this(), std::move(call)));
  }

  void operator()(Args... args) const {
    auto list = _handlers;
    if (!list) return;
    for (auto& handler : *list) {
      if (!handler->Alive) continue;
      Ref<Object> owner = handler->Owner.lock();
      if (!handler->HasOwner || owner) handler->Call(args...);
    }
  }

  bool HasSubscribers() const {
    return _handlers && std::any_of(_handlers->begin(), _handlers->end(), [](auto& h) { return h->Alive; });
  }
  /// Drops every handler.
  void Clear() {
    if (!_handlers) return;
    for (auto& handler : *_handlers) handler->Alive = false;
    _handlers = nullptr;
  }

 private:
  Subscription Add(Ref<Handler> added) {
    auto next = std::make_shared<List>();
    if (_handlers) {
      for (auto& handler : *_handlers) {
        if (handler->Alive) next->push_back(handler);
      }
    }
    next->push_back(added);
    _handlers = next;
    return Subscription(Ref<bool>(added, &added->Alive));
  }

  Ref<const List> _handlers;
};
