/*
 * Gives two forms of the popup their content: each adds its own view to the structure and fills
 * the middle spot with its section. The power-up form also leaves for a message popup when a
 * power-up is unavailable.
 */
#include "map/level-start/popup/LevelProposalStates.h"

#include "map/level-start/api/LevelStartTerms.h"

namespace Features::LevelProposal {

using namespace Common;

LevelProposalBaseView& LevelProposalObstacleState::GetView(Engine::Node& structure) {
  auto& view = structure.Add<LevelProposalWithObstacleView>();
  view.SetObstacleLevelProposalView(Place(LevelStartSpotType::Middle, _use.Sections.Obstacle));
  return view;
}

LevelProposalBaseView& LevelProposalPowerUpState::GetView(Engine::Node& structure) {
  auto& view = structure.Add<LevelProposalPowerUpView>();
  view.SetPowerUpLevelProposalView(Place(LevelStartSpotType::Middle, _use.Sections.PowerUp));
  return view;
}

// The name has to be awaited first, since it goes into the final text together with the opening
// level's number.
static Task<std::string> GetUnavailableText(PowerUps::PowerUpsType type) {
  auto texts = co_await PowerUps::GetPowerUpLocalization(type);
  co_return co_await GetTranslation(Localization::PowerUps::PowerUpUnavailable_Text,
                                    {texts.Name, std::int64_t(GetOpeningLevel(type).Number())});
}

void LevelProposalPowerUpState::OnUnavailablePowerUp(PowerUps::PowerUpsType type) {
  // The title and text are passed on as tasks, so the move to the message doesn't wait for
  // translations.
  Complete(GoTo(_message).IgnoreInHistory().WithPayload(PowerUpGenericPopupRequest::GetPowerUpUnavailablePopupRequest(
      Request().PopupParent, GetTranslation(Localization::PowerUps::PowerUpUnavailable_Title),
      GetUnavailableText(type))));
}

}  // namespace Features::LevelProposal
