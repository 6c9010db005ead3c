/*
 * Holds the power-up lesson in one base class, whose two subclasses differ only in a constructor
 * flag. InjectBase has to be called before the lesson runs, as the constructor leaves the prompts
 * and the events unset.
 */
#pragma once
#include "map/level-start/power-ups/PowerUpEvents.h"
#include "tutorials/core/TutorialStep.h"
#include "tutorials/map/level-start/TutorialLevelProposalPayload.h"
#include "tutorials/map/level-start/TutorialPowerUpsConfig.h"

namespace Common::Tutorial {

/// Has the player pick a power-up and play. It stores nothing: the level that starts with the power-up does.
class TutorialPowerUpsBaseController
    : public TutorialStepControllerWithResult<TutorialLevelProposalPayload<TutorialPowerUpsConfig>, bool> {
 public:
  void InjectBase(PromptNeeds prompts, Ref<Features::PowerUps::PowerUpEvents> events) {
    _prompts = std::move(prompts);
    _events = std::move(events);
  }

 protected:
  explicit TutorialPowerUpsBaseController(bool keepsTextForPlay) : _keepsTextForPlay(keepsTextForPlay) {}

 private:
  // The class keeps no record of completion, so whether the lesson is due has to be decided before
  // it is started.
  bool IsEnabledTutorial() override { return true; }
  Task<bool> OnRunningTutorial(CancellationToken token) override;

  // True leaves the text up until the play button is tapped, false removes it right after the
  // power-up tap.
  bool _keepsTextForPlay;
  PromptNeeds _prompts;
  Ref<Features::PowerUps::PowerUpEvents> _events;
};

class TutorialLevelProposalPowerUpsController : public TutorialPowerUpsBaseController {
 public:
  TutorialLevelProposalPowerUpsController() : TutorialPowerUpsBaseController(true) {}
};

class TutorialPowerUpsWithModeController : public TutorialPowerUpsBaseController {
 public:
  TutorialPowerUpsWithModeController() : TutorialPowerUpsBaseController(false) {}
};

}  // namespace Common::Tutorial
