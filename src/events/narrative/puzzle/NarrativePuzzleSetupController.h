/*
 * Declares the controller that turns a configuration and two energy counts into a finished puzzle,
 * together with its request. The root state runs it once the popup is open and keeps the result in
 * the opening.
 */
#pragma once
#include "assets/features/IFeatureAssetsFacade.h"
#include "events/narrative/NarrativeAssets.h"
#include "events/narrative/puzzle/NarrativePuzzleElementsViewModel.h"
#include "framework/controllers/KeepsPayload.h"
#include "presentation/skins/IDynamicAssetsFacade.h"
#include "presentation/windows/OpensViews.h"

namespace Features::Narrative {

// Expects 0 <= Viewed <= Balance <= the cap, which the root state ensures by clamping. The counts
// are also slot numbers: Viewed is the first slot not yet revealed, and Balance the first that
// stays empty.
struct NarrativeFeatureSetupRequest {
  Engine::Link<Engine::Node> FeatureContainerParentTransform;
  Ref<const NarrativeConfig> Config;
  int Viewed = 0, Balance = 0;
};

/// Builds the puzzle: the viewed pieces, and hidden the waiting ones. The puzzle and its art go with this controller.
class NarrativePuzzleSetupController
    : public KeepsPayload<ControllerWithResult<NarrativeFeatureSetupRequest, Ref<NarrativePuzzleElementsViewModel>>>,
      public Common::OpensViews {
 public:
  NarrativePuzzleSetupController(Ref<Common::AssetService::IFeatureAssetsFacade> downloads,
                                 Ref<Common::DynamicAssets::IDynamicAssetsFacade> skins,
                                 Ref<NarrativeAssetHolder> holder)
      : _downloads(std::move(downloads)), _skins(std::move(skins)), _holder(std::move(holder)) {}

 protected:
  Task<Ref<NarrativePuzzleElementsViewModel>> RunningForResult(CancellationToken token) override;

 private:
  Ref<Common::AssetService::IFeatureAssetsFacade> _downloads;
  Ref<Common::DynamicAssets::IDynamicAssetsFacade> _skins;
  // Asked before the downloads, so art that is already loaded is used without a wait.
  Ref<NarrativeAssetHolder> _holder;
};

}  // namespace Features::Narrative
