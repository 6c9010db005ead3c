#pragma once
#include "farm/crop-master/mini-game/MiniGameStates.h"
#include "framework/controllers/ObjectHolder.h"
#include "map/scene/api/SideScreenState.h"
#include "presentation/finance/CreditsMeterController.h"

namespace Features::CropMaster {

/// The screen on which prizes are picked. When it can't be shown, or fails, the player gets the prizes without it: the
/// next crop waits for them.
class CropMasterMiniGameRootState : public Common::SideScreenState {
 public:
  template <class T>
  using Holder = Ref<ObjectHolderAcrossControllersChildren<T>>;
  struct Needs {
    Ref<CropMasterFacade> Facade;
    Ref<Common::CameraSwitchViewModel> Cameras;
    Ref<Common::CreditsMeterViewModel> CreditsMeterView;
    Holder<CropMasterMiniGameView> View;
    Holder<CropMasterMiniGameUIView> UIView;
    Factory<Common::CreditsMeterController> CreditsMeter;
    Factory<CropMasterMiniGameIntroState> Intro;
    Factory<CropMasterMiniGamePlayState> Play;
    Factory<CropMasterMiniGameCollectOrOneMoreState> CollectOrOneMore;
    Factory<CropMasterMiniGameCollectingState> Collecting;
  };
  CropMasterMiniGameRootState(ScreenNeeds screen, Needs needs)
      : SideScreenState(std::move(screen)), _use(std::move(needs)) {}

 private:
  Task<std::vector<StackEntry>> OpenScreen(CancellationToken token) override;
  Task<> OpenPlot(MiniGameData game, CancellationToken token);
  Task<> OpenUI(MiniGameData game, CancellationToken token);
  void AfterFailure() override { _use.Facade->CollectWithoutMiniGame(); }

  Needs _use;
};

}  // namespace Features::CropMaster
