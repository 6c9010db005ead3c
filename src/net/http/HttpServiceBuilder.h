#pragma once
#include <functional>

#include "net/http/HttpService.h"

namespace Http {

/// How the service at the bottom of a chain connects. Certificates are always checked.
struct BuildConfiguration {
  bool CachingDisabled = false;
  bool FollowRedirects = true;
  bool AcceptsGZip = true, AcceptsDeflate = true;
  std::string UserAgent;
  double Timeout = 100;  ///< seconds
  std::string Proxy;     ///< "http://host:8080"; empty: the system's, except for this machine
  std::vector<std::pair<std::string, std::string>> DefaultHeaders;
  size_t LargestContent = 128 << 20;  ///< bytes, unpacked; a longer answer is none
  /// Addresses that begin with TrustedAddress are checked against this certificate (PEM) in place of the system's.
  std::string TrustedAddress, TrustedCertificate;
  /// For a frame loop that runs faster than the clock: a frame takes its real time while an answer is on its way, so
  /// that time-outs keep their meaning.
  bool PacesFrames = false;
};

/// Base of the services that send. Time-outs run on the frame loop's clock.
class HttpService : public Object, public IHttpService {
 public:
  Task<HttpResponse> SendRequestAsync(HttpRequest request, CancellationToken cancellationToken) final;

 protected:
  explicit HttpService(BuildConfiguration configuration) : _configuration(std::move(configuration)) {}
  /// The request has its time-out and the default headers. Fails with TimedOut when no answer begins in that time.
  virtual Task<HttpResponse> SendRequestInternalAsync(HttpRequest request, CancellationToken token) = 0;
  const BuildConfiguration _configuration;

 private:
  void AddDefaults(HttpRequest& request) const;
};

class IHttpPlugin;

/// Makes a chain: the service that sends, the metrics, then the decorators.
class HttpServiceBuilder {
 public:
  using Decorator = std::function<Ref<IHttpService>(Ref<IHttpService> inner)>;

  /// Sends through the system's plugin where there is one that is recent enough, else through our own client.
  explicit HttpServiceBuilder(Ref<IHttpPlugin> plugin = nullptr) : _plugin(std::move(plugin)) {}

  /// The smallest number stands innermost; of equal ones the first.
  HttpServiceBuilder& Decorate(Decorator decorate, int orderNumber);
  /// A T made of the inner service and these.
  template <class T, class... Arguments>
  HttpServiceBuilder& DecorateWith(int orderNumber, Arguments... arguments) {
    return Decorate([=](Ref<IHttpService> inner) { return std::make_shared<T>(std::move(inner), arguments...); },
                    orderNumber);
  }
  Ref<IHttpService> Build() const;

  BuildConfiguration Configuration;

 private:
  Ref<IHttpPlugin> _plugin;
  std::multimap<int, Decorator> _decorators;
};

}  // namespace Http
