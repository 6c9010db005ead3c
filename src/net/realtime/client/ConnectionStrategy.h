#pragma once
#include "net/realtime/client/AuthorizationService.h"
#include "net/realtime/client/IConnection.h"
#include "net/realtime/shared/Observers.h"

namespace Corvane {

/// One attempt: gives a started connection.
using CreateAndStartConnectionCallback = std::function<Task<Ref<IConnection>>(TransportType, CancellationToken)>;
/// Replaces the client's endpoint with one whose session has been prolonged.
using ProlongCallback = std::function<Task<>(CancellationToken)>;

/// The attempts on one transport, with a pause and a prolonging between them. A request that the server has refused is
/// not repeated. The caller keeps the loop until Execute has ended.
struct ConnectionLoop {
  Corvane::TransportType TransportType;
  int RetryCount;  ///< attempts, the first included
  int RetryDelayMs;
  ProlongCallback Prolong;
  Ref<IConnectionLoopObserver> Observer;

  /// Fails with a CorvaneConnectionException when the attempts are used up.
  Task<Ref<IConnection>> Execute(CreateAndStartConnectionCallback callback, CancellationToken token) const;
};

class ICorvaneConnectionStrategy {
 public:
  virtual ~ICorvaneConnectionStrategy() = default;
  virtual Task<Ref<IConnection>> Execute(CreateAndStartConnectionCallback callback, CancellationToken token) = 0;
};

/// The preferred transport, then the fallback, unless the server has refused the very first request.
class DefaultCorvaneConnectionStrategy : public Object, public ICorvaneConnectionStrategy {
 public:
  struct Needs {
    CorvaneClientSettings Settings;
    ProlongCallback Prolong;
    Ref<ICorvaneEventObserver> EventObserver;
    Ref<IConnectionLoopObserver> LoopObserver;
  };
  explicit DefaultCorvaneConnectionStrategy(Needs needs) : _use(std::move(needs)) {}
  Task<Ref<IConnection>> Execute(CreateAndStartConnectionCallback callback, CancellationToken token) override;

 private:
  struct Phase {
    Corvane::TransportType TransportType;
    int RetryCount;
    CorvaneEventType Activate, Activated;
  };
  Task<Ref<IConnection>> Run(Phase phase, CreateAndStartConnectionCallback callback, CancellationToken token);

  Needs _use;
  Logger _log{"DefaultCorvaneConnectionStrategy"};
};

}  // namespace Corvane
