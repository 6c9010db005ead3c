/*
 * Declares a map step that depends on a farm flag and the farm's status, and that ends in a
 * request for the farm's state.
 */
#pragma once
#include "farm/season/api/FarmLessons.h"
#include "farm/season/api/IFarmService.h"
#include "farm/season/api/RootFarmState.h"
#include "framework/controllers/ObjectHolder.h"
#include "presentation/badges/BadgesAligner.h"
#include "tutorials/core/TargetedPrompt.h"
#include "tutorials/core/TutorialAnalytics.h"
#include "tutorials/map/api/MapTutorials.h"

namespace Common::Tutorial {

/// Once a season, has the player tap the farm's badge on the map.
class TutorialFarmLobbyBadgeController : public MapTutorialStep {
 public:
  struct Needs {
    Ref<Features::Farm::FarmLessonFlags> Flags;
    Ref<Features::Farm::IFarmService> Farm;
    Ref<IBadgesAligner> Badges;
    // A holder and not the costs themselves, so that the value current at the tap goes into the
    // request.
    Ref<ObjectHolderAcrossControllersChildren<RequestFarmStateEvent::Costs>> Costs;
    Ref<ITutorialAnalytics> Analytics;
    PromptNeeds Prompts;
  };
  explicit TutorialFarmLobbyBadgeController(Needs needs) : _use(std::move(needs)) {}

  bool IsEnabledTutorial() override;

 private:
  // False, when the badge is absent or off screen, lets the map try its next step.
  Task<bool> OnRunningTutorial(CancellationToken token) override;

  Needs _use;
};

}  // namespace Common::Tutorial
