#pragma once
#include "base/AsyncSemaphore.h"
#include "net/realtime/messaging/MessagingObservers.h"

namespace Messaging {

enum class Operation { Start, Stop, Pause, Resume };

/// Hands every call on to its target. Start, Stop, Pause and Resume all go through Execute.
class MessagingDecoratorBase : public Object, public IMessagingClient {
 public:
  Event<const std::string&, const std::string&>& UnsubscribedDtoReceived() override {
    return Target().UnsubscribedDtoReceived();
  }
  bool IsConnected() const override { return Target().IsConnected(); }
  Task<> Start(CancellationToken token) final { return Execute(Operation::Start, std::move(token)); }
  Task<> Stop(CancellationToken token) final { return Execute(Operation::Stop, std::move(token)); }
  Task<> Pause(CancellationToken token) final { return Execute(Operation::Pause, std::move(token)); }
  Task<> Resume(CancellationToken token) final { return Execute(Operation::Resume, std::move(token)); }
  void SetNetworkAvailable(bool available) override { Target().SetNetworkAvailable(available); }
  void SetProxy(const std::string& host, int port) override { Target().SetProxy(host, port); }
  MessagingSubscriptionToken AddSubscription(MessagingSubscription subscription) override {
    return Target().AddSubscription(std::move(subscription));
  }
  void Unsubscribe(const Ref<const MessagingSubscription>& subscription) override {
    Target().Unsubscribe(subscription);
  }
  void UnsubscribeAll() override { Target().UnsubscribeAll(); }
  Task<> DisposeAsync() override { return _target->DisposeAsync(); }

 protected:
  MessagingDecoratorBase(Ref<IMessagingClient> target, std::string_view tag)
      : _log(GetLogger(tag)), _target(std::move(target)) {}
  virtual IMessagingClient& Target() const { return *_target; }
  virtual Task<> Execute(Operation operation, CancellationToken token);

  Corvane::Logger _log;

 private:
  Ref<IMessagingClient> _target;
};

/// Runs the operations one at a time, on the messaging thread.
class MessagingContextDecorator : public MessagingDecoratorBase {
 public:
  MessagingContextDecorator(Ref<MessagingTaskRunner> runner, Ref<IMessagingClient> target)
      : MessagingDecoratorBase(std::move(target), "MessagingContextDecorator"), _runner(std::move(runner)) {}
  Task<> DisposeAsync() override;

 private:
  Task<> Execute(Operation operation, CancellationToken token) override;
  Task<> RunInTurn(std::string name, std::function<Task<>()> work, CancellationToken token);

  Ref<MessagingTaskRunner> _runner;
  AsyncSemaphore _semaphore;
};

/// A newer operation cancels the one before, which then ends as a success.
class MessagingOperationCancellationDecorator : public MessagingDecoratorBase {
 public:
  explicit MessagingOperationCancellationDecorator(Ref<IMessagingClient> target)
      : MessagingDecoratorBase(std::move(target), "MessagingOperationCancellationDecorator") {}
  Task<> DisposeAsync() override;

 private:
  Task<> Execute(Operation operation, CancellationToken token) override;

  CancellationSource _actionCts;
};

/// Disposes once and never fails at it. From then on every other call fails with ObjectDisposed.
class MessagingDisposeDecorator : public MessagingDecoratorBase {
 public:
  MessagingDisposeDecorator(Ref<IMessagingClient> target, Ref<IMessagingInternalObserver> internalObserver);
  Task<> DisposeAsync() override { co_await _disposable.DisposeAsync(); }

 private:
  IMessagingClient& Target() const override;
  Task<> DisposeTarget();

  Ref<IMessagingInternalObserver> _internalObserver;
  Corvane::DisposableAsyncObject _disposable;
};

/// Writes each operation into the log, for the alerts to carry.
class MessagingClientLogDecorator : public MessagingDecoratorBase {
 public:
  explicit MessagingClientLogDecorator(Ref<IMessagingClient> target)
      : MessagingDecoratorBase(std::move(target), "MessagingClientLogDecorator") {}
  void SetNetworkAvailable(bool available) override;
  Task<> DisposeAsync() override;

 private:
  Task<> Execute(Operation operation, CancellationToken token) override;
};

}  // namespace Messaging
