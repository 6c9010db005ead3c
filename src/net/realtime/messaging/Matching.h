#pragma once
#include "net/realtime/http/CorvaneHttpClient.h"
#include "net/realtime/messaging/MessagingTaskRunner.h"

// Before each connect the services are asked where to connect.

namespace Messaging::Matching {

/// Each becomes a header of the request. None: the application has nothing to present yet.
using MatchingParameters = std::optional<std::map<std::string, std::string>>;
using GetMatchingParametersCallback = std::function<Task<MatchingParameters>(CancellationToken)>;

/// "{a: 1, b: 2}"; empty for an empty map, "null" for none.
std::string DictionaryToString(const MatchingParameters& parameters);

/// Once checked, none of the three is missing or blank.
struct MessagingMatchResponse {
  std::optional<std::string> Token, Address, Destination;
  static void Describe(Fields<MessagingMatchResponse>& f);
};

class MessagingMatchingApiException : public Error {
 public:
  explicit MessagingMatchingApiException(std::exception_ptr inner)
      : Error("Messaging api exception", std::move(inner)) {}
};
class MessagingMatchingApiCancelledException : public Corvane::CanceledException {
 public:
  explicit MessagingMatchingApiCancelledException(std::exception_ptr inner)
      : CanceledException("Matching api cancelled", std::move(inner)) {}
};
class MatchingParametersProducerException : public Error {
 public:
  explicit MatchingParametersProducerException(std::exception_ptr inner)
      : Error("Exception in matching parameters producer", std::move(inner)) {}
};
class MatchingParametersProducerCancelledException : public Corvane::CanceledException {
 public:
  explicit MatchingParametersProducerCancelledException(std::exception_ptr inner)
      : CanceledException("Matching parameters cancelled exception", std::move(inner)) {}
};
// An application's own matchers throw it.
class MatchingCancelledException : public Corvane::CanceledException {
  using CanceledException::CanceledException;
};
class MessagingMatchingException : public Corvane::CommunicationException {
  using CommunicationException::CommunicationException;
};

class CallbackMessagingMatchingParametersProducer : public Object {
 public:
  CallbackMessagingMatchingParametersProducer(GetMatchingParametersCallback callback, int timeoutMs)
      : _callback(std::move(callback)), _timeoutMs(timeoutMs) {}
  Task<MatchingParameters> GetMatchingParameters(CancellationToken token);

 private:
  GetMatchingParametersCallback _callback;
  int _timeoutMs;
};

enum class MessagingMatchingApiError {
  RequestFailed,
  NonSuccessStatusCode,
  ReadResponseFailed,
  DeserializeFailed,
  NonSuccessResponse,
  InvalidResponse
};

class IMessagingMatchingApiObserver {
 public:
  virtual ~IMessagingMatchingApiObserver() = default;
  virtual void Error(MessagingMatchingApiError, const std::string& /*message*/, const std::exception_ptr&) {}
};
class NullMessagingMatchingApiObserver final : public IMessagingMatchingApiObserver {};

class IMessagingMatchingApi {
 public:
  virtual ~IMessagingMatchingApi() = default;
  /// Fails with MessagingMatchingApiException or MessagingMatchingApiCancelledException.
  virtual Task<MessagingMatchResponse> MatchAsync(MatchingParameters parameters, CancellationToken token) = 0;
};
/// Gives the API to use in the place of the library's.
using MessagingMatchingApiPostProcessor = std::function<Ref<IMessagingMatchingApi>(Ref<IMessagingMatchingApi>)>;

class MessagingMatchingApi : public Object, public IMessagingMatchingApi {
 public:
  MessagingMatchingApi(std::string url, Ref<Corvane::Http::ICorvaneHttpClient> httpClient,
                       Ref<IMessagingMatchingApiObserver> observer)
      : _url(std::move(url)), _httpClient(std::move(httpClient)), _observer(std::move(observer)) {}
  Task<MessagingMatchResponse> MatchAsync(MatchingParameters parameters, CancellationToken token) override;

 private:
  void Report(const std::exception_ptr& failure) const;

  std::string _url;
  Ref<Corvane::Http::ICorvaneHttpClient> _httpClient;
  Ref<IMessagingMatchingApiObserver> _observer;
};

class IMatchingObserver {
 public:
  virtual ~IMatchingObserver() = default;
  /// Gets the time since these parameters last matched.
  virtual void OnExpiredMatchParametersGot(int /*timeMs*/) {}
  /// These two with the attempts times the delay.
  virtual void OnSuccessfulMatchAfterRetry(int /*timeMs*/) {}
  virtual void OnFailedMatchAfterRetry(int /*timeMs*/) {}
};

class IMessagingMatcher {
 public:
  virtual ~IMessagingMatcher() = default;
  virtual Task<MessagingMatchResponse> MatchAsync(CancellationToken token) = 0;
};

/// After a 401 it asks for the parameters again: new ones are tried at once, for the same ones it waits.
class MessagingMatcher : public Object, public IMessagingMatcher {
 public:
  struct Needs {
    Ref<CallbackMessagingMatchingParametersProducer> Producer;
    Ref<IMessagingMatchingApi> Api;
    int RotationAttempts, RotationAttemptDelayMs;
    Ref<IMatchingObserver> Observer = std::make_shared<IMatchingObserver>();
  };
  explicit MessagingMatcher(Needs needs) : _use(std::move(needs)) {}
  Task<MessagingMatchResponse> MatchAsync(CancellationToken token) override;

 private:
  Needs _use;
  MatchingParameters _lastMatched;
  Moment _lastMatchTime;
};

}  // namespace Messaging::Matching
