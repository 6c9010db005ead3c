/*
 * Wraps a client in a layer with the same interface, so that callers can't tell the difference.
 * The base sends its forwarded calls through the virtual Target(), and a subclass can put a check
 * in front of them by overriding that one method. Disposal goes straight to the wrapped client
 * instead, so it still works when the override refuses. The factory holds the needs that it was
 * constructed with.
 */
#pragma once
#include "net/realtime/client/CorvaneClient.h"

namespace Corvane {

/// Hands every call on to its target.
class CorvaneClientDecoratorBase : public Object, public ICorvaneClient {
 public:
  CorvaneClientEvents& Events() override { return Target().Events(); }
  bool IsConnected() const override { return Target().IsConnected(); }
  std::optional<std::string> SessionId() const override { return Target().SessionId(); }
  Task<std::string> Connect(ConnectionEndpoint endpoint, CancellationToken token) override {
    return Target().Connect(std::move(endpoint), std::move(token));
  }
  Task<> Disconnect() override { return Target().Disconnect(); }
  Task<> Send(Message message, CancellationToken token) override {
    return Target().Send(std::move(message), std::move(token));
  }
  Task<> Pause(CancellationToken token) override { return Target().Pause(std::move(token)); }
  Task<> Resume(CancellationToken token) override { return Target().Resume(std::move(token)); }
  void SetNetworkAvailable(bool isNetworkAvailable) override { Target().SetNetworkAvailable(isNetworkAvailable); }
  void SetProxy(const std::string& host, int port) override { Target().SetProxy(host, port); }
  // Reads _target and not Target(): an override that throws after disposal has begun would
  // otherwise stop the disposal itself.
  Task<> DisposeAsync() override { return _target->DisposeAsync(); }

 protected:
  explicit CorvaneClientDecoratorBase(Ref<ICorvaneClient> target) : _target(std::move(target)) {}
  // Dereferences without a check, so the target must not be null. A throw from an override leaves
  // the forwarder directly and not through the returned task, as the forwarders are no coroutines.
  virtual ICorvaneClient& Target() const { return *_target; }

 private:
  Ref<ICorvaneClient> _target;
};

/// Disposes the client once, and fails every other call with ObjectDisposed from then on.
class CorvaneClientDisposeDecorator : public CorvaneClientDecoratorBase {
 public:
  CorvaneClientDisposeDecorator(Ref<ICorvaneClient> target, Ref<ICorvaneInternalObserver> internalObserver);
  /// Never fails: the observer is told.
  Task<> DisposeAsync() override;

 private:
  // The inherited forwarders come through here, which is why none of them has to be overridden.
  ICorvaneClient& Target() const override;
  Task<> DisposeTarget();

  Ref<ICorvaneInternalObserver> _internalObserver;
  DisposableAsyncObject _disposable;
};

class CorvaneClientFactory : public ICorvaneClientFactory {
 public:
  explicit CorvaneClientFactory(CorvaneClient::Needs needs) : _needs(std::move(needs)) {}
  Ref<ICorvaneClient> CreateCorvaneClient() override;

 private:
  CorvaneClient::Needs _needs;
};

}  // namespace Corvane
