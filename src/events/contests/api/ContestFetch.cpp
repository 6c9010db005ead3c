#include "events/contests/api/ContestFetch.h"

namespace Common::Contests {

/// The first one that the player has joined, else the first.
static std::optional<ContestRun> GetMostAppropriateRun(const std::vector<ContestRun>& runs) {
  if (runs.empty()) return {};
  auto joined = std::ranges::find_if(runs, &ContestRun::Joined);
  return joined == runs.end() ? runs.front() : *joined;
}

ContestFetch::ContestFetch(Needs needs, Settings settings)
    : _fetches(std::move(needs)), _settings(settings), _playerChanges(_fetches.Player->Happened.Subscribe([this] {
        bool isWanted = _isFetchWanted;
        StopFetch();
        Forget(isWanted);
      })) {}

Task<> ContestFetch::Fetch(bool isBonusRequired) {
  StopFetch();
  _isFetchWanted = true;
  _isEndWatched = false;
  auto token = _fetch.Token();
  try {
    co_await Run(isBonusRequired, token);
  } catch (const OperationCanceled&) {
    if (!token.IsCancelled()) throw;
  }
}

Task<> ContestFetch::Run(bool isBonusRequired, CancellationToken token) {
  co_await WaitUntil([this] { return _fetches.User->IsLoggedIn(false); }, token);
  co_await RefreshBonuses(token);
  if (isBonusRequired) co_return co_await Update(true, token);
  while (true) {
    co_await Update(false, token);
    if (IsSettled()) break;
    WatchEnd(token).Forget();
    co_await Delay(UpdateDelay(), token);
  }
}

Task<> ContestFetch::Update(bool isBonusRequired, CancellationToken token) {
  int retries = isBonusRequired ? _settings.BonusRetryCount : _settings.RetryCount;
  while (auto failure = co_await Load(isBonusRequired, token)) {
    token.ThrowIfCancelled();
    if (retries-- < 1) co_return ShowFailure(*failure);
  }
}

Task<ContestFetch::Outcome> ContestFetch::Load(bool isBonusRequired, CancellationToken token) {
  if (co_await ShowOwnResult(token)) co_return Outcome();
  co_await WaitUntil([this] { return _fetches.Bonuses->ServiceState() == BonusServiceState::FetchFinished; }, token);
  auto bonuses = _fetches.Bonuses->GetBonusesByType(GetBonusTypeByLeague(_settings.Tag));
  if (!bonuses.empty()) {
    std::optional<ContestBoard> board;
    if (auto runId = ExtractRunId(bonuses[0]); !runId.empty()) board = co_await Requests().GetBoard(runId, token);
    token.ThrowIfCancelled();
    ShowReward(bonuses[0], board);
    co_return Outcome();
  }
  if (isBonusRequired) {
    if (_settings.RefreshesBonuses) _fetches.Bonuses->FetchBonuses();
    co_await Delay(_settings.BonusDelay, token);
    co_return ContestFailure::Bonus;
  }
  auto runs = co_await Requests().GetRuns(_settings.Tag, token);
  token.ThrowIfCancelled();
  if (!runs) co_return ContestFailure::Runs;
  co_return co_await ShowRun(GetMostAppropriateRun(*runs), token);
}

Task<> ContestFetch::RefreshBonuses(CancellationToken token) {
  _fetches.Bonuses->FetchBonuses();
  co_await NextFrame(token);  // the fetch begins with it
}

Task<ContestFetch::Outcome> ContestFetch::LoadAnew(CancellationToken token) {
  co_await RefreshBonuses(token);
  co_return co_await Load(false, token);
}

Task<ContestFetch::Outcome> ContestFetch::JoinRun(std::string runId, CancellationToken token) {
  bool hasJoined = !runId.empty() && co_await Requests().JoinToBoard(runId, token);
  token.ThrowIfCancelled();
  co_return hasJoined ? Outcome() : ContestFailure::Join;
}

Task<ContestFetch::Outcome> ContestFetch::ReadBoard(ContestRun run, CancellationToken token) {
  if (run.RunId.empty()) co_return Outcome();
  auto board = co_await Requests().GetBoard(run.RunId, token);
  token.ThrowIfCancelled();
  if (!board) co_return ContestFailure::Board;
  co_return ShowBoard(run, *board) ? Outcome() : ContestFailure::PlayerNotFound;
}

/// The service may go on listing a run that has ended: without the pause each fetch would begin the next one at once.
Task<> ContestFetch::WatchEnd(CancellationToken token) {
  if (_isEndWatched || !IsEndWatched()) co_return;
  _isEndWatched = true;
  co_await WaitUntil([this] { return HasRunEnded() && (!_nextAfterRunEnd || _nextAfterRunEnd->IsOver()); }, token);
  _nextAfterRunEnd.emplace(_settings.PauseAfterRunEnd, Clock::Scaled);
  OnRunEnded();
}

}  // namespace Common::Contests
