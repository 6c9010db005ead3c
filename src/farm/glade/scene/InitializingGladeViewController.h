/*
 * Declares the controller that puts the glade's screen together in two stages: opening and binding
 * the views, then running the controllers that use them. The payload and the two holders carry
 * what the first stage knows over to the second.
 */
#pragma once
#include "farm/glade/scene/GladeUserInputScrollController.h"
#include "farm/season/api/IFarmService.h"
#include "framework/controllers/ObjectHolder.h"
#include "map/level-start/api/LevelProposalRequests.h"
#include "presentation/badges/BadgesAligner.h"
#include "presentation/finance/CreditsMeterController.h"
#include "presentation/finance/GemsMeter.h"
#include "presentation/windows/background/BackgroundCanvas.h"

namespace Features::GoldenGlade {

/// Builds the glade's screen for the stored page: cameras, pyramids, canvas and meters. They stay until it is disposed.
class InitializingGladeViewController : public Controller<Common::RootGladeStatePayload>, public Common::OpensViews {
 public:
  struct Needs {
    Ref<Common::CameraSwitchViewModel> Cameras;
    Ref<Common::IBackgroundCanvasViewModel> Background;
    Ref<Common::CreditsMeterViewModel> CreditsMeterView;
    Ref<Common::IBadgesAligner> Badges;
    Ref<Farm::IFarmService> Farm;
    // Filled by OpenCanvas and OpenPyramidGroup. Running reads the canvas back from here for the
    // gems meter and the prewarming.
    Ref<ObjectHolderAcrossControllersChildren<GladeCanvas>> Canvas;
    Ref<ObjectHolderAcrossControllersChildren<GladePyramidsGroupView>> Group;
    // These are factories because the controllers are made in Running, once the views that the
    // pyramid and scroll controllers depend on are bound.
    Factory<Common::CreditsMeterController> CreditsMeter;
    Factory<Common::GemsMeterController> GemsMeter;
    Factory<LevelProposal::LevelProposalPrewarmController> Prewarm;
    Factory<GladePyramidController> Pyramids;
    Factory<GladeUserInputScrollController> Scroll;
  };
  explicit InitializingGladeViewController(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(Common::RootGladeStatePayload payload, CancellationToken token) override;
  Task<> Running(CancellationToken token) override;
  Task<> OpenPyramidGroup(CancellationToken token);
  Task<> OpenCanvas(CancellationToken token);

  Needs _use;
  // Kept from OnInitialize, as Running gets only a token but has to pass the payload to the
  // pyramids.
  Common::RootGladeStatePayload _payload;
};

}  // namespace Features::GoldenGlade
