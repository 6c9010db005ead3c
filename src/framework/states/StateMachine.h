#pragma once
#include "framework/states/BaseStateMachineDecorator.h"

/// The machine of a flow: a stack of states with decorators around them. Its argument is the chain of states that it
/// begins with; the last one runs first and is initialized together with the machine.
class StateMachine : public StackController {
 protected:
  /// Constructors call it. Decorators see each moment in the order in which they were added.
  template <class F>
  void Decorate(const F& factory) {
    _decoratorFactories.push_back([factory]() -> Ref<BaseStateMachineDecorator> { return CreateWith(factory); });
  }

  Task<> OnInitialize(std::vector<StackEntry> chain, CancellationToken token) override;
  Task<> OnBeforeInitialize(Ref<ControllerBase> state, const StateStack& stacked) override;
  Task<> OnBeforeExecute(Ref<ControllerBase> state, const StateStack& stacked) override;
  Task<> OnBeforeStop(Ref<ControllerBase> state, const StateStack& stacked) override;
  Task<> OnAfterStop(Ref<ControllerBase> state, const StateStack& stacked) override;
  Task<> OnAfterDispose(Ref<ControllerBase> state, const StateStack& stacked) override;

 private:
  using Hook = Task<> (BaseStateMachineDecorator::*)(Ref<ControllerBase> state, const StateStack& stacked);
  Task<> InitDecorators(CancellationToken token);
  Task<> CallDecorators(Hook hook, Ref<ControllerBase> state);

  std::vector<std::function<Ref<BaseStateMachineDecorator>()>> _decoratorFactories;
  std::vector<Ref<BaseStateMachineDecorator>> _decorators;
};

/// Builds the chain that a machine begins with, the first state deepest.
template <class... Args>
struct IInitializeStateMachineStack {
  virtual ~IInitializeStateMachineStack() = default;
  virtual std::vector<StackEntry> GetChainOfStates(Args... args) = 0;
};
