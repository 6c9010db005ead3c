/*
 * Binds a state, a cost and a bootstrap service in the map's stead. During the bootstrap
 * OpenSegments goes through its table and reports each segment to the progress service as
 * finished, so that the loading bar doesn't wait for them.
 */
#include "app/standins/MapStandIn.h"

#include "app/standins/LevelsInTurnState.h"
#include "common/finance/RewardConversion.h"
#include "common/startup/Initialize.h"
#include "common/startup/LoadingProgress.h"

namespace Common {
namespace {
// Uses the same constant as the costs in the payload of LevelsInTurnState, so the two can't drift
// apart.
struct OneLevelCost : ILevelCostProvider {
  std::int32_t GetLastLevelCostInCredits() override { return LevelsInTurnState::kLevelCost; }
};

// The name is kept beside the value for the log, since C++ doesn't turn an enum value into its
// name by itself.
struct OpenSegment {
  LoadingSegment Segment;
  const char* Name;
};
constexpr OpenSegment kOpenSegments[] = {
    {LoadingSegment::LoadingMap, "LoadingMap"},
    {LoadingSegment::LoadingMapConfigs, "LoadingMapConfigs"},
    {LoadingSegment::UpdateBonuses, "UpdateBonuses"},
    {LoadingSegment::MapControllers, "MapControllers"},
    {LoadingSegment::InitializeStateMachines, "InitializeStateMachines"},
    {LoadingSegment::InitializeParticles, "InitializeParticles"},
    {LoadingSegment::InitializePools, "InitializePools"},
    {LoadingSegment::FinishLoading, "FinishLoading"},
};

class OpenSegments : public Object, public IBootstrapInitialize {
 public:
  explicit OpenSegments(Ref<ILoadingProgressService> progress) : _progress(std::move(progress)) {}
  Task<> Initialize() override {
    for (auto& [segment, name] : kOpenSegments) {
      GetLogger("StandIns")->Information(std::string("Nothing loads there yet: ") + name);
      _progress->FinishSegment(segment);
    }
    return {};
  }

 private:
  Ref<ILoadingProgressService> _progress;
};
}  // namespace

void InstallMapStandIn(Container& container) {
  container.Bind<LevelsInTurnState>().As<RootMapState>().Fallback();
  container.Bind<OneLevelCost>().As<ILevelCostProvider>().Single().Fallback();
  // Bound without Fallback: CommonClassesBootstrapController takes many services of this contract,
  // so this one stands beside the others.
  container.Bind<OpenSegments>().As<IBootstrapInitialize>().Single();
}

}  // namespace Common
