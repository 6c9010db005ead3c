#pragma once
#include "framework/controllers/ControllerBase.h"

/// What a controller's class writes to take its argument. Without one it is OnInitialize(token).
template <class T>
class Initializable : public ControllerBase {
 protected:
  virtual Task<> OnInitialize(T args, CancellationToken token) = 0;
  virtual Task<> OnInitializeWith(T args, CancellationToken token) {
    return OnInitialize(std::move(args), std::move(token));
  }
};
template <>
class Initializable<Unit> : public ControllerBase {
 protected:
  virtual Task<> OnInitialize(CancellationToken token) = 0;
  virtual Task<> OnInitializeWith(Unit, CancellationToken token) { return OnInitialize(std::move(token)); }
};

/// A controller that is started with an argument; Controller<> takes none.
template <class T = Unit>
class Controller : public Initializable<T> {
 public:
  using ArgsType = T;

  Task<> Initialize(T args = NoArgs<T>(), CancellationToken token = {}) {
    _args = std::move(args);
    return ControllerBase::Initialize(std::move(token));
  }

 private:
  Task<> CallOnInitialize(CancellationToken token) final { return this->OnInitializeWith(*_args, std::move(token)); }
  /// One that takes the same kind of argument gets this controller's own.
  Task<> InitializeRestored(ControllerBase& child, CancellationToken token) final {
    auto* same = dynamic_cast<Controller*>(&child);
    return same ? same->Initialize(*_args, std::move(token)) : Task<>();
  }

  std::optional<T> _args;
};

/// The part of a controller with a result that does not know its argument.
template <class T>
class ResultKeeper : public IWithResult<T> {
 public:
  const ControllerResult<T>& Result() const final { return _result; }

 protected:
  /// The controller's work; its value becomes the result.
  virtual Task<T> RunningForResult(CancellationToken token) = 0;

  Task<> RunAndKeepResult(CancellationToken token);

 private:
  ControllerResult<T> _result;
};

// Outside of the class, so that it can be compiled once for all states.
template <class T>
Task<> ResultKeeper<T>::RunAndKeepResult(CancellationToken token) {
  try {
    _result.Value = co_await RunningForResult(std::move(token));
  } catch (...) {
    _result.Failure = std::current_exception();
    throw;
  }
}

/// A controller that is started for what it answers: ControllerWithResult<TResult> or <TArgs, TResult>.
template <class... T>
class ControllerWithResult;

template <class TArgs, class TResult>
class ControllerWithResult<TArgs, TResult> : public Controller<TArgs>, public ResultKeeper<TResult> {
 public:
  using ResultType = TResult;

 protected:
  Task<> Running(CancellationToken token) final { return this->RunAndKeepResult(std::move(token)); }
};

template <class TResult>
class ControllerWithResult<TResult> : public ControllerWithResult<Unit, TResult> {};
