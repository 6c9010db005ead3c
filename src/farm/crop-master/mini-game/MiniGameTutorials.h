#pragma once
#include "farm/crop-master/mini-game/CropMasterVideoAdsService.h"
#include "farm/crop-master/mini-game/MiniGameViews.h"
#include "presentation/graphics/CameraSwitch.h"
#include "tutorials/core/TargetedPrompt.h"

namespace Features::CropMaster {

/// Points at the plot when the player hesitates to pick a first prize. Gone with that pick.
class CropMasterMiniGamePickTutorialController : public Controller<> {
 public:
  static constexpr double TutorialDelay = 5;
  struct Needs {
    Ref<CropMasterFacade> Facade;
    Ref<CropMasterMiniGameView> View;
    Ref<Common::CameraSwitchViewModel> Cameras;
    Common::Tutorial::PromptNeeds Prompts;
  };
  explicit CropMasterMiniGamePickTutorialController(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<> Running(CancellationToken token) override;
  bool HasPicked() const;

  Needs _use;
};

/// Points at the first offer of a video, until the player has decided.
class CropMasterMiniGameVideoAdsTutorialController : public Controller<> {
 public:
  struct Needs {
    Ref<CropMasterFacade> Facade;
    Ref<CropMasterMiniGameUIView> View;
    Ref<CropMasterMiniGameView> Board;
    Ref<Common::CameraSwitchViewModel> Cameras;
    Ref<CropMasterVideoAdsService> Videos;
    Common::Tutorial::PromptNeeds Prompts;
  };
  explicit CropMasterMiniGameVideoAdsTutorialController(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<> Running(CancellationToken token) override;

  Needs _use;
  bool _hasDecided = false;
};

}  // namespace Features::CropMaster
