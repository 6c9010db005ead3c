#pragma once

#include "common/player/repositories/SaveNotifier.h"
#include "events/pass/MissionsPopupRelays.h"
#include "events/pass/popup/InnerState.h"
#include "framework/controllers/KeepsPayload.h"
#include "presentation/finance/TransactionParticleProvider.h"

namespace Features::Missions {

class MilestonesRewardsPopupView;

enum class MilestonesRewardsPopupRequestSource { CommonRewards, GoldenTrailActivation, PremiumMilestoneTutorial };

/// The lists have one entry for each kind of reward.
struct MilestonesRewardsPopupRequest {
  Common::RewardList FreemiumRewardsCombined, PremiumRewardsCombined, TotalRewards;
  MilestonesRewardsPopupRequestSource RequestSource = MilestonesRewardsPopupRequestSource::CommonRewards;
  bool IsFinal = false;

  static MilestonesRewardsPopupRequest OfCompleted(const MilestoneList& completed, bool withPremium);
  static MilestonesRewardsPopupRequest OfPremiumSide(const MilestoneList& milestones,
                                                     MilestonesRewardsPopupRequestSource source);
};

/// Shows rewards of the trail, and claims them with the press of its button. With nothing to show it claims at once.
class MilestonesRewardsPopupController : public KeepsPayload<Controller<MilestonesRewardsPopupRequest>>,
                                         public InMissionsPopup {
 public:
  struct Needs {
    Ref<Common::ITransactionParticleProvider> Particles;
    Ref<MissionsRewardFormatConverterFacade> Formats;
    Ref<MissionsRecoveryHandler> Recovery;
    Ref<Common::IRequestSaveNotifier> Saves;
  };
  MilestonesRewardsPopupController(PopupNeeds popup, Needs needs)
      : InMissionsPopup(std::move(popup)), _use(std::move(needs)) {}

 private:
  Task<> Running(CancellationToken token) override;
  void ClaimRewardsAndFinishFlow() const;
  void AnimateRewardsParticles(const MilestonesRewardsPopupView& view) const;

  Needs _use;
};

}  // namespace Features::Missions
