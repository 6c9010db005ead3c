#pragma once
#include "farm/crop-master/rules/CropMasterFacade.h"

namespace Features::CropMaster {

/// Opens the next crop as the map is entered, once the prizes of the last one are collected. It also opens one that was
/// held back before the feature went off.
class UnlockFirstLevelOfNextCropOnMapEnterController : public Controller<> {
 public:
  struct Needs {
    Ref<CropMasterFacade> Facade;
    Ref<Common::IRepository<Common::ICropDataPart>> Crops;
    Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
    Factory<Common::LevelUpController> LevelUp;
  };
  explicit UnlockFirstLevelOfNextCropOnMapEnterController(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<> Running(CancellationToken token) override;
  bool IsLevelUpRequired() const;
  Task<bool> IsSure(CancellationToken token);

  Needs _use;
};

}  // namespace Features::CropMaster
