#pragma once
#include "farm/crop-master/map/CrateOnMapView.h"
#include "farm/crop-master/map/HandleCrateClickState.h"
#include "map/data/MapViewData.h"
#include "map/scene/api/RootMapStatePayload.h"
#include "map/scene/field/MapFieldView.h"
#include "presentation/windows/OpensViews.h"

namespace Features::CropMaster {

/// Where the crate of a crop stands: on the stone after its last level.
struct CrateLevelStone {
  Engine::vec2 Position{0};
  int Level = 0;  ///< of the level that the stone belongs to; 0: none, as at the end of a map
};
/// None for a crop of another map, and when nothing stands after the map's last level.
std::optional<CrateLevelStone> GetCrateLevelStone(const Map::Data::MapViewData& view, int mapIndex,
                                                  Common::CropType crop);

/// Puts the crate on the map, and keeps it as the record has it. Without its look the map is shown without a crate.
class CrateOnMapController : public Controller<>, public Common::OpensViews {
 public:
  struct Needs {
    Ref<CropMasterFacade> Facade;
    Ref<CrateOnMapViewModel> Crate;
    Ref<Common::RootMapStatePayload> Payload;
    Ref<Map::Views::MapFieldView> Field;
    Ref<Map::Data::MapViewData> View;
    Ref<Common::IRepository<Common::ICropDataPart>> Crops;
    Factory<HandleCrateClickState> Click;
  };
  explicit CrateOnMapController(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> Running(CancellationToken) override { return {}; }
  Task<> Refresh(CancellationToken token);
  Task<> PutCrate(CancellationToken token);
  struct CrateLook {
    CrateType Crate{};
    std::optional<int> Stars;  ///< none are shown on a locked crate
    bool IsCompleted = false;
    bool operator==(const CrateLook&) const = default;
  };
  CrateLook GetLook() const;
  void ShowProgress();

  Needs _use;
  std::optional<CrateLook> _shown;
  bool _isPut = false;
};

}  // namespace Features::CropMaster
