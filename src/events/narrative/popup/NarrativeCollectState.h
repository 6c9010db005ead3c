/*
 * Declares the state that brings the popup up to date with the player's balance. It shares one
 * NarrativeOpening with the popup's other states.
 */
#pragma once
#include "events/narrative/popup/NarrativeOpening.h"
#include "events/narrative/rewards/NarrativeRewardsController.h"
#include "framework/controllers/KeepsPayload.h"

namespace Features::Narrative {

/// Places the pieces that wait, fills the bar, and has the milestones on the way paid.
class NarrativeCollectState : public KeepsPayload<State<Ref<NarrativeOpening>>> {
 public:
  NarrativeCollectState(Factory<NarrativeRewardsController> rewards, Ref<NarrativeCollector> collector,
                        Ref<NarrativeAnalytics> analytics)
      : _rewards(std::move(rewards)), _collector(std::move(collector)), _analytics(std::move(analytics)) {}

 protected:
  Task<StackInstruction> RunningForResult(CancellationToken token) override;

 private:
  // Does the work without handling errors; RunningForResult catches what it throws.
  Task<> RunCollectFlow(CancellationToken token);
  // Expects at least one milestone, and leaves the popup visible when it ends normally.
  Task<> LaunchRewardsFlow(MilestoneList milestones, CancellationToken token);
  // Used after the rewards and after a failure alike.
  Task<> BringPopupBack(CancellationToken token);

  Factory<NarrativeRewardsController> _rewards;
  Ref<NarrativeCollector> _collector;
  Ref<NarrativeAnalytics> _analytics;
};

}  // namespace Features::Narrative
