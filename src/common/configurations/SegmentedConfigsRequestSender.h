#pragma once
#include "base/Container.h"
#include "base/Log.h"
#include "common/configurations/RawSegmentedConfig.h"
#include "common/session/Session.h"
#include "net/http/HttpService.h"

namespace Common {

struct SegmentedConfigsFailure {
  std::vector<std::string> ImportFailed, Missing;  ///< names of configurations
  std::string Status;
};

class ISegmentedConfigsServiceRequestSender {
 public:
  virtual ~ISegmentedConfigsServiceRequestSender() = default;
  /// Asks for those that request an update. Nothing without any, and without a usable answer: then they still request
  /// it.
  virtual Task<std::optional<SegmentedConfigAnswers>> SendRequest(std::vector<Ref<RawSegmentedConfig>> configs,
                                                                  CancellationToken token) = 0;
};

class ISegmentedConfigsServiceRequestResultsNotifier {
 public:
  virtual ~ISegmentedConfigsServiceRequestResultsNotifier() = default;
  Event<> SegmentedConfigLoadingStarted, SegmentedConfigLoadingSucceed;
  Event<const SegmentedConfigsFailure&> SegmentedConfigLoadingFailed;
};

class SegmentedConfigsServiceRequestSender : public Object,
                                             public ISegmentedConfigsServiceRequestSender,
                                             public ISegmentedConfigsServiceRequestResultsNotifier {
 public:
  SegmentedConfigsServiceRequestSender(Named<Http::IHttpService, "authorized"> httpService, Ref<ServerSideInfo> server)
      : _httpService(std::move(httpService)), _server(std::move(server)) {}
  Task<std::optional<SegmentedConfigAnswers>> SendRequest(std::vector<Ref<RawSegmentedConfig>> configs,
                                                          CancellationToken token) override;

 private:
  Task<std::string> Post(std::string body, CancellationToken token);

  Ref<Http::IHttpService> _httpService;
  Ref<ServerSideInfo> _server;
  Ref<ILogger> _logger = GetLogger("ISegmentedConfigsServiceRequestSender");
};

}  // namespace Common
