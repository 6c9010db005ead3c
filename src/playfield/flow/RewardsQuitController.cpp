#include "playfield/flow/RewardsQuitController.h"

#include "playfield/views/PlayfieldQuestionView.h"
#include "playfield/views/finish/LevelStatsViews.h"

namespace Features::Playfield {

Task<> RewardsQuitController::OnSetupQuitPopupView(CancellationToken) {
  auto& shown = *View().Owner().GetBelow<Views::PopupBonesRewardsView>();
  for (auto& result : Question().ResultBoneRewards()) {
    if (result.CollectedInCurrentSession) shown.InitReward(result.Type, result.RewardsCount);
  }
  return {};
}

}  // namespace Features::Playfield
