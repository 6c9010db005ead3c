#pragma once
#include "farm/season/api/FarmNetworkStateBase.h"
#include "farm/season/api/FarmViewModels.h"
#include "farm/season/api/IFarmProgressService.h"
#include "farm/season/popups/FarmSkinChoiceView.h"
#include "farm/season/states/FarmWindowState.h"

namespace Features::Farm {

struct FarmChooseSkinArgs {
  int ChapterId = 0, TaskId = 0;
  std::vector<int> AvailableSkins;
};

/// Lets the player try the skins on what has been built, and tells the server the chosen one.
class FarmChapterTaskChooseSkinState
    : public FarmNetworkStateBase<FarmWindowState<FarmSkinChoiceView, FarmChooseSkinArgs>, SetSkinPackage> {
 public:
  struct Needs {
    FarmNetworkNeeds Network;
    Ref<SeasonProgressRepository> Stored;
    Ref<IFarmProgressService> Progress;
    Ref<IFarmChaptersViewModel> Chapters;
    Ref<FarmCameraViewModel> Camera;
    Ref<FarmCanvas> Canvas;
  };
  explicit FarmChapterTaskChooseSkinState(Needs needs) : FarmNetworkStateBase(needs.Network), _use(std::move(needs)) {}

 private:
  Task<> OnOpen(CancellationToken token) override;
  Task<> OnShow(CancellationToken token) override;
  Task<> OnClose() override { return {}; }  // there is no way around the choice
  Task<SetSkinPackage> SendRequest(CancellationToken token) override;
  Task<> OnSuccess(SetSkinPackage package, CancellationToken token) override;
  Task<> Offer(int seasonId, int skinId, CancellationToken token);
  void OnChangeSkinButton(int skinId);

  Needs _use;
  int _activeSkinId = FarmAreaConfig::DefaultSkinId;
  CancellationSource _preview;
};

}  // namespace Features::Farm
