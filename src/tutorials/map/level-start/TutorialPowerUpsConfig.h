#pragma once
#include "common/localization/Localization.h"
#include "map/level-start/popup/views/LevelProposalBaseView.h"
#include "map/level-start/power-ups/PowerUpViews.h"
#include "tutorials/core/TargetedPrompt.h"

namespace Common::Tutorial {

struct TutorialPowerUpsPositionConfig {
  HandLayout PowerUpHand;  ///< from the power-up's button
  HandLayout PlayHand;     ///< from the play button
};

struct TutorialPowerUpsConfig {
  TutorialPowerUpsPositionConfig Positions;
  LocalizationConstantData PowerUpLocalizationConstantData;
  Engine::Link<Features::LevelProposal::LevelProposalBaseView> LevelProposalBaseView;
  Engine::Link<Features::PowerUps::PowerUpView> PowerUpView;
  PowerUpsType PowerUpType;
};

/// Serves the popup without price modes; fails for the removers, which have no lesson there.
TutorialPowerUpsConfig GetLevelProposalPowerUpTutorialConfig(Features::LevelProposal::LevelProposalBaseView& view,
                                                             PowerUpsType type);
TutorialPowerUpsConfig GetPowerUpWithModeTutorialConfig(Features::LevelProposal::LevelProposalBaseView& view,
                                                        PowerUpsType type);

}  // namespace Common::Tutorial
