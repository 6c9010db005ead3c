#pragma once
#include "farm/hall/api/HallOfFarmSnapshots.h"
#include "farm/season/api/FarmProgress.h"
#include "farm/season/api/IFarmService.h"
#include "farm/season/cheats/FarmCheatsNetworkModule.h"

namespace Features::Farm {

/// A developer's commands: each changes the farm on the server, and the stored season with it. No installer binds it,
/// so the game is linked without it.
class FarmCheatsService : public Object, public IDisposable {
 public:
  struct Needs {
    Ref<IFarmService> Farm;
    Ref<SeasonProgressRepository> Stored;
    Ref<Common::IRepository<FarmEndChapterRewardData>> ChapterReward;
    Ref<Common::IRepository<FarmExchangeData>> Exchange;
    Ref<HallOfFarms::HallOfFarmSnapshotRepository> Snapshots;
    Ref<FarmCheatsNetworkModule> Network;
  };
  explicit FarmCheatsService(Needs needs) : _use(std::move(needs)) {}

  Task<> SetChapter(int chapterId);
  Task<> SetGems(int gems);
  Task<> ResetFarm();
  Task<> EndFarm();
  void Dispose() override { _ctsOnDispose.Cancel(); }

 private:
  /// Logs the package.
  bool HasWorked(const Http::NetworkOutcome& package) const;
  void Replace(Ref<SeasonProgress> progress);

  Needs _use;
  CancellationSource _ctsOnDispose;
  Ref<ILogger> _logger = GetLogger<FarmCheatsService>();
};

}  // namespace Features::Farm
