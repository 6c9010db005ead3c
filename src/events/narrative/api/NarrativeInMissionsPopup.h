#pragma once
#include "framework/states/State.h"

// What the missions popup needs of the story puzzle. The services are optional, the controllers are doors.

namespace Features::Narrative {

/// Set when the popup's narrative button is pressed. The popup clears it as it goes forward to NarrativeRootState.
class NarrativeStateNotifier : public Object {
 public:
  bool IsNarrativeStateRequested() const { return _isRequested; }
  void SetNarrativeRequestedStatus(bool isNarrativeRequested) { _isRequested = isNarrativeRequested; }

 private:
  bool _isRequested = false;
};

class INarrativeAnalyticsObserver {
 public:
  virtual ~INarrativeAnalyticsObserver() = default;
  virtual void RequestNarrativeButtonInMissionsPopupClickEvent() = 0;
};

class INarrativeMissionsTutorials {
 public:
  virtual ~INarrativeMissionsTutorials() = default;
  /// Pieces of a running puzzle wait, and the player has never been shown where to place them.
  virtual bool IsFirstProgressionTutorialDue() = 0;
};

/// A child of the popup once its view models are set up: shows, skins and counts on the narrative button.
class NarrativeMissionsPopupController : public Controller<> {};

// States of the popup's inner machine.
/// Shows which missions earn pieces, and goes to MissionsPopupListState.
class MissionsPopupNarrativeFirstImpressionTutorialState : public State<> {};
/// Has the player tap the narrative button, sets the NarrativeStateNotifier and exits.
class MissionsPopupNarrativeFirstProgressionTutorialState : public State<> {};

}  // namespace Features::Narrative
