#pragma once
#include "farm/crop-master/map/CrateOnMapView.h"
#include "farm/crop-master/map/StarsProgressBarView.h"
#include "farm/crop-master/rules/CropMasterFacade.h"
#include "framework/controllers/KeepsPayload.h"
#include "framework/states/State.h"
#include "map/hub/api/MapChain.h"
#include "presentation/windows/OpensViews.h"

// What follows a level whose stars count for the crate.

namespace Features::CropMaster {
class CropMasterCrateUpdatePopupState;

/// Counts the stars into the bar above the level's stone. Goes back at once when none were won.
class CropMasterCheckStarsProgressionState : public State<Hub::MapArrival>, public Common::OpensViews {
 public:
  struct Needs {
    Ref<CropMasterFacade> Facade;
    Ref<Common::IRepository<Common::ICropDataPart>> Crops;
    Ref<CrateOnMapViewModel> Crate;
  };
  explicit CropMasterCheckStarsProgressionState(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(Hub::MapArrival arrival, CancellationToken token) override;
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  Task<> ShowBar(CropMasterStarsProgressBarPayload progress, CancellationToken token);

  Needs _use;
  std::optional<Hub::MapArrival> _arrival;
};

/// Leads to the popup of a new crate, if there is one.
class CropMasterCheckCrateUnlockOrUpgrade : public KeepsPayload<State<Ref<Common::RootMapStatePayload>>> {
 public:
  CropMasterCheckCrateUnlockOrUpgrade(Ref<CropMasterFacade> facade,
                                      Ref<Common::IRepository<Common::ICropDataPart>> crops,
                                      Factory<CropMasterCrateUpdatePopupState> popup)
      : _facade(std::move(facade)), _crops(std::move(crops)), _popup(std::move(popup)) {}

 private:
  Task<StackInstruction> RunningForResult(CancellationToken token) override;

  Ref<CropMasterFacade> _facade;
  Ref<Common::IRepository<Common::ICropDataPart>> _crops;
  Factory<CropMasterCrateUpdatePopupState> _popup;
};

}  // namespace Features::CropMaster
