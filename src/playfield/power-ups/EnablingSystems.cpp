#include "playfield/power-ups/EnablingSystems.h"

#include "common/player/queries/TutorialQueries.h"

namespace Features::Playfield::PowerUps {
using Common::ITutorialDataPart;

void PowerUpInitializeSystem::Initialize() {
  if (IsTaken(*_use.Config)) Update(*_use.Tutorials, [this](auto& tutorials) { Enable(*_use.PlayField, tutorials); });
}

void SliceCards::PowerUpSliceCardInitializeSystem::Enable(PlayFieldContext& playField,
                                                          ITutorialDataPart& tutorials) const {
  playField.isEnablePowerUpSliceCard(true);
  tutorials.TutorialPowerUpRemoveCardsAtStartShown = true;
}

void Windmill::PowerUpWindmillInitializeSystem::Enable(PlayFieldContext& playField,
                                                       ITutorialDataPart& tutorials) const {
  playField.isEnabledPowerUpWindmill(true);
  tutorials.TutorialPowerUpClearPlayablesShown = true;
}

void WildDrop::PowerUpWildDropInitializeSystem::Enable(PlayFieldContext& playField,
                                                       ITutorialDataPart& tutorials) const {
  playField.isEnablePowerUpWildDrop(true);
  tutorials.TutorialPowerUpWildDropShown = true;
}

void RemoveBombs::PowerUpRemoveBombInitializeSystem::Enable(PlayFieldContext& playField,
                                                            ITutorialDataPart& tutorials) const {
  playField.isEnabledPowerUpRemoveBomb(true);
  playField.isBlockVisualApplyingPowerUpRemoveBomb(true);
  FlagsOf(tutorials).TutorialPowerUpRemoveSuicideShown = true;
}

void RemoveCodeBreakers::PowerUpRemoveCodeBreakerInitializeSystem::Enable(PlayFieldContext& playField,
                                                                          ITutorialDataPart& tutorials) const {
  playField.isEnabledPowerUpRemoveCodeBreaker(true);
  playField.isBlockVisualApplyingPowerUpRemoveCodeBreaker(true);
  FlagsOf(tutorials).TutorialPowerUpRemoveCodeBreakerShown = true;
}

void RemoveValueChangers::PowerUpRemoveValueChangersInitializeSystem::Enable(PlayFieldContext& playField,
                                                                             ITutorialDataPart& tutorials) const {
  playField.isEnabledPowerUpRemoveValueChanger(true);
  playField.isBlockVisualApplyingPowerUpRemoveValueChanger(true);
  FlagsOf(tutorials).TutorialPowerUpRemoveValueChangerShown = true;
}

}  // namespace Features::Playfield::PowerUps
