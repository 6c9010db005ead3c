/*
 * Declares the root state of the mine, which gets its collaborators through Needs and does its
 * work in OpenScreen.
 */
#pragma once
#include "events/gold-blast/MineStates.h"
#include "framework/controllers/ObjectHolder.h"
#include "map/scene/api/SideScreenState.h"
#include "presentation/graphics/CameraSwitch.h"
#include "presentation/windows/background/BackgroundCanvas.h"

namespace Features::GoldBlast {

/// A visit of the mine, which begins with the offer of a game.
class RootMineState : public Common::SideScreenState {
 public:
  // Kept apart from ScreenNeeds, which goes to the base class, so that a new dependency of the
  // mine leaves the constructor unchanged.
  struct Needs {
    Ref<Common::CameraSwitchViewModel> Cameras;
    Ref<Common::IBackgroundCanvasViewModel> Background;
    Ref<ObjectHolderAcrossControllersChildren<MineCanvas>> Canvas;
    Factory<OfferMineState> Offer;
  };
  RootMineState(ScreenNeeds screen, Needs needs) : SideScreenState(std::move(screen)), _use(std::move(needs)) {}

 private:
  Task<std::vector<StackEntry>> OpenScreen(CancellationToken token) override;
  Needs _use;
};

}  // namespace Features::GoldBlast
