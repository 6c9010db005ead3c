/*
 * Declares a map tutorial step that takes its services in one struct and reads them both when
 * asked whether it may run and while it runs.
 */
#pragma once
#include "events/leagues/service/MasterLeaguesService.h"
#include "presentation/graphics/CameraSwitch.h"
#include "tutorials/core/TargetedPrompt.h"
#include "tutorials/map/api/MapTutorials.h"

namespace Features::MasterLeagues {

/// Points at the badge, once, when the player has won the last level.
class MasterLeaguesUnlockTutorialController : public Common::Tutorial::MapTutorialStep {
 public:
  struct Needs {
    Ref<MasterLeaguesService> Leagues;
    Ref<Common::IRepository<Common::ITutorialDataPart>> Tutorials;
    Ref<Common::CameraSwitchViewModel> Cameras;
    Common::Tutorial::PromptNeeds Prompts;
  };
  explicit MasterLeaguesUnlockTutorialController(Needs needs) : _use(std::move(needs)) {}
  bool IsEnabledTutorial() override;

 private:
  // Returns false on each path; that the prompt was shown is told by the stored flag.
  Task<bool> OnRunningTutorial(CancellationToken token) override;
  Needs _use;
};

}  // namespace Features::MasterLeagues
