#pragma once

#include "events/narrative/api/NarrativeInMissionsPopup.h"
#include "events/pass/MissionsPopupRelays.h"
#include "events/pass/popup/InnerState.h"

// Where the popup waits for the player. A milestone that is still to be paid comes before any rest, so it is paid
// whichever way the popup was opened.

namespace Features::Missions {

/// Decides what the missions tab shows: a tutorial of the story puzzle, or just its list.
class MissionsPopupListInputChoiceState : public InnerState<> {
 public:
  struct Needs {
    Ref<MissionsPopupService> Opening;
    Optional<Narrative::INarrativeMissionsTutorials> Narrative;
    Factory<Narrative::MissionsPopupNarrativeFirstImpressionTutorialState> FirstImpression;
    Factory<Narrative::MissionsPopupNarrativeFirstProgressionTutorialState> FirstProgression;
    Factory<MissionsPopupMilestonesRewardsState> Rewards;
    Factory<MissionsPopupListState> List;
  };
  MissionsPopupListInputChoiceState(PopupNeeds popup, Needs needs)
      : InnerState(std::move(popup)), _use(std::move(needs)) {}

 private:
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  Needs _use;
};

struct RestingNeeds {
  InMissionsPopup::PopupNeeds Popup;
  Factory<MissionsInfoPopupState> Info;
  Factory<MissionsPopupGoldenTicketPurchaseState> Purchase;
  Factory<GoldenTicketActivationState> Activation;
};

/// Answers the buttons that both tabs have, and stores the viewed points when it stops.
template <class TDoor>
class RestingState : public InnerState<TDoor> {
 public:
  explicit RestingState(RestingNeeds needs) : InnerState<TDoor>(needs.Popup), _resting(std::move(needs)) {}

 protected:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> OnStop(bool isForced) override;

 private:
  RestingNeeds _resting;
};

class MissionsPopupListStateImplementation : public RestingState<MissionsPopupListState> {
 public:
  struct Needs {
    Factory<MissionsPopupMilestonesScrollState> Scroll;
    Optional<Narrative::NarrativeStateNotifier> NarrativeRequest;
    Optional<Narrative::INarrativeAnalyticsObserver> NarrativeAnalytics;
  };
  MissionsPopupListStateImplementation(RestingNeeds resting, Needs needs)
      : RestingState(std::move(resting)), _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(CancellationToken token) override;
  void OnNarrativeClicked();
  Needs _use;
};

/// Also activates a golden ticket that waits.
class MissionsPopupMilestonesListState : public RestingState<State<>> {
 public:
  struct Needs {
    Factory<MissionsPopupListInputChoiceState> Choice;
    Factory<GoldenTicketActivationState> Activation;
    Factory<MissionsPopupMilestonesRewardsState> Rewards;
  };
  MissionsPopupMilestonesListState(RestingNeeds resting, Needs needs)
      : RestingState(std::move(resting)), _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(CancellationToken token) override;
  Needs _use;
};

/// The way onto the rewards tab: the trail moves from its end to the player's milestone, unless the player steps in.
class MissionsPopupMilestonesScrollState : public InnerState<> {
 public:
  MissionsPopupMilestonesScrollState(PopupNeeds popup, Factory<MissionsPopupMilestonesListState> list,
                                     Factory<MissionsPopupListInputChoiceState> choice)
      : InnerState(std::move(popup)), _list(std::move(list)), _choice(std::move(choice)) {}

 private:
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  Factory<MissionsPopupMilestonesListState> _list;
  Factory<MissionsPopupListInputChoiceState> _choice;
};

/// The rules. No other state of the popup answers the back key.
class MissionsInfoPopupState : public InnerState<> {
 public:
  explicit MissionsInfoPopupState(PopupNeeds popup) : InnerState(std::move(popup)) {}
  void OnBackKeyPressed() override { GoToPreviousState(); }

 private:
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
};

}  // namespace Features::Missions
