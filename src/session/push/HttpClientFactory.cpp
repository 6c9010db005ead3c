/*
 * Makes the HTTP sender on first use and hands out the same one until a proxy setting drops it.
 */
#include "session/push/HttpClientFactory.h"

#include "net/realtime/messaging/RequestedTransportFactory.h"

namespace Common::Messaging {

Ref<Http::IHttpService> HttpClientFactory::Create() {
  if (!_handler) _handler = ::Messaging::MakeHttpHandler(_connection, _proxy);
  return _handler;
}

void HttpClientFactory::SetProxy(const std::string& host, int port) {
  auto proxy = port >= 1 && !host.empty() ? std::optional(Corvane::WebProxy(host, port)) : std::nullopt;
  // Drops the sender if a proxy was or is now set; going from none to none keeps it.
  if (std::exchange(_proxy, proxy) || proxy) DisposeHandler();
}

}  // namespace Common::Messaging
