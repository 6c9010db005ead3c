#pragma once
#include "common/finance/meters/TransactionAnimation.h"
#include "farm/season/api/FarmNetworkStateBase.h"
#include "farm/season/api/FarmViewModels.h"
#include "farm/season/api/IFarmProgressService.h"
#include "farm/season/hud/FarmProgressBarViewModel.h"
#include "farm/season/states/FarmPopupStates.h"

namespace Features::Farm {

struct FarmCompleteTaskArgs {
  int ChapterId = 0, TaskId = 0;
  bool IsLastTask = false;
};

/// Has the server build a task for its gems, and shows the building.
class FarmCompleteTaskInChapterState : public FarmNetworkStateBase<State<FarmCompleteTaskArgs>, CompleteTaskPackage> {
 public:
  struct Needs {
    FarmNetworkNeeds Network;
    Ref<IFarmProgressService> Progress;
    Ref<IFarmChaptersViewModel> Chapters;
    Ref<FarmCameraViewModel> Camera;
    Ref<FarmProgressBarViewModel> ProgressBar;
    Ref<FarmCanvas> Canvas;
    Ref<Common::ITransactionAnimationController> Meters;
    Ref<Common::IAssetProvider> Assets;
    Ref<Common::AudioManager> Audio;
    Factory<OutOfGemsPopupState> OutOfGems;
  };
  explicit FarmCompleteTaskInChapterState(Needs needs) : FarmNetworkStateBase(needs.Network), _use(std::move(needs)) {}

 private:
  using Sound = Ref<const Common::AudioConfig>;

  Task<> OnInitialize(FarmCompleteTaskArgs args, CancellationToken token) override;
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  Task<> OnStop(bool isForced) override;
  Task<CompleteTaskPackage> SendRequest(CancellationToken token) override;
  Task<> OnSuccess(CompleteTaskPackage package, CancellationToken token) override;
  Task<bool> OnUnhandled(Outcome package, CancellationToken token) override;
  Task<> Play(const Sound& sound, const char* channel, CancellationToken token);

  Needs _use;
  FarmCompleteTaskArgs _args;
  Sound _building, _fill, _poof;
};

}  // namespace Features::Farm
