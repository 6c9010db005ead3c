#pragma once
#include <functional>
#include <string>
#include <vector>

#include "base/Cancellation.h"
#include "base/Task.h"
#include "framework/controllers/ControllerResult.h"

class ControllerBase;

using CreateFunc = std::function<Ref<ControllerBase>()>;
using InitializeFunc = std::function<Task<>(ControllerBase& child, CancellationToken token)>;

/// What a factory makes: a Factory<T> of the container, or a function that returns a Ref<T>.
template <class F>
auto CreateWith(const F& factory) {
  if constexpr (requires { factory.Create(); }) {
    return factory.Create();
  } else {
    return factory();
  }
}
template <class F>
CreateFunc ToCreateFunc(const F& factory) {
  return [factory]() -> Ref<ControllerBase> { return CreateWith(factory); };
}
template <class F>
using ControllerOf = typename decltype(CreateWith(std::declval<const F&>()))::element_type;
template <class F>
using ArgsOf = typename ControllerOf<F>::ArgsType;
template <class F>
using ResultOf = typename ControllerOf<F>::ResultType;

/// Stands for the argument that a controller doesn't take.
template <class T>
T NoArgs() {
  static_assert(std::is_same_v<T, Unit>, "this controller takes an argument");
  return {};
}

struct RunOptions {
  std::string Key = {};  ///< tells children of one class apart in paths and logs
  CancellationToken Token = {};
  bool IsForced = false;  ///< passed to the child's stop
};

/// The running of a child: ends with it, and gives the child. What is behind is compiled once for all classes.
template <class T>
class [[nodiscard]] ChildTask : public Task<Ref<ControllerBase>> {
  using Base = decltype(std::declval<Task>().operator co_await());
  struct Awaiter : Base {
    Ref<T> await_resume() { return std::static_pointer_cast<T>(Base::await_resume()); }
  };

 public:
  explicit ChildTask(Task<Ref<ControllerBase>> task) : Task(std::move(task)) {}
  auto operator co_await() && noexcept { return Awaiter{std::move(*this).Task::operator co_await()}; }
};

/// The controllers below a controller. It owns them, and creates and runs them:
///
///                          waits for its end   afterwards the child         gives
///   Run                    yes                 stays                        the child
///   InitAndRun             no                  stays                        the child
///   RunForResult           yes                 stays                        its ControllerResult
///   RunForQuickResult      yes                 stays                        its value
///   RunToDispose           yes                 is stopped and disposed      nothing
///   RunToDisposeForResult  yes                 is stopped and disposed      its value
///
/// A child that stays is Running until somebody stops it or its parent goes. A run that fails leaves its child as it
/// is, except for RunToDisposeForResult, which disposes it in any case. A value is the failure itself, thrown, when
/// there is none.
class ControllerChildren {
 public:
  explicit ControllerChildren(ControllerBase& parent) : _parent(parent) {}
  ControllerChildren(const ControllerChildren&) = delete;

  /// They stand in the order in which they came.
  const std::vector<Ref<ControllerBase>>& Controllers() const { return _controllers; }

  /// A new child, not initialized yet.
  template <class F>
  Ref<ControllerOf<F>> Create(const F& factory, std::string key = {}) {
    return std::static_pointer_cast<ControllerOf<F>>(CreateChild(ToCreateFunc(factory), std::move(key)));
  }

  template <class F>
  ChildTask<ControllerOf<F>> Run(const F& factory, ArgsOf<F> args = NoArgs<ArgsOf<F>>(), RunOptions options = {}) {
    return ChildTask<ControllerOf<F>>(
        RunChild(_parent, ToCreateFunc(factory), ToInitialize<F>(args), std::move(options)));
  }
  template <class F>
  ChildTask<ControllerOf<F>> InitAndRun(const F& factory, ArgsOf<F> args = NoArgs<ArgsOf<F>>(),
                                        CancellationToken token = {}) {
    return ChildTask<ControllerOf<F>>(InitAndRunChild(_parent, ToCreateFunc(factory), ToInitialize<F>(args), token));
  }
  template <class F>
  Task<ControllerResult<ResultOf<F>>> RunForResult(const F& factory, ArgsOf<F> args = NoArgs<ArgsOf<F>>(),
                                                   RunOptions options = {}) {
    return ResultOfTask<ResultOf<F>>(Run(factory, std::move(args), std::move(options)));
  }
  template <class F>
  Task<ResultOf<F>> RunForQuickResult(const F& factory, ArgsOf<F> args = NoArgs<ArgsOf<F>>(),
                                      CancellationToken token = {}) {
    return ValueOfTask<ResultOf<F>>(Run(factory, std::move(args), {.Token = std::move(token)}));
  }
  template <class F>
  Task<> RunToDispose(const F& factory, ArgsOf<F> args = NoArgs<ArgsOf<F>>(), RunOptions options = {}) {
    return RunChildToDispose(_parent, ToCreateFunc(factory), ToInitialize<F>(args), std::move(options));
  }
  template <class F>
  Task<ResultOf<F>> RunToDisposeForResult(const F& factory, ArgsOf<F> args = NoArgs<ArgsOf<F>>(),
                                          RunOptions options = {}) {
    return ValueOfTask<ResultOf<F>>(
        RunAndDisposeChild(_parent, ToCreateFunc(factory), ToInitialize<F>(args), std::move(options)));
  }

  /// Stops all that are Running, together.
  Task<> Stop(bool isForced) const;
  /// Makes the child anew, with its key, as the last of the list; the old one is disposed.
  Ref<ControllerBase> Restore(Ref<ControllerBase> child);
  void Remove(ControllerBase& child);
  /// Disposes all, the oldest first. No child can be created afterwards.
  void Dispose();

 private:
  template <class F>
  static InitializeFunc ToInitialize(ArgsOf<F>& args) {
    return [args = std::move(args)](ControllerBase& child, CancellationToken token) {
      return static_cast<ControllerOf<F>&>(child).Initialize(args, std::move(token));
    };
  }
  template <class R>
  static Task<ControllerResult<R>> ResultOfTask(Task<Ref<ControllerBase>> run) {
    auto child = co_await std::move(run);
    co_return dynamic_cast<IWithResult<R>&>(*child).Result();
  }
  template <class R>
  static Task<R> ValueOfTask(Task<Ref<ControllerBase>> run) {
    auto child = co_await std::move(run);
    co_return dynamic_cast<IWithResult<R>&>(*child).Result().Get();
  }

  // The parent comes first: what runs keeps it alive.
  static Task<Ref<ControllerBase>> RunChild(ControllerBase& parent, CreateFunc create, InitializeFunc initialize,
                                            RunOptions options);
  static Task<Ref<ControllerBase>> InitAndRunChild(ControllerBase& parent, CreateFunc create, InitializeFunc initialize,
                                                   CancellationToken token);
  static Task<> RunChildToDispose(ControllerBase& parent, CreateFunc create, InitializeFunc initialize,
                                  RunOptions options);
  static Task<Ref<ControllerBase>> RunAndDisposeChild(ControllerBase& parent, CreateFunc create,
                                                      InitializeFunc initialize, RunOptions options);

  Ref<ControllerBase> CreateChild(CreateFunc create, std::string key);
  void Attach(Ref<ControllerBase> child);

  ControllerBase& _parent;
  std::vector<Ref<ControllerBase>> _controllers;
  bool _isDisposed = false;
};
