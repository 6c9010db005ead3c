#pragma once
#include "farm/season/api/FarmLessons.h"
#include "farm/season/api/FarmNetworkStateBase.h"
#include "farm/season/api/FarmPrizes.h"
#include "farm/season/api/IFarmProgressService.h"
#include "farm/season/hud/FarmProgressBarViewModel.h"
#include "farm/season/popups/ChapterRewardPopupView.h"
#include "farm/season/states/FarmWindowState.h"
#include "presentation/finance/TransactionParticleProvider.h"

namespace Features::Farm {

/// Shows a finished chapter's rewards, claims them and pays them. Their record is stored before the claim and erased
/// after the grant: rewards that the server has handed out meanwhile are paid from it, without a request.
class FarmChapterRewardState
    : public FarmNetworkStateBase<FarmWindowState<ChapterRewardPopupView>, ClaimRewardsPackage> {
 public:
  struct Needs {
    FarmNetworkNeeds Network;
    Ref<SeasonProgressRepository> Stored;
    Ref<Common::IRepository<FarmEndChapterRewardData>> Record;
    Ref<IFarmProgressService> Progress;
    Ref<FarmPrizes> Prizes;
    Ref<FarmCanvas> Canvas;
    Ref<FarmProgressBarViewModel> ProgressBar;
    Ref<Common::IRewardFormatConverterFacade> Formats;
    Ref<Common::ITransactionParticleProvider> Particles;
    Ref<Common::AudioManager> Audio;
    Factory<FarmLessonController> Lesson;
  };
  explicit FarmChapterRewardState(Needs needs) : FarmNetworkStateBase(needs.Network), _use(std::move(needs)) {}

 private:
  Task<> OnOpen(CancellationToken token) override;
  Task<> OnShow(CancellationToken token) override;
  Task<> OnClose() override { return OnConfirmButtonClicked(); }
  Task<> OnStop(bool isForced) override;
  Task<ClaimRewardsPackage> SendRequest(CancellationToken token) override;
  Task<> OnSuccess(ClaimRewardsPackage package, CancellationToken token) override;
  // The popup's own fader darkens it for the popups of a failure.
  bool IsNeedBlackBackground() const override { return false; }
  Task<bool> OnNoResponse(Outcome package, CancellationToken token) override;
  Task<bool> OnError(Outcome package, CancellationToken token) override;

  void TakeRecord(const SeasonProgress& progress);
  Task<> OnConfirmButtonClicked();
  void FadeMusicTo(float volume);

  Needs _use;
  Ref<FarmEndChapterRewardData> _record;
  Common::RewardList _rewards;
  bool _hasUnacquired = false, _canBeClaimed = false;
};

}  // namespace Features::Farm
