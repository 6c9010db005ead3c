#include "session/bonuses/BonusInstaller.h"

#include "common/startup/LoadingProgress.h"
#include "map/scene/api/MapEntry.h"
#include "session/bonuses/BonusService.h"

namespace Common::Bonuses {
namespace {
class BonusServiceUpdateController : public Features::Map::SingleTimeActionBaseController {
 public:
  BonusServiceUpdateController(Ref<IBonusService> bonuses, Ref<ILoadingProgressService> progress)
      : _bonuses(std::move(bonuses)), _progress(std::move(progress)) {}

 private:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<> Running(CancellationToken) override {
    _bonuses->FetchBonuses();
    _progress->FinishSegment(LoadingSegment::UpdateBonuses);
    return {};
  }

  Ref<IBonusService> _bonuses;
  Ref<ILoadingProgressService> _progress;
};
}  // namespace

void InstallBonuses(Container& container) {
  container.Bind<BonusApiService>().Single();
  container.Bind<BonusServiceUpdateController>().Joins<Features::Map::MapEntryUpdates>();
  container.Bind<BonusService>().As<IBonusService, IPostBaseInitialize, Features::Compliance::IPlayerTraces>().Single();
}

}  // namespace Common::Bonuses
