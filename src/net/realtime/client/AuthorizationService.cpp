#include "net/realtime/client/AuthorizationService.h"

#include "net/http/Uri.h"

namespace Corvane::Authorization {

template <class T>
static Http::CorvaneHttpRequest CreateHandshakeRequest(const Uri& uri, T payload) {
  return {Http::CorvaneHttpMethod::Post, uri.ToString(), {}, Http::CorvaneJsonContent::Of(std::move(payload))};
}

Task<ConnectionEndpoint> AuthorizationService::Authorize(ConnectionEndpoint endpoint, CancellationToken token) {
  AuthDto body{{endpoint.ClientInfo(), endpoint.ExtraParams()}, endpoint.AccessToken()};
  return PerformSessionObtainRequest("Authorization", CreateHandshakeRequest(endpoint.AuthUri(), body), endpoint,
                                     token);
}

Task<ConnectionEndpoint> AuthorizationService::ProlongSession(ConnectionEndpoint endpoint, CancellationToken token) {
  auto uri = endpoint.AuthUri();
  uri.Query = ::Http::UriQueryBuilder().AppendArgument(kSessionParameter, endpoint.SessionId().value_or("")).Build();
  ProlongDto body{endpoint.ClientInfo(), endpoint.ExtraParams()};
  return PerformSessionObtainRequest("Session prolonging", CreateHandshakeRequest(uri, body), endpoint, token);
}

Task<ConnectionEndpoint> AuthorizationService::PerformSessionObtainRequest(std::string processName,
                                                                           Http::CorvaneHttpRequest request,
                                                                           ConnectionEndpoint endpoint,
                                                                           CancellationToken token) {
  _log.Info("{} started", processName);
  try {
    auto answer = (co_await _httpClient->SendAsync<AuthResponseDto>(std::move(request), token)).Content;
    ValidationHelpers::NotBlank(answer.SocketSession, "socketSession");
    ValidationHelpers::NotNull(answer.Transports, "transports");
    _transportsSettings = std::move(*answer.Transports);
    _log.Info("{} successfully complete.", processName);
    co_return endpoint.WithSession(answer.SocketSession);
  } catch (const OperationCanceled&) {
    _log.Debug("{} has been cancelled", processName);
    throw AuthorizationCancelledException(processName, std::current_exception());
  } catch (...) {
    _log.Debug("{} got exception: {}", processName, BuildReasonForException(std::current_exception()));
    throw AuthorizationServiceException(processName, std::current_exception());
  }
}

}  // namespace Corvane::Authorization
