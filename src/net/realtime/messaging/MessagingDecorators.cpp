#include "net/realtime/messaging/MessagingDecorators.h"

#include "net/http/Uri.h"

namespace Messaging {

Task<> MessagingDecoratorBase::Execute(Operation operation, CancellationToken token) {
  switch (operation) {
    case Operation::Start: return Target().Start(std::move(token));
    case Operation::Stop: return Target().Stop(std::move(token));
    case Operation::Pause: return Target().Pause(std::move(token));
    case Operation::Resume: return Target().Resume(std::move(token));
  }
  std::unreachable();
}

Task<> MessagingContextDecorator::Execute(Operation operation, CancellationToken token) {
  return RunInTurn(ToText(operation), [=, this] { return MessagingDecoratorBase::Execute(operation, token); }, token);
}

Task<> MessagingContextDecorator::DisposeAsync() {
  co_await RunInTurn("DisposeAsync", [this] { return MessagingDecoratorBase::DisposeAsync(); }, {});
  _runner->Dispose();
}

Task<> MessagingContextDecorator::RunInTurn(std::string name, std::function<Task<>()> work, CancellationToken token) {
  _log.Debug("Schedule '{}'", name);
  auto turn = co_await _semaphore.Enter(token);
  _log.Debug("Start '{}'", name);
  auto failure = co_await Corvane::FailureOf(_runner->RunAsync(std::move(work), token));
  _log.Debug("Complete '{}'", name);
  if (failure) std::rethrow_exception(failure);
}

Task<> MessagingOperationCancellationDecorator::Execute(Operation operation, CancellationToken token) {
  auto superseded = Corvane::RenewCancellationTokenSource(_actionCts);
  _log.Debug("Execute: {}", operation);
  try {
    co_await MessagingDecoratorBase::Execute(operation, GetLinkedToken(superseded, token));
    _log.Debug("Executed: {}", operation);
  } catch (...) {
    if (superseded.IsCancelled()) co_return _log.Info("Cancelled: {}", operation);
    _log.Warn("Throw exception: {} {}", operation, MessageOf(std::current_exception()));
    throw;
  }
}

Task<> MessagingOperationCancellationDecorator::DisposeAsync() {
  _actionCts.Cancel();
  return MessagingDecoratorBase::DisposeAsync();
}

MessagingDisposeDecorator::MessagingDisposeDecorator(Ref<IMessagingClient> target,
                                                     Ref<IMessagingInternalObserver> internalObserver)
    : MessagingDecoratorBase(std::move(target), "MessagingDisposeDecorator"),
      _internalObserver(std::move(internalObserver)),
      _disposable([this] { return DisposeTarget(); }, "MessagingClient", _log) {}

IMessagingClient& MessagingDisposeDecorator::Target() const {
  _disposable.ThrowIfDisposed();
  return MessagingDecoratorBase::Target();
}

Task<> MessagingDisposeDecorator::DisposeTarget() {
  auto failure = co_await Corvane::FailureOf(MessagingDecoratorBase::DisposeAsync());
  if (!failure) co_return;
  _log.Error(failure, "Got exception during dispose");
  _internalObserver->OnDisposeFailed(failure);
}

Task<> MessagingClientLogDecorator::Execute(Operation operation, CancellationToken token) {
  _log.Debug("Execute {}", Http::ToLowerAscii(ToText(operation)));
  co_await MessagingDecoratorBase::Execute(operation, std::move(token));
  _log.Debug("{} executed", operation);
}

void MessagingClientLogDecorator::SetNetworkAvailable(bool available) {
  _log.Debug("Execute set network available {}", available);
  MessagingDecoratorBase::SetNetworkAvailable(available);
  _log.Debug("Set network available executed");
}

Task<> MessagingClientLogDecorator::DisposeAsync() {
  _log.Debug("Execute dispose");
  co_await MessagingDecoratorBase::DisposeAsync();
  _log.Debug("Dispose executed");
}

}  // namespace Messaging
