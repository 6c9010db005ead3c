#pragma once
#include "net/realtime/client/IConnection.h"
#include "net/realtime/shared/Tasks.h"

// A connection raises events before the client has subscribed to it. These keep them for the first handler.

namespace Corvane {

template <class... Args>
class AsyncVoidEventBuffer {
 public:
  using Handler = std::function<void(Args...)>;

  /// What was kept is handed to the handler inside this call.
  Subscription Subscribe(Handler handler) {
    for (size_t i = 0; i < _captured.size(); ++i) {  // the handler may raise more
      try {
        std::apply(handler, auto(_captured[i]));
      } catch (...) {
        Logger("AsyncVoidEventBuffer").Error(std::current_exception(), "Exception on handler invocation");
      }
    }
    _captured.clear();
    return _handlers.Subscribe(std::move(handler));
  }

  void operator()(Args... args) {
    if (_handlers.HasSubscribers()) return _handlers(args...);
    _captured.emplace_back(args...);
  }

 private:
  Event<Args...> _handlers;
  std::vector<std::tuple<std::decay_t<Args>...>> _captured;
};

/// The code that raises it waits until a handler has come and has handled the value, and ends as that handler has.
template <class T>
class AsyncEventBuffer {
 public:
  using Handler = AsyncEvent<T>::Handler;

  Subscription Subscribe(Handler handler) {
    auto subscription = _handlers.Subscribe(handler);
    Replay(std::exchange(_deferred, {}), std::move(handler)).Forget();
    return subscription;
  }

  Task<> InvokeAsync(T value) {
    if (_handlers.HasSubscribers()) co_return co_await _handlers.InvokeAsync(std::move(value));
    co_await _deferred.emplace_back(std::move(value)).Completion;
  }

 private:
  struct DeferredAsyncCall {
    T Value;
    CompletionSource<> Completion = {};
  };

  static Task<> Replay(std::vector<DeferredAsyncCall> calls, Handler handler) {
    for (auto& call : calls) {
      try {
        co_await handler(std::move(call.Value));
        call.Completion.TrySetResult();
      } catch (...) {
        call.Completion.TrySetException(std::current_exception());
      }
    }
  }

  AsyncEvent<T> _handlers;
  std::vector<DeferredAsyncCall> _deferred;
};

class EventBufferConnectionDecorator : public IConnection {
 public:
  explicit EventBufferConnectionDecorator(Ref<IConnection> target)
      : _target(std::move(target)),
        _forwarding(_target->Subscribe({
            [buffers = _buffers](auto& id) { buffers->MessageDelivered(id); },
            [buffers = _buffers](Message message) { return buffers->MessageReceived.InvokeAsync(std::move(message)); },
            [buffers = _buffers] { buffers->HeartbeatLost(); },
            [buffers = _buffers] { buffers->HeartbeatRestored(); },
            [buffers = _buffers](auto& text) { buffers->ProtocolErrorOccurred(text); },
            [buffers = _buffers](auto& failure) { buffers->TransportStopped(failure); },
        })) {}

  std::vector<Subscription> Subscribe(ConnectionHandlers handlers) override {
    return auto(_buffers)->Subscribe(std::move(handlers));  // a handler that is called at once may end this object
  }
  bool IsConnected() const override { return _target->IsConnected(); }
  const std::string& ConnectionId() const override { return _target->ConnectionId(); }
  Task<> Start(ConnectionRequest request, CancellationToken token) override {
    return _target->Start(std::move(request), std::move(token));
  }
  Task<> Stop(bool graceful) override { return _target->Stop(graceful); }
  Task<> Send(Message message, CancellationToken token) override {
    return _target->Send(std::move(message), std::move(token));
  }

 private:
  using Buffers = ConnectionEvents<AsyncVoidEventBuffer, AsyncEventBuffer>;
  Ref<Buffers> _buffers = std::make_shared<Buffers>();
  Ref<IConnection> _target;
  std::vector<Subscription> _forwarding;
};

}  // namespace Corvane
