#pragma once
#include <functional>
#include <string>
#include <vector>

#include "base/ClassId.h"
#include "framework/controllers/ControllerChildren.h"
#include "framework/states/StatePayload.h"

/// How the controller of a state is made and given its payload.
struct ControllerProps {
  CreateFunc FactoryFunc;
  InitializeFunc Initialize;
};

/// A state on a machine's stack: everything it takes to run it, as often as it comes on top. The same object is the
/// instruction to go there. StateMachineTools makes it.
struct StackedControllerInfo {
  ControllerProps Props;  ///< empty in the markers that only say "go back" or "exit"
  StatePayload ControllerArgs;
  ClassId ControllerType;
  std::string Key;               ///< of the state's controller among the machine's children
  bool IsForwarded = false;      ///< takes the place of the state that answers with it
  bool IgnoreInHistory = false;  ///< going back passes over it
  bool IsFinalState = false;     ///< ends the machine; the controller that runs it goes there
  bool IsGoBack = false;

  /// Whether both name the same state with the same payload.
  bool ArgsEqualsTo(const StackedControllerInfo& other) const;
  /// It names no state.
  bool IsExitControllerInfo() const { return !Props.FactoryFunc; }
};
using StackEntry = Ref<const StackedControllerInfo>;

/// What a state answers: where its machine goes next. It is one of these; without any the state runs anew.
struct StackInstruction {
  StackInstruction() = default;
  StackInstruction(StackEntry entry) : Entry(std::move(entry)) {}

  StackEntry Entry;  ///< go to this state, or what the marker says
  /// Go back to the nearest state for which this holds.
  std::function<bool(const StackedControllerInfo&)> GoBackTo;
  /// Push all these, the first one first, so that the last one runs next.
  std::vector<StackEntry> Many;

  bool HasValue() const { return Entry || GoBackTo || !Many.empty(); }
};
