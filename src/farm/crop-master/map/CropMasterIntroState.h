#pragma once
#include "engine/motion/Animator.h"
#include "farm/crop-master/map/CrateOnMapView.h"
#include "farm/crop-master/map/HandleCrateClickState.h"
#include "framework/controllers/KeepsPayload.h"
#include "map/scene/field/MapScrollControllers.h"
#include "presentation/windows/OpensViews.h"
#include "tutorials/core/TargetedPrompt.h"

namespace Features::CropMaster {
class GoToMostProfitablePlayerMarkerState;

/// Tells beside the crate what it is for.
class CropMasterTutorialInfoView : public Engine::Component {
 public:
  Task<> Show(CancellationToken token);
  Task<> Hide();
  static void Describe(Fields<CropMasterTutorialInfoView>& f) {
    f("_animator", &CropMasterTutorialInfoView::_animator);
  }

 private:
  Engine::Link<Engine::Animator> _animator;
};

/// The player's first crate: a hand waits for a tap on it. Then the crate answers as it always does, and the player is
/// led to the level that brings the most stars.
class CropMasterIntroState : public State<>, public Common::OpensViews {
 public:
  struct Needs {
    Ref<CropMasterFacade> Facade;
    Ref<CropMasterAnalytics> Analytics;
    Ref<CrateOnMapViewModel> Crate;
    Ref<Common::CameraSwitchViewModel> Cameras;
    Common::Tutorial::PromptNeeds Prompts;
    Factory<Map::MapScrollToPositionController> Scroll;
    Factory<HandleCrateClickState> Click;
    Factory<GoToMostProfitablePlayerMarkerState> Level;
  };
  explicit CropMasterIntroState(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  Task<> WaitForTapOnCrate(CancellationToken token);

  Needs _use;
};

/// Only on the map of the latest crop.
class CheckCropMasterIntroState : public KeepsPayload<State<int>> {
 public:
  CheckCropMasterIntroState(Ref<CropMasterFacade> facade, Ref<CrateOnMapViewModel> crate,
                            Factory<CropMasterIntroState> intro)
      : _facade(std::move(facade)), _crate(std::move(crate)), _intro(std::move(intro)) {}

 private:
  Task<StackInstruction> RunningForResult(CancellationToken token) override;

  Ref<CropMasterFacade> _facade;
  Ref<CrateOnMapViewModel> _crate;
  Factory<CropMasterIntroState> _intro;
};

}  // namespace Features::CropMaster
