#include "net/realtime/client/ConnectionStrategy.h"

#include "net/realtime/transports/Transport.h"

namespace Corvane {

Task<Ref<IConnection>> ConnectionLoop::Execute(CreateAndStartConnectionCallback callback,
                                               CancellationToken token) const {
  if (RetryCount < 1)
    throw ArgumentOutOfRange("retryCount", std::to_string(RetryCount), "retryCount must be 1 or greater");
  Logger log("ConnectionLoop");
  log.Info("Connecting with {} transport...", TransportType);
  std::vector<std::exception_ptr> failures;
  for (int attempt = 1; attempt <= RetryCount; ++attempt) {
    if (!failures.empty()) {
      Observer->OnConnectionLoopRetry(failures.back());
      log.Info("Retry attempt {}/{} has been failed. Retrying...", attempt, RetryCount);
      co_await DelayMs(RetryDelayMs, token);
      log.Info("Prolonging session");
      co_await Prolong(token);
    }
    try {
      auto connection = co_await callback(TransportType, token);
      log.Info("Connected with {} transport", TransportType);
      co_return connection;
    } catch (...) {
      log.Warn(failures.emplace_back(std::current_exception()), "Connection with {} transport failed", TransportType);
    }
    if (token.IsCancelled()) {
      auto text = Format("Connection with {} transport has been cancelled", TransportType);
      log.Info("{}", text);
      throw CanceledException(text);
    }
    if (As<Transports::TransportInvalidRequestException>(failures.back())) break;
  }
  if (failures.size() == 1) {
    throw CorvaneConnectionException(Format("Can't connect corvane client via {}", TransportType), failures.front());
  }
  throw CorvaneRetryConnectionException(Format("Reached maximum retry attempts count with {}", TransportType),
                                        failures);
}

Task<Ref<IConnection>> DefaultCorvaneConnectionStrategy::Execute(CreateAndStartConnectionCallback callback,
                                                                 CancellationToken token) {
  using enum CorvaneEventType;
  auto& settings = _use.Settings;
  Phase preferred{settings.PreferredTransportType, settings.TransportConnectRetryCount, ActivatePreferred,
                  PreferredActivated};
  Phase fallback{settings.FallbackTransportType, settings.FallbackTransportConnectRetryCount, ActivateFallback,
                 FallbackActivated};
  _log.Debug("Start connection strategy");
  try {
    co_return co_await Run(preferred, callback, token);
  } catch (const CorvaneConnectionException& error) {
    auto failure = std::current_exception();
    _log.Warn(failure, "Execute fallback because of exception");
    _use.EventObserver->OnCorvaneEvent(CorvaneEventHelpers::BuildPreferredFailed(failure, preferred.TransportType));
    if (As<Transports::TransportInvalidRequestException>(error.Inner())) throw;
  }
  co_await _use.Prolong(token);
  try {
    co_return co_await Run(fallback, callback, token);
  } catch (const CorvaneConnectionException&) {
    auto failure = std::current_exception();
    _use.EventObserver->OnCorvaneEvent(CorvaneEventHelpers::BuildFallbackFailed(failure, fallback.TransportType));
    _log.Warn("Fallback failed: {}", MessageOf(GetRootException(failure)));
    throw;
  }
}

Task<Ref<IConnection>> DefaultCorvaneConnectionStrategy::Run(Phase phase, CreateAndStartConnectionCallback callback,
                                                             CancellationToken token) {
  ConnectionLoop loop{phase.TransportType, phase.RetryCount, _use.Settings.ConnectRetryDelayMilliseconds, _use.Prolong,
                      _use.LoopObserver};
  _use.EventObserver->OnCorvaneEvent(CorvaneEventHelpers::BuildStep(phase.Activate, phase.TransportType));
  auto connection = co_await loop.Execute(std::move(callback), std::move(token));
  _use.EventObserver->OnCorvaneEvent(CorvaneEventHelpers::BuildStep(phase.Activated, phase.TransportType));
  _log.Debug("Connection strategy completed with {}", phase.TransportType);
  co_return connection;
}

}  // namespace Corvane
