/*
 * Logs the full class name of a state at debug level, before it executes and after it has stopped.
 * Neither hook waits for anything.
 */
#include "framework/states/LoggerStateMachineDecorator.h"

static std::string TypeOf(const ControllerBase& state) { return DottedName(TypeNameOf(typeid(state))); }

Task<> LoggerStateMachineDecorator::OnBeforeExecute(Ref<ControllerBase> state, const StateStack&) {
  Logger().Debug("Start execute state " + TypeOf(*state));
  return {};
}

Task<> LoggerStateMachineDecorator::OnAfterStop(Ref<ControllerBase> state, const StateStack&) {
  Logger().Debug("Stop state " + TypeOf(*state));
  return {};
}
