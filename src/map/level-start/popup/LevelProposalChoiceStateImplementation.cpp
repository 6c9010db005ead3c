#include "map/level-start/popup/LevelProposalChoiceStateImplementation.h"

namespace Features::LevelProposal {

Task<> LevelProposalChoiceStateImplementation::OnInitialize(LevelProposalRequest request, CancellationToken) {
  _use.Selection->ResetSelectedPowerUpList();  // what was picked for a level that was never played
  Complete(Choose(request));
  return {};
}

StackInstruction LevelProposalChoiceStateImplementation::Choose(const LevelProposalRequest& request) {
  bool wasToBeSkipped = request->NeedSkipProposalPopup;
  if (request->ShouldRefreshSkipOption) {
    request->NeedSkipProposalPopup =
        ShouldSkipLevelProposal(*_use.Progress.Crops->Get(), *_use.Tutorials->Get(), *_use.Progress.Player->Get());
  }
  auto behaviour = FindBehaviour(_use.Behaviours, *request);
  auto deal = behaviour ? behaviour->GetLevelProperty(*request) : nullptr;
  if (!deal) return GoBack();
  if (!request->NeedSkipProposalPopup && (wasToBeSkipped || !behaviour->ValidateRunningPopupCondition(*request))) {
    return GoBack();
  }

  // The popup takes this state's place: a popup that fails goes back, and would be chosen again for ever.
  auto open = [&](auto& form) { return GoTo(form).Forward().WithPayload(request); };
  if (_use.Modes->IsActive()) return open(_use.WithModes);
  if (_use.PowerUps->CanUsePowerUpsFeature(*deal)) return open(_use.WithPowerUps);
  return open(_use.WithObstacles);
}

}  // namespace Features::LevelProposal
