#pragma once
#include "framework/controllers/Controller.h"
#include "framework/states/StackController.h"

/// Acts around every state of a machine: shows a background, forwards the back key, brings in outside requests.
///
/// It is a child of the machine and lives as long. The machine awaits each hook, so a decorator can hold it; it cannot
/// change a state's answer, only what lies on the stack. A failure in a hook ends the machine.
class BaseStateMachineDecorator : public Controller<IStackController*> {
 public:
  // The state has been created | initialized | has answered | has stopped | is disposed. At OnBeforeInitialize the
  // first state of a machine is initialized already. `stacked` is the machine's own list as it is then.
  virtual Task<> OnBeforeInitialize(Ref<ControllerBase> state, const StateStack& stacked);
  virtual Task<> OnBeforeExecute(Ref<ControllerBase> state, const StateStack& stacked);
  virtual Task<> OnBeforeStop(Ref<ControllerBase> state, const StateStack& stacked);
  virtual Task<> OnAfterStop(Ref<ControllerBase> state, const StateStack& stacked);
  virtual Task<> OnAfterDispose(Ref<ControllerBase> state, const StateStack& stacked);

 protected:
  /// Keeps the machine; a decorator that overrides it calls it.
  Task<> OnInitialize(IStackController* machine, CancellationToken token) override;
  /// Waits for the end.
  Task<> Running(CancellationToken token) override;

  IStackController* _stackController = nullptr;
};
