#include "map/levels/MapLevelsInstaller.h"

#include "framework/systems/EcsInstaller.h"
#include "map/levels/CropSystems.h"
#include "map/levels/CropViewSystems.h"
#include "map/levels/LevelSystems.h"
#include "map/levels/StoneSignSystems.h"
#include "map/levels/StoneViewSystems.h"
#include "map/levels/WorldSystems.h"

namespace Features::Map {

void InstallMapLevels(Container& container) {
  using Common::Ecs::Installer::BindEcsSystems;
  container.Bind(std::make_shared<MapMusicPosition>());
  BindEcsSystems<MapTimerSystem, MapContextHolderSystem, PlayMapMusicSystem>(container);
  BindEcsSystems<InitializeLevelsSystem, LevelViewTapSystem, RemoveTapMapSystem>(container);
  BindEcsSystems<CreateLevelViewSystem, SetupLevelSimpleViewSystem, SetupLevelComingSoonViewSystem,
                 PositionLevelViewSystem, StoneLevelViewSystem, CloseLevelViewSystem, SetProgressLevelViewSystem,
                 SetOldProgressLevelViewSystem, CropMasterCrateAboveLevelStoneViewSystem, SetLevelStoneUpperIconSystem,
                 SetupLevelHarvestViewSystem>(container);
  BindEcsSystems<InitializeCropsSystem, SetupCropsStateViewSystem, SetupUnlockedCropStateViewSystem,
                 GrowCropsToHarvestViewSystem, UpdateProgressingCropViewSystem, UpdateCropsVisualStateViewSystem,
                 CloseCropsViewSystem, VisibilityOfCropsSystem, UpdateObjectVisibilityStatusSystem,
                 PlayCropsGrowthAudioViewSystem>(container);
}

}  // namespace Features::Map
