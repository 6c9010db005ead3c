#pragma once

#include "events/pass/MissionsAnalyticsService.h"
#include "events/pass/api/IFarmerPassFacade.h"
#include "events/pass/api/MissionsPopupState.h"
#include "events/pass/tutorials/MissionsTutorialStatusProvider.h"
#include "framework/controllers/KeepsPayload.h"
#include "presentation/badges/BadgesAligner.h"
#include "tutorials/core/LaidOutPrompt.h"

namespace Features::Missions {

/// Has the player tap the badge, and gives its place to the popup, where the lesson goes on.
class MissionsAutoShowTutorialState : public KeepsPayload<State<FarmerPassTutorialType>> {
 public:
  struct Needs {
    Common::Tutorial::PromptNeeds Prompts;
    Ref<Common::IBadgesAligner> Badges;
    Ref<FarmerPassNotifier> Notifier;
    Ref<MissionsAnalyticsService> Analytics;
    Factory<MissionsPopupState> Popup;
  };
  explicit MissionsAutoShowTutorialState(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<StackInstruction> RunningForResult(CancellationToken token) override;

  Needs _use;
};

}  // namespace Features::Missions
