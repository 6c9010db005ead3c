#pragma once
#include "net/http/HttpInstallers.h"
#include "net/realtime/shared/Address.h"

namespace Common::Messaging {

/// The sender that matching and authorising share.
class HttpClientFactory {
 public:
  explicit HttpClientFactory(Http::Connection connection) : _connection(std::move(connection)) {}

  Ref<Http::IHttpService> Create();
  /// A missing host or port means no proxy.
  void SetProxy(const std::string& host, int port);
  void DisposeHandler() { _handler = nullptr; }

 private:
  Http::Connection _connection;
  std::optional<Corvane::WebProxy> _proxy;
  Ref<Http::IHttpService> _handler;
};

}  // namespace Common::Messaging
