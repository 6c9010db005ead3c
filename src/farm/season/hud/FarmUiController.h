#pragma once
#include "farm/season/api/FarmCanvasController.h"
#include "farm/season/api/FarmScreen.h"
#include "farm/season/hud/FarmBigPrizeBadge.h"
#include "farm/season/hud/FarmProgressBarViewModel.h"
#include "farm/season/hud/FarmRecompletionButton.h"
#include "farm/season/hud/FarmTaskIndicator.h"
#include "presentation/finance/CreditsMeterController.h"

namespace Features::Farm {

/// Builds all that lies above the farm's world: the canvas, the meters, the indicator, the bar, the prize and the
/// button that replays.
class FarmUiController : public Controller<Ref<const SeasonProgress>>, public Common::OpensViews {
 public:
  struct Needs {
    Factory<FarmCanvasController> CanvasController;
    Factory<Common::CreditsMeterController> CreditsMeter;
    Factory<FarmBigPrizeBadgeController> BigPrize;
    Joined<FarmScreenParts> Parts;
    Lazy<FarmCanvas> Canvas;
    Ref<FarmTaskIndicatorViewModel> Indicator;
    Ref<FarmProgressBarViewModel> ProgressBar;
    Ref<FarmRecompletionButtonViewModel> Replay;
    Ref<Common::IAssetProvider> Pictures;
  };
  explicit FarmUiController(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(Ref<const SeasonProgress> progress, CancellationToken token) override;
  Task<> Running(CancellationToken) override { return {}; }

  Needs _use;
};

}  // namespace Features::Farm
