#pragma once
#include "base/Event.h"
#include "base/WallClock.h"
#include "net/http/HttpService.h"

// The metrics of the services' client libraries. The game collects none of them.

namespace Http {

struct ITessalineEvent {
  virtual ~ITessalineEvent() = default;
};

namespace TessalineManager {
Event<const ITessalineEvent&>& Published();
inline void Publish(const ITessalineEvent& event) { Published().SafeInvoke(event); }
}  // namespace TessalineManager

/// One attempt of a call, with its status or its failure.
struct HttpCall : ITessalineEvent {
  static constexpr const char* SdkName = "Wendmoor.Http";
  static constexpr const char* SdkVersion = "2.1.0";
  std::string Url;  ///< without its query
  IWallClock::Moment StartTimeUtc;
  std::int64_t LatencyMs = 0;
  std::int32_t StatusCode = 0;
  std::exception_ptr Failure;
};

/// Stands directly around the service that sends, and publishes an HttpCall for each request.
class TessalineDecorator : public HttpDecorator {
 public:
  explicit TessalineDecorator(Ref<IHttpService> inner) : HttpDecorator(std::move(inner)) {}
  Task<HttpResponse> SendRequestAsync(HttpRequest request, CancellationToken token) override;

 private:
  Task<HttpResponse> Measure(HttpRequest request, CancellationToken token);
};

}  // namespace Http
