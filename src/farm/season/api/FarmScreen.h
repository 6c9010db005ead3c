#pragma once
#include "base/JoinTable.h"
#include "farm/season/api/RootFarmState.h"
#include "map/hub/api/HubPart.h"

// Where features join the farm's screen. Its badges are those of BadgesId::Farm.

namespace Features::Farm {

// ---- doors of the farm's own machine

/// Decides from the stored season what comes next. It lies at the bottom of the stack: a state that has done its part
/// answers with BackToDistribution.
class FarmDistributionState : public State<> {};
inline StackInstruction BackToDistribution() { return StateMachineTools::GoBackTo<FarmDistributionState>(); }

/// The farm waits for the player.
class FarmIdleState : public State<> {};

// ---- lists

/// The parts of the idle state. A part leaves the farm with Hub().BubbleEvent(CloseFarmStateEvent(...)).
struct FarmHub {
  using Entry = Hub::HubPart;
};

/// Controllers that live as long as the screen. They start once the canvas is there; a failure ends only that one.
struct FarmScreenParts {
  using Entry = Controller<>;
};

struct IFarmStateEntry {
  virtual ~IFarmStateEntry() = default;
  /// None while the state isn't due.
  virtual StackEntry Make() = 0;
};

/// States of other features in the farm's machine.
struct FarmStates {
  using Entry = IFarmStateEntry;
  static constexpr std::string_view Rows[] = {
      "DecoPlacementState",                 // once when the farm opens, after its messages
      "DecoStoreInfoPopupState",            // at each dispatch that has no step of the farm's own lesson
      "SnapshotState",                      // first at a chapter's end; it goes back
      "FarmTutorialHallOfFarmsBadgeState",  // next, before the chapter's reward; it goes back
  };
};

inline StackEntry MakeFarmState(const Joined<FarmStates>& states, JoinPlace<FarmStates> row) {
  auto* entry = states.Find(row);
  return entry ? entry->Create()->Make() : nullptr;
}

struct IWayToHallOfFarms {
  virtual ~IWayToHallOfFarms() = default;
  /// The exit to the book, which leads back to the farm with this request.
  virtual StackEntry FromFarm(const Common::RequestFarmStateEvent& request) = 0;
};

}  // namespace Features::Farm
