/*
 * Puts together what the power-up lesson needs: hand positions, text, and links to the popup and
 * the power-up's view. The two public builders differ in the position table they use and in the
 * bool they pass to the text lookup.
 */
#include "tutorials/map/level-start/TutorialPowerUpsConfig.h"

#include "map/level-start/power-ups/PowerUpCatalogue.h"

namespace Common::Tutorial {

using Features::LevelProposal::LevelProposalBaseView;
using Features::PowerUps::GetPowerUpTutorialLocalization;

static constexpr float kPowerUpHandScale = 1.1f;

// The type moves only the power-up's hand: WildDrop gives (-175, -135), ClearPlayables (-175,
// -110), and the others keep (-157, -150).
static TutorialPowerUpsPositionConfig GetTutorialLevelProposalPowerUpsPositionConfig(PowerUpsType type) {
  Engine::vec2 hand(-157, -150);
  if (type == PowerUpsType::WildDrop) hand = {-175, -135};
  if (type == PowerUpsType::ClearPlayables) hand = {-175, -110};
  return {.PowerUpHand = {hand, 315, kPowerUpHandScale}, .PlayHand = {{-185, -83}, 315, kPowerUpHandScale}};
}

// One layout serves every type. The power-up's hand is on the other side of its button here, with
// x at 155 where the other layout has -157 or -175.
static TutorialPowerUpsPositionConfig GetTutorialPowerUpsWithModesPositionConfig() {
  return {.PowerUpHand = {{155, -180}, 45, kPowerUpHandScale}, .PlayHand = {{-395, -133}, 315, kPowerUpHandScale}};
}

TutorialPowerUpsConfig GetLevelProposalPowerUpTutorialConfig(LevelProposalBaseView& view, PowerUpsType type) {
  return {GetTutorialLevelProposalPowerUpsPositionConfig(type), GetPowerUpTutorialLocalization(type, false), view,
          view.PowerUpContainer()->GetPowerUpView(type), type};
}

TutorialPowerUpsConfig GetPowerUpWithModeTutorialConfig(LevelProposalBaseView& view, PowerUpsType type) {
  return {GetTutorialPowerUpsWithModesPositionConfig(), GetPowerUpTutorialLocalization(type, true), view,
          view.PowerUpContainer()->GetPowerUpView(type), type};
}

}  // namespace Common::Tutorial
