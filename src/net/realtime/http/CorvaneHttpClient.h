#pragma once
#include "net/http/HttpService.h"
#include "net/realtime/http/CorvaneHttpErrors.h"
#include "net/realtime/shared/Address.h"
#include "net/realtime/shared/DtoFormatter.h"

// The JSON calls that come before a push connection. They go past the game's chain, straight to its bottom sender.

namespace Corvane::Http {

enum class CorvaneHttpMethod { Get, Post };
using CorvaneHttpRequestHeaders = ::Http::HttpHeaders;

/// A record that becomes JSON when its request is sent.
struct CorvaneJsonContent {
  template <class T>
  static CorvaneJsonContent Of(T payload) {
    return {DtoType::Of<T>(), std::make_shared<T>(std::move(payload))};
  }
  DtoType Type;
  Ref<const void> Payload;
};

struct CorvaneHttpRequest {
  CorvaneHttpMethod Method;
  std::string Uri;
  CorvaneHttpRequestHeaders Headers = {};
  std::optional<CorvaneJsonContent> Content = {};

  /// Logs and errors show the address so.
  std::string MaskedUri() const { return MaskSession(Uri); }
};

template <class T>
struct CorvaneHttpResponse {
  T Content;
};

/// Fails with a CorvaneHttpException, or as cancelled.
class ICorvaneHttpClient {
 public:
  virtual ~ICorvaneHttpClient() = default;
  /// The answer's body as a record of that type.
  virtual Task<Ref<void>> Send(CorvaneHttpRequest request, DtoType answer, CancellationToken token) = 0;

  template <class T>
  Task<CorvaneHttpResponse<T>> SendAsync(CorvaneHttpRequest request, CancellationToken token) {
    auto content = co_await Send(std::move(request), DtoType::Of<T>(), std::move(token));
    co_return CorvaneHttpResponse<T>{std::move(*std::static_pointer_cast<T>(content))};
  }
};

/// Gives the service that a request is sent through.
using HttpClientSource = std::function<Ref<::Http::IHttpService>()>;

namespace HttpClientCancellationChecker {
/// Ends as soon as the token fires, whatever the service does.
Task<::Http::HttpResponse> SendAsync(Ref<::Http::IHttpService> client, ::Http::HttpRequest request,
                                     CancellationToken token);
}  // namespace HttpClientCancellationChecker

class SystemNetCorvaneHttpClient : public Object, public ICorvaneHttpClient {
 public:
  SystemNetCorvaneHttpClient(HttpClientSource source, Ref<IDtoFormatter> formatter)
      : _source(std::move(source)), _formatter(std::move(formatter)) {}
  Task<Ref<void>> Send(CorvaneHttpRequest request, DtoType answer, CancellationToken token) override;

 private:
  Task<std::string> ExecuteRequest(CorvaneHttpRequest request, CancellationToken token);
  ::Http::HttpRequest ConvertRequest(const CorvaneHttpRequest& request) const;
  Ref<void> DeserializeContent(const DtoType& type, const std::string& text) const;

  HttpClientSource _source;
  Ref<IDtoFormatter> _formatter;
};

}  // namespace Corvane::Http
