#pragma once
#include "base/Container.h"
#include "base/WhenAll.h"
#include "framework/states/State.h"

/// A part of a state: started with its payload, it runs beside it and may answer for it.
template <class T = Unit>
class SubStateController : public State<T> {};

/// What a state with parts is given for each part that is bound for it.
template <class TState>
struct ISubStateFactory {
  virtual ~ISubStateFactory() = default;
  virtual Ref<SubStateController<typename TState::ArgsType>> Create() const = 0;
};

/// A state that others extend: every part bound for it runs with it, and the first answer of any part counts. Its
/// constructor hands on the Many<ISubStateFactory<...>> that it takes.
template <class T = Unit>
class StateWithSubStateControllers : public State<T> {
 protected:
  template <class TState>
  explicit StateWithSubStateControllers(const Many<ISubStateFactory<TState>>& factories) {
    for (auto& factory : factories) _subStateControllersFactories.push_back([factory] { return factory->Create(); });
  }

  /// Runs at the begin of the state's run, before the parts.
  virtual Task<> RunningForResultBeforeSubControllers(CancellationToken) { return {}; }

 private:
  Task<> OnInitializeWith(T args, CancellationToken token) final {
    co_await State<T>::OnInitializeWith(args, token);
    for (auto& factory : _subStateControllersFactories) {
      _subStateControllers.push_back(this->Children().Create(factory));
    }
    std::vector<Task<>> initializing;
    for (auto& part : _subStateControllers) initializing.push_back(part->Initialize(args, token));
    co_await WhenAllOrFirstFailure(std::move(initializing));
  }

  Task<StackInstruction> RunningForResult(CancellationToken token) final {
    co_await RunningForResultBeforeSubControllers(token);
    for (auto& part : _subStateControllers) WithChangingState(ExecuteForQuickResult(part, token), this->Answer);
    co_return co_await State<T>::RunningForResult(token);
  }

  std::vector<std::function<Ref<SubStateController<T>>()>> _subStateControllersFactories;
  std::vector<Ref<SubStateController<T>>> _subStateControllers;
};

/// The part runs with each of these states.
template <class TConcrete, class... TStates>
void BindChildFor(Container& container) {
  container.Bind<TConcrete>();
  (container
       .Bind<ISubStateFactory<TStates>>([](InjectContext& context) -> Ref<ISubStateFactory<TStates>> {
         struct FactoryOf : ISubStateFactory<TStates> {
           Factory<TConcrete> Made;
           Ref<SubStateController<typename TStates::ArgsType>> Create() const override { return Made.Create(); }
         };
         auto factory = std::make_shared<FactoryOf>();
         factory->Made = Factory<TConcrete>(context.In.weak_from_this());
         return factory;
       })
       .Single(),
   ...);
}
