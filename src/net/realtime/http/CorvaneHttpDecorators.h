#pragma once
#include "net/realtime/http/CorvaneHttpClient.h"
#include "net/realtime/shared/Logging.h"

namespace Corvane::Http {

class TimeoutCorvaneHttpClientDecorator : public Object, public ICorvaneHttpClient {
 public:
  TimeoutCorvaneHttpClientDecorator(Ref<ICorvaneHttpClient> target, int timeoutMs);
  Task<Ref<void>> Send(CorvaneHttpRequest request, DtoType answer, CancellationToken token) override;

 private:
  Ref<ICorvaneHttpClient> _target;
  int _timeoutMs;
  Logger _log{"TimeoutCorvaneHttpClientDecorator"};
};

class IRetryCorvaneHttpClientObserver {
 public:
  virtual ~IRetryCorvaneHttpClientObserver() = default;
  virtual void OnCorvaneHttpClientRetry(const std::exception_ptr& /*reason*/) {}
};

/// Repeats a failed request after a fixed pause, unless the server has refused it with a status from 400 to 499.
class RetryCorvaneHttpClientDecorator : public Object, public ICorvaneHttpClient {
 public:
  RetryCorvaneHttpClientDecorator(Ref<ICorvaneHttpClient> target, int retriesCount, int retryDelayMs,
                                  Ref<IRetryCorvaneHttpClientObserver> observer = nullptr);
  Task<Ref<void>> Send(CorvaneHttpRequest request, DtoType answer, CancellationToken token) override;

 private:
  /// Throws the failure where no attempt may follow it.
  void Judge(int attempt, const std::exception_ptr& failure) const;

  Ref<ICorvaneHttpClient> _target;
  int _retriesCount, _retryDelayMs;
  Ref<IRetryCorvaneHttpClientObserver> _observer;
  Logger _log{"RetryCorvaneHttpClientDecorator"};
};

struct CorvaneHttpClientSettings {
  int TimeoutMs;     ///< of each attempt; 0: none
  int RetriesCount;  ///< attempts, the first included
  int RetryDelayMs;
};

/// Makes a client with the decorators that the settings ask for.
struct SystemNetCorvaneHttpClientFactory {
  HttpClientSource Source;
  Ref<IDtoFormatter> Formatter;
  CorvaneHttpClientSettings Settings;
  Ref<IRetryCorvaneHttpClientObserver> Observer = nullptr;

  Ref<ICorvaneHttpClient> Create() const;
};

}  // namespace Corvane::Http
