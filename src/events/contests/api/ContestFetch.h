#pragma once
#include "base/FrameLoop.h"
#include "common/player/repositories/PlayerChange.h"
#include "events/contests/api/IContestsServerRequests.h"
#include "net/user/IAuthorizationContextProvider.h"
#include "session/bonuses/api/IBonusService.h"

namespace Common::Contests {

/// The step of an update that failed and that no retry is left for.
enum class ContestFailure { Runs, Join, Board, PlayerNotFound, Bonus };

/// What the tournament and the leagues do alike to stay up to date: first the bonus of an ended run, then the runs, one
/// of which is joined and its board read; a failure begins the update anew. A contest derives from this class and turns
/// what has come into its own records.
class ContestFetch : public Object {
 public:
  struct Settings {
    ContestTag Tag;
    double BonusDelay = 2.5;        ///< seconds before an ended run's bonus is asked for again
    int RetryCount = 1;             ///< of an update
    int BonusRetryCount = 4;        ///< of one that waits for the bonus
    bool RefreshesBonuses = false;  ///< before each of these retries
    double PauseAfterRunEnd = 10;   ///< least seconds between two fetches that an ended run begins
  };
  struct Needs {
    Ref<IContestsServerRequests> Requests;
    Ref<IBonusService> Bonuses;
    Ref<UserService::IAuthorizationContextProvider> User;
    Ref<PlayerChange> Player;
  };

 protected:
  /// What a step came to: none when the update is done.
  using Outcome = std::optional<ContestFailure>;

  ContestFetch(Needs needs, Settings settings);

  /// Waits for the login, then updates until it is settled or stopped; waiting for a bonus, only once. Ends a fetch
  /// that is under way. The task ends normally also then.
  Task<> Fetch(bool isBonusRequired);
  void StopFetch() {
    _isFetchWanted = false;
    std::exchange(_fetch, {}).Cancel();
  }

  // ---- what a contest does itself. Tokens end with the fetch; after a wait, what is shown must still be wanted

  /// What was learnt is another player's. The fetch has been stopped; `isWanted`: it has to begin anew.
  virtual void Forget(bool isWanted) = 0;
  /// Comes before the bonuses; true when the update is done with that.
  virtual Task<bool> ShowOwnResult(CancellationToken) { co_return false; }
  /// The board is none where it couldn't be read, or where the bonus names no run.
  virtual void ShowReward(const Bonus& bonus, const std::optional<ContestBoard>& board) = 0;
  /// Decides about the run that the player has joined, else the first one; none when there is none. Ends with what
  /// JoinRun or ReadBoard answered, if it called them.
  virtual Task<Outcome> ShowRun(std::optional<ContestRun> run, CancellationToken token) = 0;
  /// False when the player should be on the board and isn't.
  virtual bool ShowBoard(const ContestRun& run, const ContestBoard& board) = 0;
  virtual void ShowFailure(ContestFailure failure) = 0;

  /// True once there is nothing more to ask for.
  virtual bool IsSettled() const = 0;
  /// Seconds until the next update.
  virtual double UpdateDelay() const = 0;
  /// The run that is shown is one whose end begins a new fetch.
  virtual bool IsEndWatched() const = 0;
  virtual bool HasRunEnded() const = 0;
  virtual void OnRunEnded() = 0;

  // ---- for ShowRun
  Task<Outcome> JoinRun(std::string runId, CancellationToken token);
  Task<Outcome> ReadBoard(ContestRun run, CancellationToken token);
  /// For a prize that was held back until it was certain which farm stays: it comes before the next run.
  Task<Outcome> LoadAnew(CancellationToken token);
  IContestsServerRequests& Requests() const { return *_fetches.Requests; }

 private:
  Task<> Run(bool isBonusRequired, CancellationToken token);
  Task<> RefreshBonuses(CancellationToken token);
  Task<> Update(bool isBonusRequired, CancellationToken token);
  Task<Outcome> Load(bool isBonusRequired, CancellationToken token);
  Task<> WatchEnd(CancellationToken token);

  Needs _fetches;
  Settings _settings;
  CancellationSource _fetch;
  bool _isFetchWanted = false;
  bool _isEndWatched = false;
  std::optional<Deadline> _nextAfterRunEnd;
  Subscription _playerChanges;
};

}  // namespace Common::Contests
