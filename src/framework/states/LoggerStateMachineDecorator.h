/*
 * Overrides two of the machine's hooks, the one before execution and the one after the stop.
 */
#pragma once
#include "framework/states/BaseStateMachineDecorator.h"

/// Writes which state runs.
class LoggerStateMachineDecorator : public BaseStateMachineDecorator {
 public:
  Task<> OnBeforeExecute(Ref<ControllerBase> state, const StateStack& stacked) override;
  Task<> OnAfterStop(Ref<ControllerBase> state, const StateStack& stacked) override;
};
