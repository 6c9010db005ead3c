#pragma once

#include "base/Event.h"
#include "framework/controllers/ControllerEvent.h"

namespace Features::Missions {

enum class MissionsPopupRequestSource {
  LobbyBadgeClick,
  Recovery,
  Narratives,
  Restore,
  Tutorial,
  TutorialPremiumPass,
  AutoOpen,
  AfterPurchase,
  NarrativesFirstImpressionTutorial,
  InAppOpenMyTrailRewardsTab,
  InAppOpenMyTrailMissionsTab,
  MasterLeagues,
};

/// Asks the screen that is up for the missions popup. A request that no screen hears is lost.
class MissionsShowPopupObserver : public Object {
 public:
  Event<MissionsPopupRequestSource> MissionsPopupRequested;
  void RequestMissionsPopup(MissionsPopupRequestSource requestSource) const { MissionsPopupRequested(requestSource); }
};

class MissionsPopupClosedEvent : public AnonymousControllerEvent {};
/// Missions have been completed.
class MissionsShowNotificationEvent : public AnonymousControllerEvent {};

}  // namespace Features::Missions
