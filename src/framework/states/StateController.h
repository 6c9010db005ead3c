#pragma once
#include "framework/controllers/Controller.h"
#include "framework/controllers/RunController.h"
#include "framework/states/StateMachineTools.h"

// Every state shares this; it is compiled once.
extern template class ResultKeeper<StackInstruction>;

/// Tells a state of any payload from other controllers.
struct AnyState {
  virtual ~AnyState() = default;
};

/// A controller that answers where its machine goes next.
template <class T = Unit>
class StateController : public ControllerWithResult<T, StackInstruction>, public AnyState {
 protected:
  /// The state that is not told its key by a state gets this one, as it stands.
  static constexpr auto kDefaultKey = "TController";

  template <class F>
  auto GoTo(const F& factory, std::string key = kDefaultKey) {
    return StateMachineTools::GoTo(factory, std::move(key));
  }
  template <class F>
  auto ExitTo(const F& factory, std::string key = kDefaultKey) {
    return StateMachineTools::Exit(factory, std::move(key));
  }
  template <class C>
  StackInstruction GoBackTo(std::string key = "") {
    return StateMachineTools::GoBackTo<C>(std::move(key));
  }
  StackInstruction GoBack() { return StateMachineTools::GoBack(); }
  StackInstruction Exit() { return StateMachineTools::Exit(); }
  MultipleStackedControllerInfoBuilder ManyStates() { return {}; }

  /// Runs another state as its child, for its answer.
  template <class F>
  Task<StackInstruction> Use(const F& factory, std::string key, ArgsOf<F> args = NoArgs<ArgsOf<F>>()) {
    return ::RunForResult(this->Children().Create(factory, std::move(key)), std::move(args));
  }
};
