#pragma once
#include "farm/crop-master/mini-game/MiniGameStates.h"
#include "framework/controllers/ObjectHolder.h"
#include "presentation/finance/CreditsMeterController.h"
#include "presentation/flows/CoreStateMachine.h"
#include "presentation/windows/OpensViews.h"

namespace Features::CropMaster {

class CropMasterMiniGameStateMachine : public Common::InternalStateMachine {
 public:
  using InternalStateMachine::InternalStateMachine;
};

/// The screen on which prizes are picked. When it can't be shown, or fails, the player gets the prizes without it: the
/// next crop waits for them.
class CropMasterMiniGameRootState : public RootState<>, public Common::OpensViews {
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
    Factory<CropMasterMiniGameStateMachine> Machine;
    Factory<CropMasterMiniGameIntroState> Intro;
    Factory<CropMasterMiniGamePlayState> Play;
    Factory<CropMasterMiniGameCollectOrOneMoreState> CollectOrOneMore;
    Factory<CropMasterMiniGameCollectingState> Collecting;
    Factory<Common::RootMapState> Map;
  };
  explicit CropMasterMiniGameRootState(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(CancellationToken token) override;
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  Task<> OnStop(bool isForced) override;
  bool HandleEvent(const ControllerEvent& event) override;
  Task<> OpenScreen(CancellationToken token);
  StackEntry ToMap(Common::GoToMapFlowType flow);

  Needs _use;
  Ref<CropMasterMiniGameStateMachine> _machine;
  std::exception_ptr _failure;
};

}  // namespace Features::CropMaster
