/*
 * Declares the dice quest's entry points on the map: the controller of its badge, the lesson that
 * points at the badge, the part that reacts to the hub's events, and the action behind an in-app
 * message. They meet through events and factories rather than by holding one another: the badge's
 * request travels as an event, and the hub part holds factories for the board and for the lesson's
 * state. The lesson's state in turn has a factory for the lesson and one for the board.
 */
#pragma once
#include "base/Updates.h"
#include "common/lifecycle/ITickerProvider.h"
#include "events/dice/api/RootDiceQuestStateBase.h"
#include "events/dice/canvas/DiceQuestBoardCounterController.h"
#include "events/dice/canvas/DiceQuestTimerView.h"
#include "events/dice/service/DiceQuestMemories.h"
#include "map/hub/api/HubPart.h"
#include "presentation/badges/BadgeControllers.h"
#include "presentation/badges/BadgesAligner.h"
#include "presentation/windows/OpensViews.h"
#include "presentation/windows/alerts/NativePopupController.h"
#include "store/offers/api/InAppStates.h"
#include "tutorials/core/TargetedPrompt.h"
#include "tutorials/core/TutorialStep.h"
#include "tutorials/map/api/MapLessonsSwitch.h"

// The dice quest on the map: its badge, what leads from there to the board, and the badge's lesson.

namespace Features::DiceQuest {

/// The badge sends it to the map's hub.
class RequestDiceQuestStateEvent : public AnonymousControllerEvent {};
// Carries no data, like the request above, so a receiver can tell the two apart only by their
// type.
class DiceQuestBadgeAppearedEvent : public AnonymousControllerEvent {};

/// Counts the run down and shows the player's dice. For a few minutes after the end of a run it stands there once more,
/// without leading anywhere.
class DiceQuestLobbyBadgeController : public Common::BadgeBaseController, public Common::OpensViews {
 public:
  struct Needs {
    Ref<DiceQuestService> Service;
    Ref<DiceQuestDataProviderService> Data;
    Ref<DiceQuestDataUpdatedMonitor> Monitor;
    Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
    Ref<Common::IBadgesAligner> Aligner;
    Ref<Common::ITickerProvider> Ticker;
    Ref<Common::IUserOnlineStatusProvider> Online;
    Factory<Common::NativePopupController> Alert;
  };
  explicit DiceQuestLobbyBadgeController(Needs needs) : _use(std::move(needs)) {}

 private:
  // 600'000 milliseconds are 600 seconds, so the last show is limited to ten minutes.
  static constexpr std::int64_t MaxLastShowTime = 600'000;  // milliseconds after the end

  Task<> OnInitialize(CancellationToken token) override;
  // There is no work of its own here; what keeps the badge current has to come from the
  // initialization and from callbacks.
  Task<> Running(CancellationToken) override { return {}; }
  // A refresh goes through _updates with UpdateOnce as its body. Calling UpdateOnce directly would
  // bypass that shared object, so new callers should come in here.
  Task<> UpdateBadge() { return _updates.Run(this, &DiceQuestLobbyBadgeController::UpdateOnce); }
  Task<> UpdateOnce();
  bool ShouldBeShown();
  bool IsLastShowAvailable();
  void RemoveBadge();
  void UpdateTimer();
  void UpdateDiceCount();
  void OnBadgeClicked();

  Needs _use;
  Common::ViewTemplate<DiceQuestBadgeView> _template;
  Engine::Link<DiceQuestBadgeView> _view;
  Updates _updates;
  bool _isLastShow = false, _hasFoundNoRoom = false;
  CancellationSource _stopped;
};

/// Points at the badge.
enum class BadgeLessonEnd { NotShown, Dismissed, BadgeTapped };
class TutorialDiceQuestLobbyBadgeController
    : public Common::Tutorial::TutorialStepControllerWithResult<BadgeLessonEnd> {
 public:
  TutorialDiceQuestLobbyBadgeController(Common::Tutorial::PromptNeeds prompts, Ref<Common::IBadgesAligner> aligner)
      : _prompts(std::move(prompts)), _aligner(std::move(aligner)) {}

 private:
  // The lesson needs a badge to point at. An empty answer from the aligner means that the badge
  // has no place on the map, and the lesson stays off.
  bool IsEnabledTutorial() override { return _aligner->GetAlignedBadge(Common::BadgeType::DiceQuest); }
  Task<BadgeLessonEnd> OnRunningTutorial(CancellationToken token) override;

  Common::Tutorial::PromptNeeds _prompts;
  Ref<Common::IBadgesAligner> _aligner;
};

class DiceQuestBadgeTutorialState : public State<> {
 public:
  struct Needs {
    Ref<DiceQuestTutorialService> Tutorials;
    Ref<IDiceQuestFeature> Feature;
    Ref<Common::IBadgesAligner> Aligner;
    Ref<IDiceQuestAnalytics> Analytics;
    // Unlike the other needs this one is optional, so code that uses it has to cope with its
    // absence.
    Optional<Common::Tutorial::MapLessonsSwitch> Lessons;
    Factory<TutorialDiceQuestLobbyBadgeController> Lesson;
    Factory<RootDiceQuestStateBase> Board;
  };
  explicit DiceQuestBadgeTutorialState(Needs needs) : _use(std::move(needs)) {}

 private:
  // Nothing to prepare: the state's work belongs in RunningForResult, whose result is the
  // instruction for the stack.
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  Needs _use;
};

/// Leaves the idle map for the board, or for the badge's lesson.
class DiceQuestHubPart : public Hub::HubPart {
 public:
  DiceQuestHubPart(Factory<RootDiceQuestStateBase> board, Factory<DiceQuestBadgeTutorialState> lesson,
                   Ref<DiceQuestTutorialService> tutorials)
      : _board(std::move(board)), _lesson(std::move(lesson)), _tutorials(std::move(tutorials)) {}
  bool HandleEvent(const ControllerEvent& event) override;

 private:
  Factory<RootDiceQuestStateBase> _board;
  Factory<DiceQuestBadgeTutorialState> _lesson;
  Ref<DiceQuestTutorialService> _tutorials;
};

/// The button of an in-app message.
class OpenDiceQuestAction : public Object, public Offers::IInAppAction {
 public:
  OpenDiceQuestAction(Ref<IDiceQuestFeature> feature, Factory<RootDiceQuestStateBase> board)
      : _feature(std::move(feature)), _board(std::move(board)) {}
  // Availability is asked at each call and not when the action is made, because a message can
  // outlive the run. The caller must accept null, which means that there is nowhere to go.
  StackEntry Make() override {
    return _feature->IsFeatureAvailable() ? StateMachineTools::Exit(_board).WithoutPayload() : nullptr;
  }

 private:
  Ref<IDiceQuestFeature> _feature;
  Factory<RootDiceQuestStateBase> _board;
};

}  // namespace Features::DiceQuest
