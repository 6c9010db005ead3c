#include "events/contests/ContestsServerRequests.h"

namespace Common::Contests {

static constexpr ContestsService::Page kWholeBoard{.Offset = 0, .Limit = 600};

Task<std::optional<std::vector<ContestRun>>> ContestsServerRequests::GetRuns(ContestTag tag, CancellationToken token) {
  try {
    co_return co_await _service->GetActiveContestRunsByTagsAsync({TagName(tag)}, token);
  } catch (const Error& error) {
    token.ThrowIfCancelled();
    bool isBlocked = Http::IsExceptionBlockedRequest(std::current_exception());
    _logger->Log(isBlocked ? LogLevel::Warning : LogLevel::Error,
                 std::string("GetActiveContestRunsByTags : ") + error.what());
  }
  co_return std::nullopt;
}

Task<bool> ContestsServerRequests::JoinToBoard(std::string runId, CancellationToken token) {
  try {
    co_await _service->JoinToContestRunAsync(std::move(runId), token);
    co_return true;
  } catch (const Error& error) {
    token.ThrowIfCancelled();
    _logger->Error(std::string("JoinToContestRun : ") + error.what());
  }
  co_return false;
}

Task<std::optional<ContestBoard>> ContestsServerRequests::GetBoard(std::string runId, CancellationToken token) {
  try {
    co_return co_await _service->GetBoardPlayersWithRewardsAsync(std::move(runId), kWholeBoard, token);
  } catch (const Error& error) {
    token.ThrowIfCancelled();
    _logger->Error(std::string("GetBoardPlayersWithRewards : ") + error.what());
  }
  co_return std::nullopt;
}

}  // namespace Common::Contests
