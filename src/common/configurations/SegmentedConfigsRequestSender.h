/*
 * Declares the sender of configuration requests and the events that tell how each went. One class
 * implements both interfaces: callers use SendRequest, while observers subscribe to the notifier
 * without knowing the sender.
 */
#pragma once
#include "base/Container.h"
#include "base/Log.h"
#include "common/configurations/RawSegmentedConfig.h"
#include "common/session/Session.h"
#include "net/http/ApiServiceBase.h"

namespace Common {

// Missing holds names that the answer left out, ImportFailed those whose entry was not valid. Both
// are empty when no answer came.
struct SegmentedConfigsFailure {
  std::vector<std::string> ImportFailed, Missing;  ///< names of configurations
  // "FAILED" without a usable answer, "REJECTED" after a cancellation, "SUCCESS" when an answer
  // came but was incomplete.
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
  // The sender below raises the first only when there is something to ask for; one of the other
  // outcomes follows when the request ends.
  Event<> SegmentedConfigLoadingStarted, SegmentedConfigLoadingSucceed;
  Event<const SegmentedConfigsFailure&> SegmentedConfigLoadingFailed;
};

class SegmentedConfigsServiceRequestSender : public Http::ApiServiceBase,
                                             public ISegmentedConfigsServiceRequestSender,
                                             public ISegmentedConfigsServiceRequestResultsNotifier {
 public:
  // The base address is read from the server info here, so that must not be null.
  SegmentedConfigsServiceRequestSender(Http::AuthorizedHttpService httpService, Ref<ServerSideInfo> server)
      : ApiServiceBase(server->SelectedBaseUrl, std::move(httpService)) {}
  Task<std::optional<SegmentedConfigAnswers>> SendRequest(std::vector<Ref<RawSegmentedConfig>> configs,
                                                          CancellationToken token) override;

 private:
  Ref<ILogger> _logger = GetLogger("ISegmentedConfigsServiceRequestSender");
};

}  // namespace Common
