/*
 * Holds the steps shared by the services that send, and puts chains together. A call passes the
 * decorators from the outermost inwards, then the metrics, then the sender, which fills in
 * defaults, awaits the answer and turns a time-out into NoResponseException.
 */
#include "net/http/HttpServiceBuilder.h"

#include "net/http/CurlHttpService.h"
#include "net/http/HttpPlugin.h"
#include "net/http/Tessaline.h"

namespace Http {

void HttpService::AddDefaults(HttpRequest& request) const {
  if (request.Timeout <= 0) request.Timeout = _configuration.Timeout;
  auto add = [&](const std::string& name, const std::string& value) {
    // An existing header stays, so the request's own value beats the defaults, and UserAgent beats
    // a "User-Agent" among DefaultHeaders.
    request.Headers.try_emplace(name, std::vector{value});
  };
  if (_configuration.CachingDisabled) add(Headers::CacheControl, "no-cache, no-store");
  if (!_configuration.UserAgent.empty()) add(Headers::UserAgent, _configuration.UserAgent);
  for (auto& [name, value] : _configuration.DefaultHeaders) add(name, value);
}

Task<HttpResponse> HttpService::SendRequestAsync(HttpRequest request, CancellationToken cancellationToken) {
  cancellationToken.ThrowIfCancelled();
  AddDefaults(request);
  // Read now, since the request is moved away below.
  bool wantsText = request.WantsText;
  HttpResponse response;
  try {
    response = co_await SendRequestInternalAsync(std::move(request), std::move(cancellationToken));
  } catch (const TimedOut&) {
    throw NoResponseException("Http response timeout.", std::current_exception());
  }
  if (wantsText) response.DecodeText();
  co_return response;
}

HttpServiceBuilder& HttpServiceBuilder::Decorate(Decorator decorate, int orderNumber) {
  _decorators.emplace(orderNumber, std::move(decorate));
  return *this;
}

Ref<IHttpService> HttpServiceBuilder::Build() const {
  bool usesPlugin = _plugin && _plugin->ApiLevel() >= IHttpPlugin::kLowestApiLevel;
  Ref<IHttpService> chain =
      usesPlugin ? MakePluginHttpService(_plugin, Configuration) : MakeCurlHttpService(Configuration);
  chain = std::make_shared<TessalineDecorator>(std::move(chain));
  // Runs from the smallest number up, equal ones in the order they were added: a at 5, b at 1 and
  // c at 5 give c around a around b.
  for (auto& [order, decorate] : _decorators) chain = decorate(std::move(chain));
  return chain;
}

}  // namespace Http
