/*
 * Sends requests through a system's own HTTP client. A request is flattened into the plugin's form
 * and sent under a time limit, and the two header lists of the answer are folded back into a map.
 * Failures of the call become NoResponseException, while an answer that contradicts itself raises
 * HttpPluginException.
 */
#include "net/http/HttpPlugin.h"

#include "base/Timeout.h"

namespace Http {
namespace {

class PluginHttpService : public HttpService {
 public:
  PluginHttpService(Ref<IHttpPlugin> plugin, BuildConfiguration configuration)
      : HttpService(std::move(configuration)), _plugin(std::move(plugin)) {
    _plugin->Build(_configuration);
  }

 private:
  Task<HttpResponse> SendRequestInternalAsync(HttpRequest request, CancellationToken token) override {
    IHttpPlugin::Request call{.Url = std::move(request.Url),
                              .Method = NameOf(request.Method),
                              .TimeoutMs = std::int32_t(request.Timeout * 1000),
                              .Content = std::move(request.Content)};
    // Keys and values stay in step: "A" with "1" and "2" becomes the keys A, A and the values 1,
    // 2.
    for (auto& [name, values] : request.Headers) {
      call.HeaderKeys.insert(call.HeaderKeys.end(), values.size(), name);
      call.HeaderValues.insert(call.HeaderValues.end(), values.begin(), values.end());
    }
    IHttpPlugin::Response answer;
    auto attempt = CancellationSource::Linked({token});
    try {
      auto sending = _plugin->GetResponse(std::move(call), attempt.Token());
      answer = co_await WithTimeout(std::move(sending), request.Timeout, Clock::Real, attempt);
    } catch (const OperationCanceled&) {
      throw;
    } catch (const TimedOut&) {
      // The base class gives time-outs their own message, so this one must not be wrapped below.
      throw;
    } catch (const std::exception&) {
      throw NoResponseException("Failed to get response.", std::current_exception());
    }
    // Stands outside the try, so that an HttpPluginException is not turned into a
    // NoResponseException.
    co_return ToResponse(std::move(answer));
  }

  static HttpResponse ToResponse(IHttpPlugin::Response answer) {
    // The loop below uses one index for both lists; with fewer values than keys it would read past
    // the end.
    if (answer.HeaderKeys.size() != answer.HeaderValues.size()) {
      throw HttpPluginException(
          "Inconsistent headers returned from Android plugin. GetHeaderKeys().Length != GetHeaderValues().Length");
    }
    HttpResponse response{.StatusCode = answer.StatusCode, .Content = std::move(answer.Content)};
    for (size_t i = 0; i < answer.HeaderKeys.size(); ++i) {
      if (answer.HeaderKeys[i].empty()) throw HttpPluginException("Header key is null.");
      response.Headers[answer.HeaderKeys[i]].push_back(std::move(answer.HeaderValues[i]));
    }
    return response;
  }

  Ref<IHttpPlugin> _plugin;
};

}  // namespace

Ref<IHttpService> MakePluginHttpService(Ref<IHttpPlugin> plugin, BuildConfiguration configuration) {
  return std::make_shared<PluginHttpService>(std::move(plugin), std::move(configuration));
}

}  // namespace Http
