#pragma once
#include "engine/motion/Animator.h"
#include "farm/crop-master/map/CrateOnMapView.h"
#include "farm/crop-master/rules/CropMasterFacade.h"
#include "map/scene/canvas/MapCanvas.h"
#include "presentation/flows/Background.h"
#include "presentation/localization/LocalizedText.h"
#include "presentation/windows/WindowState.h"

namespace Features::CropMaster {

struct CropMasterCrateUpdatePayload {
  CrateType PreviousCrate{}, CurrentCrate{};
  int PreviousCrateStarsThreshold = 0, CurrentCrateStarsThreshold = 0;
  bool IsCropCompleted = false;
};

/// One crate turns into the next. The first real crate has a look of its own, which explains more.
class CropMasterCrateUpdatePopupView : public Common::UIWindow {
 public:
  void Init(const CropMasterCrateUpdatePayload& change);
  void OnCrateUpdate(const CropMasterCrateUpdatePayload& change) {
    ShowCrate(change.CurrentCrate, change.CurrentCrateStarsThreshold);
  }
  Task<> PlayShow(CancellationToken token);
  static void Describe(Fields<CropMasterCrateUpdatePopupView>& f);

 private:
  void ShowCrate(CrateType crate, int stars);

  Engine::Link<Engine::Animator> _animator;
  Engine::Link<Engine::Image> _crate;
  std::vector<Engine::Sprite> _crates;  // by CrateType
  Engine::Link<Engine::Text> _starCounter;
  Engine::Link<Common::LocalizedText> _infoText;  // none: it says the same for every crate
};

/// Closes by itself. The crate on the map changes together with the one in the popup.
class CropMasterCrateUpdatePopupState
    : public Common::WindowState<CropMasterCrateUpdatePopupView, CropMasterCrateUpdatePayload>,
      public Common::UseBackgroundAttribute {
 public:
  static constexpr double DelayTillUpdate = 2.63;
  struct Needs {
    Ref<CropMasterFacade> Facade;
    Ref<CropMasterAnalytics> Analytics;
    Ref<CrateOnMapViewModel> Crate;
    Ref<Map::Views::MapCanvas> Canvas;
  };
  explicit CropMasterCrateUpdatePopupState(Needs needs) : _use(std::move(needs)) {}

 protected:
  Task<> OnOpen(CancellationToken token) override;
  Task<> OnShow(CancellationToken token) override;
  Task<> OnStop(bool isForced) override;

 private:
  Task<> ChangeCrate(CancellationToken token);

  Needs _use;
};

}  // namespace Features::CropMaster
