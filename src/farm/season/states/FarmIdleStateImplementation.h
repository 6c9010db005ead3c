#pragma once
#include "farm/season/hud/FarmRecompletionButton.h"
#include "farm/season/states/FarmPopupStates.h"
#include "farm/season/states/FarmRecompletionPopupState.h"
#include "farm/season/states/FarmSeasonEndPopupState.h"
#include "farm/season/states/NextTaskPointer.h"
#include "presentation/finance/CreditsMeterView.h"
#include "presentation/flows/MenuDoors.h"

namespace Features::Farm {

/// The idle farm: the player moves the camera, and the first tap or notice says where to go.
class FarmIdleStateImplementation : public FarmIdleState {
 public:
  struct Needs {
    Ref<FarmCanvas> Canvas;
    Ref<FarmCameraViewModel> Camera;
    Ref<NextTaskPointer> NextTask;
    Ref<FarmTaskIndicatorViewModel> Indicator;
    Ref<FarmProgressBarViewModel> ProgressBar;
    Ref<FarmRecompletionButtonViewModel> Replay;
    Ref<SeasonProgressRepository> Stored;
    Ref<IFarmService> Farm;
    Ref<IFarmAnalytics> Analytics;
    Joined<FarmHub> Parts;
    Factory<FarmIntroPopupState> Intro;
    Factory<FarmInfoPopupState> Info;
    Factory<FarmRecompletionPopupState> Recompletion;
    Factory<FarmSeasonEndPopupState> SeasonEnd;
    Factory<Common::StoreRootState> Store;
  };
  explicit FarmIdleStateImplementation(Needs needs)
      : _use(std::move(needs)), _parts(*this, Answer, _use.Parts.CreateAll()) {}

  void OnBackKeyPressed() override;

 private:
  Task<> OnInitialize(CancellationToken token) override;
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  bool HandleEvent(const ControllerEvent& event) override { return _parts.HandleEvent(event); }
  Task<> OnStop(bool isForced) override;
  void OnCrossButtonClick();
  void OnUpdateFarmStatus(FarmStatus status);

  Needs _use;
  Hub::HubParts _parts;
};

}  // namespace Features::Farm
