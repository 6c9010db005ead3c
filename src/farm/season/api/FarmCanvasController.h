#pragma once
#include "farm/season/api/FarmCanvas.h"
#include "framework/controllers/ObjectHolder.h"
#include "presentation/badges/BadgeRegions.h"
#include "presentation/finance/CreditsMeterView.h"
#include "presentation/finance/GemsMeter.h"
#include "presentation/graphics/CameraSwitch.h"
#include "presentation/windows/OpensViews.h"
#include "presentation/windows/background/BackgroundCanvas.h"

namespace Features::Farm {

struct FarmCanvasArgs {
  std::string Key;
  Common::CameraId Camera;
  Common::IBadgesAligner::Regions (*MakeRegions)(const Common::BadgeAlignersView& view);
};

/// Shows the canvas of a farm with its meters, and makes it the one for popups, backgrounds and badges.
class FarmCanvasController : public Controller<FarmCanvasArgs>, public Common::OpensViews {
 public:
  struct Needs {
    Ref<Common::CameraSwitchViewModel> Cameras;
    Ref<ObjectHolderAcrossControllersChildren<FarmCanvas>> Holder;
    Ref<Common::IBackgroundCanvasViewModel> Background;
    Ref<Common::CreditsMeterViewModel> CreditsMeter;
    Ref<Common::IBadgesAligner> Badges;
    Factory<Common::GemsMeterController> GemsMeter;
  };
  explicit FarmCanvasController(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(FarmCanvasArgs args, CancellationToken token) override;
  Task<> Running(CancellationToken) override { return {}; }
  Task<> OnStop(bool isForced) override;

  Needs _use;
  Engine::Link<FarmCanvas> _canvas;
};

}  // namespace Features::Farm
