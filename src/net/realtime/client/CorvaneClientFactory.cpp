#include "net/realtime/client/CorvaneClientFactory.h"

namespace Corvane {

CorvaneClientDisposeDecorator::CorvaneClientDisposeDecorator(Ref<ICorvaneClient> target,
                                                             Ref<ICorvaneInternalObserver> internalObserver)
    : CorvaneClientDecoratorBase(std::move(target)),
      _internalObserver(std::move(internalObserver)),
      _disposable([this] { return DisposeTarget(); }, "CorvaneClient",
                  Logger("CorvaneClientDisposeDecorator", {"CorvaneClient"})) {}

Task<> CorvaneClientDisposeDecorator::DisposeAsync() { co_await _disposable.DisposeAsync(); }

Task<> CorvaneClientDisposeDecorator::DisposeTarget() {
  auto failure = co_await FailureOf(CorvaneClientDecoratorBase::DisposeAsync());
  if (failure) _internalObserver->OnCorvaneClientDisposeException(failure);
}

ICorvaneClient& CorvaneClientDisposeDecorator::Target() const {
  _disposable.ThrowIfDisposed();
  return CorvaneClientDecoratorBase::Target();
}

Ref<ICorvaneClient> CorvaneClientFactory::CreateCorvaneClient() {
  return std::make_shared<CorvaneClientDisposeDecorator>(std::make_shared<CorvaneClient>(_needs),
                                                         _needs.InternalObserver);
}

}  // namespace Corvane
