#pragma once
#include "base/Random.h"
#include "common/flags/Feature.h"
#include "common/flags/IUserOnlineStatusProvider.h"
#include "common/player/records/UnsyncedData.h"
#include "common/player/repositories/IRepository.h"
#include "common/player/repositories/SaveNotifier.h"
#include "common/time/ITimeService.h"
#include "events/contests/api/ContestFetch.h"
#include "events/contests/api/IContestsEventsDispatcher.h"
#include "events/tournaments/api/ITournamentService.h"
#include "events/tournaments/api/TournamentFlags.h"
#include "events/tournaments/service/TournamentAssetsHandler.h"
#include "map/level-start/api/IModesFacade.h"
#include "map/scene/api/MapEntry.h"
#include "session/sync/api/Sync.h"

namespace Features::Tournaments {

/// Joins the player to each new run, and knows how it stands: from the contests' service while it runs, from the push
/// and the waiting bonus when it is over. A lost run is kept in the player's record until its end was seen.
class TournamentServiceWrapper : public Common::Contests::ContestFetch,
                                 public ITournamentService,
                                 public ITournamentNotifier {
 public:
  struct ServiceNeeds {
    ContestFetch::Needs Fetches;
    Ref<Common::ISegmentationProvider> Flags;
    Ref<Common::IRepository<Common::UnsyncedData>> Device;
    Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
    Ref<Common::ITimeService> Time;
    Ref<Common::IRequestSaveNotifier> Saves;
    Ref<IRandom> Random;
    Lazy<Modes::IModesFacade> Modes;
    Ref<Common::Contests::IContestsEventsDispatcher> Pushes;
    Ref<ITournamentAssetsHandler> Assets;
    Ref<Common::ISyncService> Sync;
  };
  explicit TournamentServiceWrapper(ServiceNeeds needs);

  Ref<const TournamentData> CurrentTournamentData() const override { return _currentTournamentData; }
  std::optional<std::int32_t> RecentRank() const override { return _recentRank; }
  void UpdateRecentRank() override;
  bool IsActive() const override;
  bool IsFeatureAvailable() const override { return IsFlagOn() && _use.Assets->IsAssetsReady(); }
  bool IsModeAvailable() const override { return IsFeatureAvailable() && _use.Modes->IsActive(); }
  bool IsJoinTimeReached() const override { return GetSecondsTillJoinTimeEnd() == 0; }
  bool IsThresholdPassed() const override;
  double GetSecondsTillFinish() const override;
  double GetSecondsTillJoinTimeEnd() const override;
  void SetTournamentOffline() override;
  Task<> StartFetchTournamentData(bool isLoading) override;
  void StopFetchTournamentData() override { StopFetch(); }
  void OnBonusCollected() override;
  void OnTournamentEnded(bool hasReward) override;

 protected:
  using ContestRun = Common::Contests::ContestRun;
  using ContestBoard = Common::Contests::ContestBoard;
  using ContestFailure = Common::Contests::ContestFailure;

  void Forget(bool isWanted) override;
  Task<bool> ShowOwnResult(CancellationToken token) override;
  void ShowReward(const Common::Bonus& bonus, const std::optional<ContestBoard>& board) override;
  Task<Outcome> ShowRun(std::optional<ContestRun> run, CancellationToken token) override;
  bool ShowBoard(const ContestRun& run, const ContestBoard& board) override;
  void ShowFailure(ContestFailure failure) override;
  bool IsSettled() const override { return _currentTournamentData && _currentTournamentData->IsFinal(); }
  double UpdateDelay() const override;
  bool IsEndWatched() const override { return IsIn(TournamentDataState::Threshold); }
  bool HasRunEnded() const override { return GetSecondsTillFinish() == 0; }
  void OnRunEnded() override { StartFetchTournamentData(false).Forget(); }

 private:
  bool IsFlagOn() const { return _use.Flags->IsActiveFeature(Common::FeaturesID::Tournaments); }
  bool IsIn(TournamentDataState state) const;
  Task<> FetchTournamentData(bool isBonusRequired);
  Task<> OnRunCompleted(Common::Contests::RunCompletedPayload payload);

  void SetData(Ref<TournamentData> data);
  void SetData(TournamentDataState state) { SetData(std::make_shared<TournamentData>(state)); }
  void SetError(TournamentErrorType type);
  /// False when nothing in the run earns points.
  bool PrepareRun(const TournamentRun& run);
  void ChooseMissingLuckyCard();

  TournamentRun CreateTournamentRun(const ContestRun& run);
  std::optional<TournamentCompetitors> BoardWithPlayer(const std::optional<ContestBoard>& board) const;
  // What the player's record knows of it. A change goes through Update.
  const Common::TournamentProperties& Properties() const;
  const Common::TournamentResultProperties& Result() const;
  void StoreRun(const TournamentRun& run);

  ServiceNeeds _use;
  Ref<const TournamentData> _currentTournamentData;
  std::optional<TournamentRun> _readRun;                  // whose board is being read
  std::optional<std::string> _additionalDataText;         // of the run in hand
  Ref<Common::TournamentAdditionalData> _additionalData;  // as it was read from the text
  std::optional<TournamentTimeRange> _recentTimeRange;    // of the run that was shown last
  std::optional<std::int32_t> _recentRank;
  Subscription _pushes;
};

class TournamentFeature : public Common::FeatureBase {
 public:
  TournamentFeature(Lazy<ITournamentService> service, Ref<Common::ISegmentationProvider> flags)
      : FeatureBase(std::move(flags)), _service(std::move(service)) {}
  std::string GetName() const override { return std::string(Common::FeaturesID::Tournaments); }
  bool IsFeatureAvailable() const override { return IsFeatureFlagEnabled() && _service->IsActive(); }

 private:
  Lazy<ITournamentService> _service;
};

/// Keeps the service up to date while the map is shown, from the moment when the device is online.
class TournamentServiceUpdateController : public Map::SingleTimeActionBaseController {
 public:
  TournamentServiceUpdateController(Ref<ITournamentService> service, Ref<Common::IUserOnlineStatusProvider> online)
      : _service(std::move(service)), _online(std::move(online)) {}

 protected:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<> Running(CancellationToken token) override;

 private:
  Ref<ITournamentService> _service;
  Ref<Common::IUserOnlineStatusProvider> _online;
  Subscription _statusChanges;
};

}  // namespace Features::Tournaments
