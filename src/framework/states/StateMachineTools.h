#pragma once
#include "base/TypeName.h"
#include "base/Utf8.h"
#include "framework/states/StackedControllerInfo.h"

// How a state's answer is written: GoTo(_shop).IgnoreInHistory().WithPayload(shelf)

/// A payload that would lose its own members on the way into a state that takes only its base class.
template <class Payload, class Taken>
concept SlicedPayload = std::derived_from<Payload, Taken> && !std::same_as<Payload, Taken>;

/// A state to go to; WithPayload or WithoutPayload finish it.
template <class C>
class StackedControllerInfoBuilder {
 public:
  StackedControllerInfoBuilder(CreateFunc create, std::string key, bool isFinalState) {
    _info.Props.FactoryFunc = std::move(create);
    _info.ControllerType = ClassId::Of<C>();
    _info.Key = std::move(key);
    _info.IsFinalState = isFinalState;
  }

  /// It takes the place of the state that answers.
  StackedControllerInfoBuilder& Forward() { return _info.IsForwarded = true, *this; }
  /// Going back passes over it.
  StackedControllerInfoBuilder& IgnoreInHistory(bool ignore = true) { return _info.IgnoreInHistory = ignore, *this; }

  StackEntry WithPayload(typename C::ArgsType payload) {
    _info.ControllerArgs = StatePayload(payload);
    return Finish(std::move(payload));
  }
  template <SlicedPayload<typename C::ArgsType> P>
  StackEntry WithPayload(P) = delete;
  StackEntry WithoutPayload() { return Finish(NoArgs<typename C::ArgsType>()); }

 private:
  StackEntry Finish(typename C::ArgsType payload) {
    _info.Props.Initialize = [payload = std::move(payload)](ControllerBase& state, CancellationToken token) {
      return static_cast<C&>(state).Initialize(payload, std::move(token));
    };
    return std::make_shared<const StackedControllerInfo>(std::move(_info));
  }
  StackedControllerInfo _info;
};

/// Several states in the order in which they run, each when the one before has gone back:
/// ManyStates().GoTo(_gift).WithPayload(gift).GoTo(_news).WithoutPayload().Done()
class MultipleStackedControllerInfoBuilder {
 public:
  template <class C>
  class InfoBuilder {
   public:
    InfoBuilder(MultipleStackedControllerInfoBuilder& parent, StackedControllerInfoBuilder<C> builder)
        : _parent(parent), _builder(std::move(builder)) {}
    MultipleStackedControllerInfoBuilder& WithPayload(typename C::ArgsType payload) {
      return _parent.Add(_builder.WithPayload(std::move(payload)));
    }
    template <SlicedPayload<typename C::ArgsType> P>
    MultipleStackedControllerInfoBuilder& WithPayload(P) = delete;
    MultipleStackedControllerInfoBuilder& WithoutPayload() { return _parent.Add(_builder.WithoutPayload()); }

   private:
    MultipleStackedControllerInfoBuilder& _parent;
    StackedControllerInfoBuilder<C> _builder;
  };

  template <class F>
  InfoBuilder<ControllerOf<F>> GoTo(const F& factory);
  /// The machine ends there.
  template <class F>
  InfoBuilder<ControllerOf<F>> ExitTo(const F& factory);

  StackInstruction Done() {
    StackInstruction all;
    all.Many = _infos;
    return all;
  }
  /// The machine ends after these states.
  StackInstruction Exit();

 private:
  MultipleStackedControllerInfoBuilder& Add(StackEntry entry) {
    _infos.insert(_infos.begin(), std::move(entry));
    return *this;
  }
  std::vector<StackEntry> _infos;  // in the order in which they are pushed
};

namespace StateMachineTools {
/// Without a key it is the state's full class name.
template <class F>
StackedControllerInfoBuilder<ControllerOf<F>> GoTo(const F& factory,
                                                   std::string key = DottedName(TypeName<ControllerOf<F>>)) {
  return {ToCreateFunc(factory), std::move(key), false};
}
/// The machine ends; the controller that runs it goes there.
template <class F>
StackedControllerInfoBuilder<ControllerOf<F>> Exit(const F& factory,
                                                   std::string key = DottedName(TypeName<ControllerOf<F>>)) {
  return {ToCreateFunc(factory), std::move(key), true};
}
StackEntry Exit();
StackEntry GoBack();

/// Goes back to the nearest state that is a T, or derives from it; a key narrows it down. When there is none, one state
/// back.
template <class T>
StackInstruction GoBackTo(std::string key = "") {
  StackInstruction back;
  back.GoBackTo = [key = std::move(key)](const StackedControllerInfo& entry) {
    return (IsBlank(key) || entry.Key == key) && entry.ControllerType.Is<T>();
  };
  return back;
}
inline MultipleStackedControllerInfoBuilder ManyStates() { return {}; }
}  // namespace StateMachineTools

template <class F>
MultipleStackedControllerInfoBuilder::InfoBuilder<ControllerOf<F>> MultipleStackedControllerInfoBuilder::GoTo(
    const F& factory) {
  return {*this, StateMachineTools::GoTo(factory)};
}
template <class F>
MultipleStackedControllerInfoBuilder::InfoBuilder<ControllerOf<F>> MultipleStackedControllerInfoBuilder::ExitTo(
    const F& factory) {
  return {*this, StateMachineTools::Exit(factory)};
}
