/*
 * Asks the server for the configurations that request an update and reports the outcome through
 * events. SendRequest takes the requested states out of the configurations, builds the request
 * from them and awaits the answer. Without an answer the states go back, so that a later call asks
 * again.
 */
#include "common/configurations/SegmentedConfigsRequestSender.h"

namespace Common {
namespace {
constexpr const char* kServiceUrl = "brm-segmented-configs/public/v3/variations/queue";

/// What a request asks for. A configuration may come to request more while the answer is on its way, so its state is
/// taken at once, and given back when there is no answer.
class RequestedUpdates {
  using State = RawSegmentedConfig::UpdateState;

 public:
  explicit RequestedUpdates(std::vector<Ref<RawSegmentedConfig>> configs) {
    for (auto& config : configs) {
      if (config->State == State::Undefined) continue;
      // The exchange clears the state, so a request made during the wait can be told from the one
      // being sent.
      _taken.emplace_back(config, std::exchange(config->State, State::Undefined));
    }
  }
  // Runs on each way out of SendRequest, exceptions included. The larger state wins: if
  // UpdateRequested was taken and UpdateAndUnstickRequested came meanwhile, the latter stays.
  ~RequestedUpdates() {
    if (IsAnswered) return;
    for (auto& [config, state] : _taken) config->State = std::max(config->State, state);
  }
  RequestedUpdates(const RequestedUpdates&) = delete;

  SegmentedConfigsRequest ToRequest() const {
    SegmentedConfigsRequest request;
    for (auto& [config, state] : _taken) {
      auto& variation = request.SimpleVariations.emplace_back(config->Name, state == State::UpdateAndUnstickRequested);
      // Without a hash there is no known queue to compare with, so the field stays unset.
      if (!config->QueueHash.empty()) variation.QueueHash = config->QueueHash;
    }
    return request;
  }
  bool IsAnswered = false;

 private:
  std::vector<std::pair<Ref<RawSegmentedConfig>, State>> _taken;
};
}  // namespace

Task<std::optional<SegmentedConfigAnswers>> SegmentedConfigsServiceRequestSender::SendRequest(
    std::vector<Ref<RawSegmentedConfig>> configs, CancellationToken token) {
  RequestedUpdates updates(std::move(configs));
  auto request = updates.ToRequest();
  if (request.SimpleVariations.empty()) co_return std::nullopt;

  SegmentedConfigLoadingStarted.SafeInvoke();
  // Holds unless an answer arrives or the wait is cancelled.
  SegmentedConfigsFailure failure{.Status = "FAILED"};
  std::optional<SegmentedConfigAnswers> answers;
  try {
    auto response = co_await Post<SegmentedConfigsResponse>(CompleteUrl(kServiceUrl), request, token);
    // The token may be cancelled just as the answer arrives; throwing before IsAnswered is set
    // gives the requests back.
    token.ThrowIfCancelled();
    answers = std::move(response.SimpleVariations);
    // From here the requests count as served, even for names that turn out to be missing or
    // invalid below.
    updates.IsAnswered = true;
    failure.Status = "SUCCESS";
    for (auto& variation : request.SimpleVariations) {
      auto answer = answers->find(variation.ConfigName);
      if (answer == answers->end()) {
        failure.Missing.push_back(variation.ConfigName);
      } else if (!answer->second.IsValid()) {
        failure.ImportFailed.push_back(variation.ConfigName);
      }
    }
  } catch (const OperationCanceled&) {
    // A cancellation is reported as well before it goes on to the caller.
    failure.Status = "REJECTED";
    SegmentedConfigLoadingFailed.SafeInvoke(failure);
    throw;
  } catch (const std::exception&) {
    _logger->Log(LogLevel::Debug, "There is no usable answer", std::current_exception());
  }

  if (answers && failure.Missing.empty() && failure.ImportFailed.empty()) {
    SegmentedConfigLoadingSucceed.SafeInvoke();
  } else {
    // The status may be "SUCCESS" here: an answer came, but some configurations were missing or
    // invalid in it.
    SegmentedConfigLoadingFailed.SafeInvoke(failure);
  }
  // Invalid entries are still in the answers, so the receiver has to check each one.
  co_return answers;
}

}  // namespace Common
