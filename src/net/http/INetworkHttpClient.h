#pragma once
#include <functional>

#include "common/session/Session.h"
#include "net/http/DtoFormatter.h"
#include "net/http/NetworkPackage.h"
#include "net/http/Uri.h"

namespace Http {

/// Calls the game's own services as the player who is logged in. A failure is no exception: it stands in the package.
/// That includes the caller's cancellation; only the end of the application cancels the task.
class INetworkHttpClient {
 public:
  using Timeouts = std::optional<NetworkTimeoutSettings>;  ///< none: 100 ms an attempt, 500 ms in all

  virtual ~INetworkHttpClient() = default;
  Event<const NetworkOutcome&> ResponseReceived;

  template <class TResponse = NetworkEmptyResponse>
  auto MakeRequest(std::string url, HttpMethod method, CancellationToken token, Timeouts timeouts = {}) {
    return Make<NetworkEmptyRequest, TResponse>({method, std::move(url)}, std::nullopt, std::move(token), timeouts);
  }
  template <class TResponse = NetworkEmptyResponse, Described TRequest>
  auto MakeRequest(std::string url, HttpMethod method, TRequest body, CancellationToken token, Timeouts timeouts = {}) {
    HttpRequest request{method, std::move(url), {}, {{DtoFormatter::Serialize(body), MediaTypes::Json, "UTF-8"}}};
    return Make<TRequest, TResponse>(std::move(request), std::move(body), std::move(token), timeouts);
  }

 protected:
  /// Reads the content of a successful answer, and says whether it is a valid response.
  using ResponseReader = std::function<bool(std::string_view)>;
  virtual Task<NetworkOutcome> Send(HttpRequest request, ResponseReader read, CancellationToken token,
                                    Timeouts timeouts) = 0;

 private:
  template <class TRequest, class TResponse>
  Task<NetworkPackage<TRequest, TResponse>> Make(HttpRequest request, std::optional<TRequest> body,
                                                 CancellationToken token, Timeouts timeouts) {
    Ref<TResponse> response;
    auto read = [&response](std::string_view text) {
      response = DtoFormatter::Deserialize<Ref<TResponse>>(text);
      if constexpr (requires { response->IsValid(); }) return response && response->IsValid();
      return response != nullptr;
    };
    auto outcome = co_await Send(std::move(request), read, std::move(token), timeouts);
    co_return NetworkPackage<TRequest, TResponse>{std::move(outcome), std::move(body), std::move(response)};
  }
};

/// Base of a feature's calls to its service. An endpoint is one line:
///
///   auto Throw(ThrowRequest request, CancellationToken token) { return Post<DiceState>("throw", request, token); }
class NetworkModuleBase : public Object {
 protected:
  static constexpr NetworkTimeoutSettings kTimeouts{2000, 5000};

  /// The path of the service follows the base address: "brm-dice-quest-service/public".
  NetworkModuleBase(Ref<INetworkHttpClient> client, const Ref<Common::ServerSideInfo>& server, std::string_view path)
      : _client(std::move(client)), _baseUrl(UriUtil::Combine(server->SelectedBaseUrl, path)) {}

  template <class TResponse>
  auto Get(std::string_view path, CancellationToken token) {
    return _client->MakeRequest<TResponse>(UrlOf(path), HttpMethod::Get, std::move(token), kTimeouts);
  }
  template <class TResponse = NetworkEmptyResponse>
  auto Post(std::string_view path, CancellationToken token) {
    return _client->MakeRequest<TResponse>(UrlOf(path), HttpMethod::Post, std::move(token), kTimeouts);
  }
  template <class TResponse = NetworkEmptyResponse, Described TRequest>
  auto Post(std::string_view path, TRequest body, CancellationToken token) {
    return _client->MakeRequest<TResponse>(UrlOf(path), HttpMethod::Post, std::move(body), std::move(token), kTimeouts);
  }
  std::string UrlOf(std::string_view path) const { return path.empty() ? _baseUrl : UriUtil::Combine(_baseUrl, path); }

  const Ref<INetworkHttpClient> _client;

 private:
  std::string _baseUrl;
};

}  // namespace Http
