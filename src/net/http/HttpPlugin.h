#pragma once
#include "net/http/HttpServiceBuilder.h"

namespace Http {

/// A system's own HTTP client, where it has one. Headers cross as two lists with an entry for each value.
class IHttpPlugin {
 public:
  static constexpr int kLowestApiLevel = 21;

  struct Request {
    std::string Url, Method;
    std::vector<std::string> HeaderKeys, HeaderValues;
    std::int32_t TimeoutMs = 0;
    std::optional<RequestContent> Content;
  };
  struct Response {
    std::int32_t StatusCode = 0;
    std::vector<std::string> HeaderKeys, HeaderValues;
    std::string Content;
  };

  virtual ~IHttpPlugin() = default;
  virtual int ApiLevel() const = 0;
  virtual void Build(const BuildConfiguration& configuration) = 0;
  /// Fails where no answer came.
  virtual Task<Response> GetResponse(Request request, CancellationToken token) = 0;
};

/// The plugin answered what can't be; trying again won't help.
class HttpPluginException : public Error {
  using Error::Error;
};

Ref<IHttpService> MakePluginHttpService(Ref<IHttpPlugin> plugin, BuildConfiguration configuration);

}  // namespace Http
