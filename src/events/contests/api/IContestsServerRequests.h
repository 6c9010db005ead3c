#pragma once
#include "base/Cancellation.h"
#include "base/Task.h"
#include "events/contests/api/ContestRecords.h"

namespace Common::Contests {

/// The contests' service. No task fails: an answer is none where the call failed, which the log tells. Only a cancelled
/// token ends them as cancelled.
class IContestsServerRequests {
 public:
  virtual ~IContestsServerRequests() = default;
  /// The runs of that kind that are open to the player.
  virtual Task<std::optional<std::vector<ContestRun>>> GetRuns(ContestTag tag, CancellationToken token) = 0;
  virtual Task<bool> JoinToBoard(std::string runId, CancellationToken token) = 0;
  /// The first 600 places.
  virtual Task<std::optional<ContestBoard>> GetBoard(std::string runId, CancellationToken token) = 0;
};

}  // namespace Common::Contests
