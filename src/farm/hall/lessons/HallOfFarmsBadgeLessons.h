#pragma once
#include "farm/hall/badge/HallOfFarmsBadgeObserver.h"
#include "farm/hall/service/HallOfFarmsService.h"
#include "farm/season/api/FarmCanvas.h"
#include "farm/season/api/FarmRequests.h"
#include "farm/season/api/FarmScreen.h"
#include "presentation/badges/BadgesAligner.h"
#include "tutorials/core/LaidOutPrompt.h"
#include "tutorials/map/api/MapTutorials.h"

// Once on the map and once on the farm, the player is shown the badge of the book.

namespace Features::HallOfFarms {

struct HallOfFarmsLessonNeeds {
  using Tutorials = Common::IRepository<Common::ITutorialDataPart>;
  Ref<Tutorials> Flags;
  Ref<HallOfFarmsService> Service;
  Ref<HallOfFarmsAnalytics> Analytics;
  Ref<Common::IBadgesAligner> Badges;
  Common::Tutorial::PromptNeeds Prompts;

  bool CanOpenBook() const { return Service->IsFeatureAvailable() && Service->IsPreloadSuccessful(); }
  Engine::Node* Badge() const { return Badges->GetAlignedBadge(Common::BadgeType::HallOfFarms); }
};

class TutorialHallOfFarmsLobbyBadgeController : public Common::Tutorial::MapTutorialStep {
 public:
  TutorialHallOfFarmsLobbyBadgeController(HallOfFarmsLessonNeeds needs, Ref<HallOfFarmsBadgeObserver> observer)
      : _use(std::move(needs)), _observer(std::move(observer)) {}
  bool IsEnabledTutorial() override;

 private:
  Task<bool> OnRunningTutorial(CancellationToken token) override;

  HallOfFarmsLessonNeeds _use;
  Ref<HallOfFarmsBadgeObserver> _observer;
};

class TutorialHallOfFarmsFarmBadgeController : public Common::Tutorial::TutorialStepControllerWithResult<Unit, bool> {
 public:
  explicit TutorialHallOfFarmsFarmBadgeController(HallOfFarmsLessonNeeds needs) : _use(std::move(needs)) {}
  bool IsEnabledTutorial() override;

 private:
  Task<bool> OnRunningTutorial(CancellationToken token) override;

  HallOfFarmsLessonNeeds _use;
};

/// Part of a chapter's end: leads to the book after the lesson, and goes back when that isn't due.
class FarmTutorialHallOfFarmsBadgeState : public State<> {
 public:
  FarmTutorialHallOfFarmsBadgeState(Factory<TutorialHallOfFarmsFarmBadgeController> lesson,
                                    Ref<HallOfFarmsLessonNeeds::Tutorials> flags, Ref<Farm::FarmCanvas> canvas)
      : _lesson(std::move(lesson)), _flags(std::move(flags)), _canvas(std::move(canvas)) {}

 private:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<StackInstruction> RunningForResult(CancellationToken token) override;

  Factory<TutorialHallOfFarmsFarmBadgeController> _lesson;
  Ref<HallOfFarmsLessonNeeds::Tutorials> _flags;
  Ref<Farm::FarmCanvas> _canvas;
};

class FarmTutorialHallOfFarmsBadgeEntry : public Object, public Farm::IFarmStateEntry {
 public:
  explicit FarmTutorialHallOfFarmsBadgeEntry(Factory<FarmTutorialHallOfFarmsBadgeState> state)
      : _state(std::move(state)) {}
  StackEntry Make() override { return StateMachineTools::GoTo(_state).WithoutPayload(); }

 private:
  Factory<FarmTutorialHallOfFarmsBadgeState> _state;
};

}  // namespace Features::HallOfFarms
