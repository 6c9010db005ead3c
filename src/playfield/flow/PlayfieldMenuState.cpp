/*
 * Fits the shared menu to a level: a successful purchase in the shop leads back to play, and
 * quitting opens a question first.
 */
#include "playfield/flow/PlayfieldMenuState.h"

#include "playfield/flow/CorePlayfieldState.h"
#include "playfield/flow/QuestionToExitFromPlayfieldState.h"

namespace Features::Playfield {

Common::PurchaseSourceType PlayfieldMenuState::PurchaseSourceType() const {
  return Common::PurchaseSourceType::SHOP_BUTTON_OF_MENU_IN_PROGRESSION_LEVEL;
}
StackInstruction PlayfieldMenuState::ShopBackAfterSuccess() { return GoTo(_coreState).WithoutPayload(); }
Common::RequestSettingsStateEvent PlayfieldMenuState::RequestSettingsStateEvent() const {
  return {TargetTransform(), false};
}
void PlayfieldMenuState::OpenQuitMenu() {
  // The level isn't ended here; the question state decides that from the player's answer.
  Complete(GoTo(_questionState).WithPayload(QuestionToExitPlayfieldEvent::GetDefault()));
}

}  // namespace Features::Playfield
