#pragma once
#include "events/narrative/rewards/NarrativeCollector.h"
#include "events/narrative/rewards/NarrativeRewardFormat.h"
#include "events/narrative/rewards/NarrativeRewardView.h"
#include "presentation/finance/TransactionParticleProvider.h"
#include "presentation/windows/OpensViews.h"

namespace Features::Narrative {

struct NarrativeRewardsRequest {
  MilestoneList MilestonesToCollect;  ///< with the final one when the cap is reached
  Engine::Link<Engine::Node> ParentTransform;
  int EnergyCap = 0;
  int EnergyPlaced = 0;  ///< stored as viewed with the grant
  std::string Story;
  std::function<void()> HideBackground;  ///< called when the meters are to be seen

  int RegularMilestonesCount() const;
  bool IsNarrativeCompleted() const;
  /// At most three boxes are shown; more regular ones become one with a label.
  bool NeedsAmountLabel() const { return RegularMilestonesCount() + IsNarrativeCompleted() > 3; }
  /// Amounts of one kind are added up.
  Common::RewardList MergedRewards() const;
};

/// Shows the rewards of the milestones, grants them when they are collected, and lets credits and gems fly.
class NarrativeRewardsController : public Controller<NarrativeRewardsRequest>, public Common::OpensViews {
 public:
  NarrativeRewardsController(Ref<NarrativeCollector> collector, Ref<NarrativeRewardFormat> format,
                             Ref<Common::ITransactionParticleProvider> particles)
      : _collector(std::move(collector)), _format(std::move(format)), _particles(std::move(particles)) {}

 protected:
  Task<> OnInitialize(NarrativeRewardsRequest request, CancellationToken token) override;
  Task<> Running(CancellationToken token) override;

 private:
  Ref<NarrativeCollector> _collector;
  Ref<NarrativeRewardFormat> _format;
  Ref<Common::ITransactionParticleProvider> _particles;
  NarrativeRewardsRequest _request;
  Ref<NarrativeRewardView> _view;
  NarrativeRewardView::GiftBoxes _giftBoxes;
};

}  // namespace Features::Narrative
