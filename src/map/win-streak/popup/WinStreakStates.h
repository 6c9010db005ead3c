/*
 * Declares the states that open and run the streak's popup, and the hub part that leads to it from
 * the badge. Each state takes its services as one Needs struct and keeps it for its whole life.
 * WinStreakState and WinStreakHubPart both hold a factory of the root state and hand control to
 * it.
 */
#pragma once
#include "framework/states/State.h"
#include "map/hub/api/HubPart.h"
#include "map/level-start/api/LevelProposalRequests.h"
#include "map/scene/WayToCurrentLevel.h"
#include "map/win-streak/badge/WinStreakBadge.h"
#include "map/win-streak/lessons/WinStreakLessons.h"
#include "map/win-streak/popup/WinStreakPopupView.h"
#include "map/win-streak/rules/WinStreakStatusProvider.h"
#include "presentation/windows/OverlayCanvas.h"

namespace Features::WinStreak {

/// Its argument is the parent.
class WinStreakInfoPopupController : public LevelProposal::InfoPopupController<Engine::Link<Engine::Node>> {
  // The popup's OnInfo passes the node of the overlay canvas as the target.
  Task<> OnInitialize(Engine::Link<Engine::Node> target, CancellationToken token) override {
    co_await OpenPopup<WinStreakInfoPopupView>(target, true, token);
  }
};

/// The popup: its show, then the lesson that is due, then its buttons. The back key does nothing.
class WinStreakPopupRootState : public State<>, public Common::OpensViews {
 public:
  struct Needs {
    Ref<Map::Views::MapCanvas> Canvas;
    Ref<Common::OverlayCanvas> Overlay;
    Ref<WinStreakFacade> Facade;
    Ref<WinStreakStatusProvider> Status;
    Ref<IWinStreakProgressMonitor> Progress;
    Ref<IWinStreakAnalytics> Analytics;
    Ref<Common::AudioManager> Audio;
    Ref<Map::WayToCurrentLevel> Way;
    Ref<WinStreakTutorialDataProvider> Lessons;
    // The factories from here on are run as children of this state, under its token: at most one
    // lesson per showing, the timer only for a timed streak, and the info popup at each accepted
    // click.
    Factory<WinStreakTutorialFirstImpressionPopupController> FirstImpression;
    Factory<WinStreakTutorialAfterFirstWinController> AfterFirstWin;
    Factory<WinStreakTutorialCarrotWinController> CarrotWin;
    Factory<WinStreakTutorialAfterFifthWinController> AfterFifthWin;
    Factory<Common::AnimatedTimerController> Timer;
    Factory<WinStreakInfoPopupController> Info;
  };
  explicit WinStreakPopupRootState(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(CancellationToken token) override;
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  Task<> PlayOn(Event<>& event, std::string soundKey, CancellationToken token);
  Task<> Present(CancellationToken token);
  Task<> RunLesson(CancellationToken token);
  void OnPlay();
  Task<> OnClose();
  Task<> OnInfo();

  Needs _use;
  // Set by OnInitialize; the other methods use it without a check and so must run after that.
  Ref<WinStreakPopupView> _view;
  // Kept from OnInitialize on, so that the number granted and the number animated are the same.
  int _freeCarrots = 0;
  // Shared by the three buttons, so that one action at a time can run.
  bool _isBusy = false;  // with a button
};

/// A step of the way into the map: opens the popup for a transition or a lesson.
class WinStreakState : public State<> {
 public:
  struct Needs {
    Ref<IWinStreakStatusProvider> Status;
    Ref<WinStreakTutorialDataProvider> Lessons;
    Ref<Common::IBadgesAligner> Badges;
    Factory<WinStreakTutorialFirstImpressionBadgeController> BadgeLesson;
    Factory<WinStreakPopupRootState> Popup;
  };
  explicit WinStreakState(Needs needs) : _use(std::move(needs)) {}

 private:
  // Nothing to load here: the checks need only the services, and the popup loads its own view.
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  Task<> PointAtBadge(CancellationToken token);

  Needs _use;
};

// Turns a click on the streak's badge into a move to the popup, without the checks for a
// transition or a lesson that WinStreakState makes.
class WinStreakHubPart : public Hub::HubPart {
 public:
  WinStreakHubPart(Ref<WinStreakBadgeObserver> badge, Factory<WinStreakPopupRootState> popup)
      : _badge(std::move(badge)), _popup(std::move(popup)) {}
  void OnInitialize() override;

 private:
  Ref<WinStreakBadgeObserver> _badge;
  Factory<WinStreakPopupRootState> _popup;
};

}  // namespace Features::WinStreak
