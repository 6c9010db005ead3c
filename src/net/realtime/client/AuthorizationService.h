#pragma once
#include "net/realtime/http/CorvaneHttpClient.h"
#include "net/realtime/shared/ConnectionEndpoint.h"
#include "net/realtime/shared/Logging.h"

namespace Corvane::Authorization {

class AuthorizationServiceException : public Error {
 public:
  AuthorizationServiceException(const std::string& processName, std::exception_ptr inner)
      : Error("Exception on '" + processName + "'", std::move(inner)), ProcessName(processName) {}
  std::string ProcessName;
};

class AuthorizationCancelledException : public CanceledException {
 public:
  AuthorizationCancelledException(const std::string& processName, std::exception_ptr inner)
      : CanceledException("'" + processName + "' has been cancelled", std::move(inner)), ProcessName(processName) {}
  std::string ProcessName;
};

/// The library's users may throw it; the library itself doesn't.
class AuthorizationFailedException : public CommunicationException {
  using CommunicationException::CommunicationException;
};

/// Both operations give the endpoint with the session to use from now on, or fail with one of the first two above.
class IAuthorizationService {
 public:
  virtual ~IAuthorizationService() = default;
  /// What the server has offered in its last good answer.
  virtual const std::vector<TransportSettings>& TransportsSettings() const = 0;
  virtual Task<ConnectionEndpoint> Authorize(ConnectionEndpoint endpoint, CancellationToken token) = 0;
  virtual Task<ConnectionEndpoint> ProlongSession(ConnectionEndpoint endpoint, CancellationToken token) = 0;
};

class AuthorizationService : public Object, public IAuthorizationService {
 public:
  AuthorizationService(Ref<Http::ICorvaneHttpClient> httpClient, LogContext logContext)
      : _httpClient(std::move(httpClient)), _log("AuthorizationService", std::move(logContext)) {}

  const std::vector<TransportSettings>& TransportsSettings() const override { return _transportsSettings; }
  Task<ConnectionEndpoint> Authorize(ConnectionEndpoint endpoint, CancellationToken token) override;
  Task<ConnectionEndpoint> ProlongSession(ConnectionEndpoint endpoint, CancellationToken token) override;

 private:
  Task<ConnectionEndpoint> PerformSessionObtainRequest(std::string processName, Http::CorvaneHttpRequest request,
                                                       ConnectionEndpoint endpoint, CancellationToken token);

  Ref<Http::ICorvaneHttpClient> _httpClient;
  Logger _log;
  std::vector<TransportSettings> _transportsSettings;
};

}  // namespace Corvane::Authorization
