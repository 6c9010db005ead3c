#pragma once
#include <functional>

#include "base/FrameLoop.h"
#include "net/http/HttpService.h"

namespace Http {

/// When a call is tried again, after a wait that doubles each time. Attempts are counted from 0.
struct RetryPolicy {
  int MaxRetriesCount = 0;
  std::int32_t DelayBaselineMs = 0;
  std::function<bool(const HttpResponse&)> RetriesResponse = {};
  std::function<bool(const std::exception_ptr&)> RetriesFailure = {};

  static RetryPolicy OnNoResponse(int retries = 3, std::int32_t delayBaselineMs = 100);
  static RetryPolicy OnServerErrors(int retries = 3, std::int32_t delayBaselineMs = 500);
  /// The game's: a missing answer or a time-out, after 1, 2 and 4 seconds.
  static RetryPolicy NetworkDefault();

  bool ShouldRetryOnResponse(const HttpResponse& response, int attemptIndex) const {
    return attemptIndex < MaxRetriesCount && RetriesResponse && RetriesResponse(response);
  }
  bool ShouldRetryOnException(const std::exception_ptr& failure, int attemptIndex) const {
    return attemptIndex < MaxRetriesCount && RetriesFailure && RetriesFailure(failure);
  }
  std::int32_t GetNextRetryDelayMs(int attemptIndex) const {
    return std::int32_t(std::uint32_t(DelayBaselineMs) << (attemptIndex % 32));
  }
};

/// Runs `attempt(index)` until the policy is content with its result or its failure. The token only ends the waits.
template <class T, class F>
Task<T> ExecuteWithRetries(RetryPolicy policy, F attempt, CancellationToken token) {
  for (int index = 0;; ++index) {
    try {
      if constexpr (std::is_same_v<T, HttpResponse>) {
        auto response = co_await attempt(index);
        if (!policy.ShouldRetryOnResponse(response, index)) co_return response;
      } else {
        co_return co_await attempt(index);
      }
    } catch (...) {
      if (!policy.ShouldRetryOnException(std::current_exception(), index)) throw;
    }
    co_await Delay(policy.GetNextRetryDelayMs(index) / 1000., token, Clock::Real);
  }
}

/// One policy for all calls, except for addresses that were given their own.
class NetworkRetryPoliciesHolder {
 public:
  explicit NetworkRetryPoliciesHolder(RetryPolicy defaultPolicy) : _default(std::move(defaultPolicy)) {}
  const RetryPolicy& GetPolicy(const std::string& url) const {
    auto found = _policies.find(url);
    return found == _policies.end() ? _default : found->second;
  }
  void Add(const std::string& url, RetryPolicy policy) { _policies[url] = std::move(policy); }
  void Remove(const std::string& url) { _policies.erase(url); }
  void Clear() { _policies.clear(); }

 private:
  RetryPolicy _default;
  std::map<std::string, RetryPolicy> _policies;
};

/// Repeats a call by its policy, and numbers the attempts from 1 in the header "attempt".
class RetryHttpServiceDecorator : public HttpDecorator {
 public:
  static constexpr int kOrderOnNoResponse = -90, kOrderOnServerErrors = -80;
  RetryHttpServiceDecorator(Ref<IHttpService> inner, Ref<NetworkRetryPoliciesHolder> policies)
      : HttpDecorator(std::move(inner)), _policies(std::move(policies)) {}
  RetryHttpServiceDecorator(Ref<IHttpService> inner, RetryPolicy policy)
      : RetryHttpServiceDecorator(std::move(inner), std::make_shared<NetworkRetryPoliciesHolder>(std::move(policy))) {}
  Task<HttpResponse> SendRequestAsync(HttpRequest request, CancellationToken token) override;

 private:
  Ref<NetworkRetryPoliciesHolder> _policies;
};

}  // namespace Http
