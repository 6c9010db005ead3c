/*
 * Declares the service that keeps the stored season in step with the server. It counts each update
 * of the progress repository, by whomever it is made, and a request for the progress compares the
 * count before and after to learn whether its answer is out of date.
 */
#pragma once
#include "base/Container.h"
#include "base/Log.h"
#include "common/player/records/PlayerData.h"
#include "common/time/ITimeService.h"
#include "farm/season/api/IFarmProgressService.h"
#include "farm/season/service/FarmNetworkModules.h"

namespace Features::Farm {

class FarmProgressService : public Object, public IFarmProgressService {
 public:
  struct Needs {
    Ref<Common::IRepository<Common::ITutorialDataPart>> Tutorials;
    Ref<IFarmSeasonProgressNetworkModule> Network;
    Ref<SeasonProgressRepository> Progress;
    Ref<Common::IRepository<FarmHistoryResponse>> History;
    Ref<Common::ITimeService> Time;
    // May be missing, so it is tested before use.
    Optional<IHallOfFarmsRequestAnalytics> HallOfFarms;
  };
  // Subscribes through _use, not needs, which has been moved from by then. This relies on _use
  // being declared before _updates.
  explicit FarmProgressService(Needs needs)
      : _use(std::move(needs)), _updates(_use.Progress->OnUpdated.Subscribe([this](auto&) { ++_changes; })) {}

  Task<Ref<SeasonProgress>> GetSeasonProgress(CancellationToken token, Ref<ResponseResultStorage> outcome) override;
  Task<Ref<FarmHistoryResponse>> GetSeasonsHistory(CancellationToken token) override;
  Task<CompleteTaskPackage> CompleteTask(std::int32_t taskId, CancellationToken token) override;
  Task<SetSkinPackage> SetSkin(std::int32_t taskId, std::int32_t skinId, CancellationToken token) override;
  Task<ClaimRewardsPackage> ClaimChapterRewards(CancellationToken token) override;
  Task<RecompletePackage> RecompleteSeason(CancellationToken token) override;
  Task<ExchangePackage> ExchangeGems(CancellationToken token) override;
  Task<DecoPlacePackage> PlaceDecoItems(std::vector<std::int32_t> decoIds, CancellationToken token) override;
  double GetTimeToEnd() const override;

 private:
  /// Waits for a call and logs it. An answer that belongs into the progress is applied to the stored one.
  template <class TPackage>
  Task<TPackage> Finish(Task<TPackage> call, CancellationToken token, std::optional<std::int32_t> expectedCode = {});
  // Replaces the stored season and renews the tutorial flags if the player's record names another
  // season or none.
  void Store(const Ref<SeasonProgress>& progress);

  Needs _use;
  int _changes = 0;  // of the stored progress
  // The handler holds a bare this. Declared after _use and _changes, the subscription is destroyed
  // before them.
  Subscription _updates;
  Ref<ILogger> _logger = GetLogger<FarmProgressService>();
};

}  // namespace Features::Farm
