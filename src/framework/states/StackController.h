#pragma once
#include "framework/controllers/Controller.h"
#include "framework/states/StateStack.h"

/// What others hold of a machine, its decorators above all.
struct IStackController {
  virtual ~IStackController() = default;
  virtual int StackSize() const = 0;
  /// Pushes them; the last one is on top. A state that runs is not disturbed: its answer finds them there.
  virtual void AddState(std::vector<StackEntry> states) = 0;
  /// Runs when the present state has gone back.
  virtual void AddStateAsNext(StackEntry next) = 0;
  /// Ends the running state; its machine takes this as its answer.
  virtual void ChangeActiveController(StackEntry next) = 0;
  /// Its target has not been taken up yet; another one would take its place. The machine's last answer counts as one.
  virtual bool HasPendingSwitch() const = 0;
  /// Runs it next: in place of the present state, or before the next one when none runs.
  virtual void ShowNow(StackEntry next) = 0;
  virtual bool Contains(const StackEntry& entry) const = 0;
  /// Exactly this class.
  virtual bool ContainsByType(const ClassId& type) const = 0;
  virtual bool ContainsAny(const std::function<bool(const StackedControllerInfo&)>& predicate) const = 0;
  /// A state of exactly this class has failed since the machine began, or something below it has.
  virtual bool HasFailed(const ClassId& type) const = 0;
  /// The class or any that derives from it.
  template <class T>
  bool ContainsKindOf() const {
    return ContainsAny([](const StackedControllerInfo& entry) { return entry.ControllerType.template Is<T>(); });
  }
};

/// A machine that runs states from a stack, one at a time: the state on top runs as its child until it answers; the
/// answer changes the stack; the state is stopped and disposed; on the next frame the new top runs. A state comes back
/// as a new object, started with the same payload.
///
/// After a failure the machine passes over states that had answered in the frame in which they began. They have shown
/// nothing, and would lead to the same failure again, for ever. The lowest state always stays.
///
/// It ends when a state answers with a final instruction or the stack is empty. Its own result is the last instruction,
/// on which the controller that runs the machine acts: so machines nest.
class StackController : public ControllerWithResult<std::vector<StackEntry>, StackInstruction>,
                        public IStackController {
 public:
  int StackSize() const final { return _stacked.Size(); }
  void AddState(std::vector<StackEntry> states) final;
  void AddStateAsNext(StackEntry next) final { _stacked.PushBelowTop(std::move(next)); }
  void ChangeActiveController(StackEntry next) final;
  bool HasPendingSwitch() const final { return _controllerSwitchTo != nullptr; }
  void ShowNow(StackEntry next) final;
  bool Contains(const StackEntry& entry) const final;
  bool ContainsByType(const ClassId& type) const final;
  bool ContainsAny(const std::function<bool(const StackedControllerInfo&)>& predicate) const final;
  bool HasFailed(const ClassId& type) const final;

 protected:
  // Awaited around each state. `stacked` is the machine's own list as it is then; after the answer its top is the next
  // state. The last three don't come for the state that ends the machine.
  virtual Task<> OnBeforeInitialize(Ref<ControllerBase> state, const StateStack& stacked);
  virtual Task<> OnBeforeExecute(Ref<ControllerBase> state, const StateStack& stacked);
  virtual Task<> OnBeforeStop(Ref<ControllerBase> state, const StateStack& stacked);
  virtual Task<> OnAfterStop(Ref<ControllerBase> state, const StateStack& stacked);
  virtual Task<> OnAfterDispose(Ref<ControllerBase> state, const StateStack& stacked);

  /// Seeds the stack; the last state of the chain runs first.
  Task<> OnInitialize(std::vector<StackEntry> chain, CancellationToken token) override;
  Task<StackInstruction> RunningForResult(CancellationToken token) final;
  Task<> OnStop(bool isForced) override;
  bool HandleEvent(const ControllerEvent& event) override;

  /// How many states it remembers, the running one included; -1: all.
  int MaxHistorySize = -1;

  const StateStack& Stacked() const { return _stacked; }
  /// The child that runs the entry, made when there is none yet.
  Ref<ControllerBase> ControllerFor(const StackedControllerInfo& entry);

 private:
  Task<> Step(CancellationSource loop);
  Task<std::optional<ControllerResult<StackInstruction>>> HandleState(StackEntry entry);
  Task<> EndCurrentController();

  StateStack _stacked;
  Ref<ControllerBase> _currentController;
  bool _isStateUnderWay = false;                     // from its creation to its answer
  std::optional<CancellationSource> _executeSource;  // ends the running state
  StackEntry _controllerSwitchTo;
  StackEntry _resultState;
  std::vector<ClassId> _failed;
  std::vector<StackEntry> _unseen;  // those that had answered in the frame in which they began
};
