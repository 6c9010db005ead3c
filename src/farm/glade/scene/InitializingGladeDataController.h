#pragma once
#include "assets/provider/IAssetProvider.h"
#include "farm/glade/api/RootGladeState.h"
#include "farm/glade/rules/GladeProgressNeeds.h"
#include "framework/controllers/ObjectHolder.h"
#include "map/data/MapLevelData.h"
#include "map/data/TutorialLevelData.h"
#include "map/level-start/api/LevelCostLoaders.h"
#include "presentation/windows/alerts/NativePopupController.h"

namespace Features::GoldenGlade {

/// Settles which page of which glade map is shown, and writes that into the player's record. Until it is disposed, the
/// container gives out that map's levels and the costs of the player's main map. Fails when no map has costs.
class InitializingGladeDataController : public Controller<Common::RootGladeStatePayload> {
 public:
  template <class T>
  using Holder = Ref<ObjectHolderAcrossControllersChildren<T>>;
  struct Needs {
    GladeProgressNeeds Progress;
    Ref<Common::IAssetProvider> Assets;
    Factory<Map::Data::LevelCost::GetGladeLevelCostDataController> GladeCostLoader;
    Factory<Map::Data::LevelCost::GetProgressLevelCostDataController> MainCostLoader;
    Factory<Common::NativePopupController> Alert;
    Holder<Map::Data::MapLevelData> Levels;
    Holder<Map::Data::LevelCost::ProgressLevelCostData> MainCosts;
    Holder<Map::Data::TutorialLevelData> Tutorials;
  };
  explicit InitializingGladeDataController(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(Common::RootGladeStatePayload payload, CancellationToken token) override;
  Task<> Running(CancellationToken) override { return {}; }
  Task<bool> TryLoadGladeMapConfigs(int gladeMapIndex, CancellationToken token);

  Needs _use;
  Ref<Map::Data::LevelCost::ProgressLevelCostData> _mainCosts;
};

}  // namespace Features::GoldenGlade
