#pragma once
#include "map/data/MapLevelDataExtension.h"
#include "map/levels/StoneParts.h"
#include "map/scene/api/MapQuestions.h"
#include "map/scene/canvas/MapCanvas.h"

namespace Features::Map {

/// Shows above a stone which friend waits in its level. Of the closed levels only the next with each friend tells.
class SetLevelStoneUpperIconSystem : public ReactiveMapSystem, public IInitializeSystem {
 public:
  using Bones = StoneParts<Views::LevelStone::LevelStoneBoneView>;
  using Nuts = StoneParts<Views::LevelStone::LevelStoneNutView>;
  using Lilies = StoneParts<Views::LevelStone::LevelStoneLilyView>;
  using Cheeses = StoneParts<Views::LevelStone::LevelStoneCheeseView>;
  struct Needs {
    Ref<MapContext> Map;
    Data::MapLevelsNeeds Levels;
    Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
    Ref<Common::IRepository<Common::ICropDataPart>> Crops;
    Ref<Common::IRepository<Common::ITutorialDataPart>> Tutorials;
    Optional<IWinStreakLevels> WinStreak;
    Bones::Pool BonePool;
    Nuts::Pool NutPool;
    Lilies::Pool LilyPool;
    Cheeses::Pool CheesePool;
  };
  explicit SetLevelStoneUpperIconSystem(Needs needs);
  void Initialize() override;

 protected:
  Task<> OnInitialize(CancellationToken token) override;
  void Execute(MapEntities) override { UpdateLevelStonesIndicators(); }

 private:
  /// The friends that a closed stone has told of already.
  struct Announced {
    bool Bone = false, Nut = false, Lily = false, Cheese = false;
  };
  void UpdateLevelStonesIndicators();
  void UpdateLevelStoneIndicator(MapEntity& stone, const Data::Deal& deal, Announced& announced);

  Needs _use;
  Bones _bones{_use.BonePool, &LevelStoneView::Bone};
  Nuts _nuts{_use.NutPool, &LevelStoneView::Nut};
  Lilies _lilies{_use.LilyPool, &LevelStoneView::Lily};
  Cheeses _cheeses{_use.CheesePool, &LevelStoneView::Cheese};
};

/// Puts the harvest marker on the first stone of each crop until the unlock of the crop before it has been shown, and
/// on the game's last level for the last crop.
class SetupLevelHarvestViewSystem : public MapSystem, public IInitializeSystem {
 public:
  using Markers = StoneParts<Views::LevelStone::LevelStoneHarvestView>;
  struct Needs {
    Ref<MapContext> Map;
    Ref<Common::IRepository<Common::ICropDataPart>> Crops;
    Ref<Views::MapCanvas> Canvas;
    Markers::Pool Pool;
  };
  explicit SetupLevelHarvestViewSystem(Needs needs) : _use(std::move(needs)) {}
  void Initialize() override;

  static bool HasHarvestMarker(const Common::ICropDataPart& crops, const Common::CropLevelIndex& level);

 protected:
  Task<> OnInitialize(CancellationToken token) override;

 private:
  Needs _use;
  Markers _markers{_use.Pool, &LevelStoneView::Harvest};
};

}  // namespace Features::Map
