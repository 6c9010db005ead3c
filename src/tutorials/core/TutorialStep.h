#pragma once
#include "framework/states/State.h"

// The forms of a lesson. Each asks IsEnabledTutorial when it is initialized and again when it runs, and shows something
// only after two yeses. A lesson that stays away has its OnStop called at once, and again when it is stopped.

namespace Common::Tutorial {

namespace StepDetail {
/// OnInitializeTutorial takes the place of OnInitialize, which has two forms.
template <class TBase, class TArgs>
class Step : public TBase {
  Task<> OnInitialize(TArgs, CancellationToken) final { return {}; }
};
template <class TBase>
class Step<TBase, Unit> : public TBase {
  Task<> OnInitialize(CancellationToken) final { return {}; }
};

template <class TBase, class TArgs>
class AskedStep : public Step<TBase, TArgs> {
 protected:
  virtual bool IsEnabledTutorial() = 0;
  virtual Task<> OnInitializeTutorial(TArgs, CancellationToken) { return {}; }
  /// What the step was started with.
  const TArgs& Payload() const { return *_payload; }

  /// What the step needs before its own initialization.
  virtual Task<> PrepareTutorial(CancellationToken) { return {}; }
  bool IsDue() { return _isPrepared && IsEnabledTutorial(); }

 private:
  Task<> OnInitializeWith(TArgs args, CancellationToken token) final {
    _payload = args;
    if (!IsEnabledTutorial()) co_return;
    co_await PrepareTutorial(token);
    co_await OnInitializeTutorial(std::move(args), token);
    _isPrepared = true;
  }
  std::optional<TArgs> _payload;
  bool _isPrepared = false;
};
}  // namespace StepDetail

template <class T = Unit>
class TutorialStepController : public StepDetail::AskedStep<Controller<T>, T> {
 protected:
  // Prompts load their actions themselves, so these two serve only to have them ready earlier.
  virtual void CreateTutorialActions() {}
  virtual Task<> PrewarmTutorialActions(CancellationToken) { return {}; }
  virtual Task<> OnRunningTutorial(CancellationToken token) = 0;

 private:
  Task<> PrepareTutorial(CancellationToken token) final {
    CreateTutorialActions();
    return PrewarmTutorialActions(std::move(token));
  }
  Task<> Running(CancellationToken token) final {
    try {
      co_await (this->IsDue() ? OnRunningTutorial(token) : this->OnStop(true));
    } catch (const OperationCanceled&) {  // the usual end of a lesson whose moment never comes
    }
  }
};

/// TutorialStepControllerWithResult<TResult> or <TArgs, TResult>. One that stays away answers with the result's
/// default.
template <class... T>
class TutorialStepControllerWithResult;

template <class TArgs, class TResult>
class TutorialStepControllerWithResult<TArgs, TResult>
    : public StepDetail::AskedStep<ControllerWithResult<TArgs, TResult>, TArgs> {
 protected:
  virtual Task<TResult> OnRunningTutorial(CancellationToken token) = 0;

 private:
  Task<TResult> RunningForResult(CancellationToken token) final {
    if (this->IsDue()) co_return co_await OnRunningTutorial(token);
    co_await this->OnStop(true);
    co_return TResult{};
  }
};
template <class TResult>
class TutorialStepControllerWithResult<TResult> : public TutorialStepControllerWithResult<Unit, TResult> {};

/// After its script it waits to be completed. One that stays away goes back.
template <class TArgs = Unit>
class TutorialStepState : public StepDetail::AskedStep<State<TArgs>, TArgs> {
 protected:
  virtual Task<> OnRunningTutorial(CancellationToken token) = 0;

 private:
  Task<StackInstruction> RunningForResult(CancellationToken token) final {
    if (!this->IsDue()) {
      co_await this->OnStop(true);
      co_return this->GoBack();
    }
    co_await OnRunningTutorial(token);
    co_return co_await State<TArgs>::RunningForResult(token);
  }
};

}  // namespace Common::Tutorial
