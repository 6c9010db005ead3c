#pragma once
#include "framework/states/LoggerStateMachineDecorator.h"
#include "framework/states/StateMachine.h"
#include "presentation/flows/BackButtonStateMachineDecorator.h"
#include "presentation/flows/BackgroundStateMachineDecorator.h"

namespace Common {

/// The machine that a root state runs: with background, log and back key. Features add decorators of their own.
class CoreStateMachine : public StateMachine {
 public:
  CoreStateMachine(Factory<BackgroundStateMachineDecorator> background, Factory<LoggerStateMachineDecorator> logger,
                   Factory<BackButtonStateMachineDecorator> backButton) {
    Decorate(background);
    Decorate(logger);
    Decorate(backButton);
  }
};

/// The same, for machines within a feature's states.
class InternalStateMachine : public CoreStateMachine {
 public:
  using CoreStateMachine::CoreStateMachine;
};

}  // namespace Common
