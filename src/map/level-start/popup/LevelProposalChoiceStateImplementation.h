/*
 * Picks the popup's form while initializing and completes at once with the way there, so it has no
 * running phase of its own. Active modes come first, then usable power-ups, and the obstacle form
 * takes the rest.
 */
#pragma once
#include "map/level-start/api/IModesFacade.h"
#include "map/level-start/api/PowerUps.h"
#include "map/level-start/costs/PlayerProgressNeeds.h"
#include "map/level-start/popup/LevelProposalModeState.h"
#include "map/level-start/popup/LevelProposalStates.h"

namespace Features::LevelProposal {

/// Shows nothing itself: decides whether the popup opens, whether it is skipped, and in which form.
class LevelProposalChoiceStateImplementation : public LevelProposalChoiceState {
 public:
  struct Needs {
    PlayerProgressNeeds Progress;
    Ref<Common::IRepository<Common::ITutorialDataPart>> Tutorials;
    Many<ILevelProposalGameEventSpecificBehaviour> Behaviours;
    Ref<Modes::IModesFacade> Modes;
    Ref<PowerUps::IPowerUpsController> PowerUps;
    Ref<PowerUps::ISelectPowerUpsForLevelProposal> Selection;
    Factory<LevelProposalModeState> WithModes;
    Factory<LevelProposalPowerUpState> WithPowerUps;
    Factory<LevelProposalObstacleState> WithObstacles;
  };
  explicit LevelProposalChoiceStateImplementation(Needs needs) : _use(std::move(needs)) {}

 protected:
  Task<> OnInitialize(LevelProposalRequest request, CancellationToken token) override;

 private:
  // May rewrite the skip option in the shared request, which the chosen form then reads. Goes back
  // if there is no level, if a requested skip no longer holds, or if an unskipped popup may not be
  // shown now.
  StackInstruction Choose(const LevelProposalRequest& request);

  Needs _use;
};

}  // namespace Features::LevelProposal
