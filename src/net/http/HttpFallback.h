#pragma once
#include "base/Container.h"
#include "net/http/HttpService.h"

namespace Http {

/// Answers no request, like a device without a connection.
struct UnreachableHttpService : IHttpService {
  Task<HttpResponse> SendRequestAsync(HttpRequest, CancellationToken) override {
    throw NoResponseError("There is no connection to the services.");
    co_return {};
  }
};

inline void InstallHttpFallback(Container& container) {
  container.Bind<UnreachableHttpService>().As<IHttpService>().Id("authorized").Single().Fallback();
}

}  // namespace Http
