/*
 * Registers the piggy bank's share of a level with the level's container: its view components, its
 * entry among the level meta features, its status provider, two ECS systems and a wait step for
 * the level's end. The meta feature entry passes the question of taking part on to the piggy
 * facade.
 */
#include "playfield/hooks/piggy/PiggyHook.h"

#include "engine/scene/ComponentType.h"
#include "framework/systems/EcsInstaller.h"
#include "playfield/hooks/piggy/PiggyAfterGameViewSystem.h"
#include "playfield/requests/LevelEndSteps.h"
#include "playfield/requests/LevelParts.h"

namespace Features::Playfield::Piggy {

namespace {
class PiggyInLevels : public Object, public ILevelMetaFeature {
 public:
  explicit PiggyInLevels(Ref<Features::Piggy::IPiggyFacade> piggy) : _piggy(std::move(piggy)) {}
  // The payload is ignored, so the answer doesn't depend on which level is being requested.
  bool TakesPart(const RequestPlayfieldStatePayload&) const override { return _piggy->CanPiggyAppearOnLevelEnd(); }

 private:
  Ref<Features::Piggy::IPiggyFacade> _piggy;
};
}  // namespace

void InstallPiggyHook(Container& container) {
  using namespace View;
  Engine::RegisterComponents<PiggyLevelEndBoardView, PiggyLevelEndAnimationView, PiggyCoinTargetView,
                             PiggyCardParticlesView, PiggyLevelEndCardPositionsView>();
  container.Bind<PiggyInLevels>().Transient().Joins<LevelMetaFeatures>("Piggy");
  container.Bind<PiggyPlayfieldStatusProvider>().As<IPiggyPlayfieldStatusProvider>().Single();
  Common::Ecs::Installer::BindEcsSystems<PiggyAfterGameSystem, PiggyAfterGameViewSystem>(container);
  BindLevelEndStep<WaitForPiggyLevelEndAnimationState>(container, "Piggy");
}

}  // namespace Features::Playfield::Piggy
