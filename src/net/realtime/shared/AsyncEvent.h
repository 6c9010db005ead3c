#pragma once
#include "base/Event.h"
#include "base/Task.h"

namespace Corvane {

/// An event whose handlers are awaited one after another. The first failure ends the raising.
template <class T>
class AsyncEvent {
 public:
  using Handler = std::function<Task<>(T)>;

  Subscription Subscribe(Handler handler) {
    return _gather.Subscribe([handler](std::vector<Handler>& list) { list.push_back(handler); });
  }
  /// Holds the owner weakly.
  template <class O, class C>
  Subscription Subscribe(O* owner, Task<> (C::*operation)(T)) {
    return _gather.Subscribe(
        owner, [=](std::vector<Handler>& list) { list.push_back(std::bind_front(operation, Self(owner))); });
  }
  bool HasSubscribers() const { return _gather.HasSubscribers(); }

  Task<> InvokeAsync(T value) const {
    std::vector<Handler> handlers;
    _gather(handlers);
    for (auto& handler : handlers) co_await handler(value);
  }

 private:
  Event<std::vector<Handler>&> _gather;
};

}  // namespace Corvane
