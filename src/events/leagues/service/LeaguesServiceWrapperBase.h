#pragma once
#include "common/finance/FinanceProcessor.h"
#include "common/player/records/UnsyncedData.h"
#include "common/player/repositories/SaveNotifier.h"
#include "common/time/ITimeService.h"
#include "events/contests/api/ContestFetch.h"
#include "events/leagues/data/MasterLeaguesData.h"
#include "map/level-start/costs/PlayerProgressNeeds.h"
#include "session/sync/api/Sync.h"

namespace Features::MasterLeagues {

/// Keeps one league's data up to date: looks for a prize that waits, lists the runs, joins one, and reads its board
/// each minute until the end.
class LeaguesServiceWrapperBase : public Common::Contests::ContestFetch {
 public:
  struct Needs {
    ContestFetch::Needs Fetches;
    PlayerProgressNeeds Progress;
    Ref<Common::IRepository<Common::UnsyncedData>> Device;
    Ref<Common::IRequestSaveNotifier> Save;
    Ref<Common::IBonusService> Bonuses;
    Ref<Common::ITimeService> Time;
    Ref<Common::IFinanceProcessor> Finance;
    Ref<Common::ISyncService> Sync;
  };
  LeaguesServiceWrapperBase(Needs needs, ContestTag tag);

  /// None before the first fetch.
  const LeagueDataRef& CurrentLeagueData() const { return _currentLeagueData; }
  /// Raised with each new record, also one that is equal to the former.
  Event<> LeagueDataUpdated;

  /// Whether the player joins the run that goes on now.
  void SetIsJoinRequired(bool isRequired) { _isJoinRequired = isRequired; }
  /// A fetch that waits for the prize ends with it; others go on until they are stopped.
  void StartFetchLeagueData(bool isBonusRequired = false);
  void StopFetchLeagueData() { StopFetch(); }

  /// Grants the prize and gives up its bonus. Does nothing without one that waits.
  void CollectBonus();

 protected:
  virtual void Grant(const MasterLeaguesBonus& bonus) = 0;
  /// Called before the player joins a run.
  virtual void OnJoining() {}
  void GrantReward(const MasterLeaguesBonus& bonus, Common::SkuId sku, bool useDefaultAnimation);
  Needs _use;

 private:
  void Show(MasterLeaguesData data);
  void ShowWithoutLeague(MasterLeaguesDataState state, const std::string& name);
  double Now() const { return _use.Time->GetCurrentTime(); }
  bool IsMapFinished() const;

  void Forget(bool isWanted) override;
  void ShowReward(const Common::Bonus& bonus, const std::optional<Common::Contests::ContestBoard>& board) override;
  Task<Outcome> ShowRun(std::optional<Common::Contests::ContestRun> run, CancellationToken token) override;
  bool ShowBoard(const Common::Contests::ContestRun& run, const Common::Contests::ContestBoard& board) override;
  void ShowFailure(Common::Contests::ContestFailure failure) override;
  bool IsSettled() const override;
  double UpdateDelay() const override { return 60; }
  bool IsEndWatched() const override { return _currentLeagueData && _currentLeagueData->IsActive(); }
  bool HasRunEnded() const override;
  void OnRunEnded() override { StartFetchLeagueData(true); }

  const ContestTag _tag;
  LeagueDataRef _currentLeagueData;
  std::optional<MasterLeaguesBonus> _currentBonus;  // until it is collected
  MasterLeaguesRun _run;                            // the one read last
  bool _isJoinRequired = false;
};

/// Boosters, of which the player picks the amounts, and an entry in the league's history.
class MastersLeagueServiceWrapper : public LeaguesServiceWrapperBase {
 public:
  explicit MastersLeagueServiceWrapper(Needs needs)
      : LeaguesServiceWrapperBase(std::move(needs), ContestTag::MastersLeague) {}

 private:
  void Grant(const MasterLeaguesBonus& bonus) override;
  void OnJoining() override;
};

/// Credits, which the screen lets fly itself.
class MonthlyLeagueServiceWrapper : public LeaguesServiceWrapperBase {
 public:
  explicit MonthlyLeagueServiceWrapper(Needs needs)
      : LeaguesServiceWrapperBase(std::move(needs), ContestTag::MonthlyLeague) {}

 private:
  void Grant(const MasterLeaguesBonus& bonus) override { GrantReward(bonus, Common::SkuId::Credits, false); }
};

}  // namespace Features::MasterLeagues
