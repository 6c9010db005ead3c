#pragma once
#include "engine/motion/Clip.h"

namespace Engine {

struct AnimatorParameter {
  enum class Type { Trigger, Bool, Int, Float };
  std::string Name;
  Type Kind = Type::Trigger;
  float Default = 0;
  static void Describe(Fields<AnimatorParameter>& f);
};

/// "open", "!open" or "count > 3". A trigger that leads on is used up.
struct AnimatorCondition {
  enum class Test { Set, NotSet, Equal, NotEqual, Greater, Less };
  std::string Parameter;
  Test Is = Test::Set;
  float Value = 0;
};

struct AnimatorTransition {
  std::string To;
  std::vector<AnimatorCondition> If;
  float After = -1;  ///< not before so much of the state has played, as a share; below zero: at any time
  float Mix = 0;     ///< seconds in which the new state takes over
  static void Describe(Fields<AnimatorTransition>& f);
};

struct AnimatorState {
  std::string Name;
  std::string Clip;  ///< empty: the one of the same name
  float Speed = 1;
  std::string SpeedBy;  ///< a parameter that the speed is multiplied by
  std::vector<AnimatorTransition> Next;
  static void Describe(Fields<AnimatorState>& f);
};

/// What an animator can do. Every clip is a state, entered by the trigger of its name, unless something else is said.
struct AnimatorController {
  std::vector<Clip> Clips;
  std::vector<AnimatorParameter> Parameters;
  std::vector<AnimatorState> States;  ///< the first is where it begins
  std::vector<AnimatorTransition> FromAny;
  static void Describe(Fields<AnimatorController>& f);

  const Clip* FindClip(std::string_view name) const;
  const AnimatorState* FindState(std::string_view name) const;
  /// Whether some transition asks for the parameter.
  bool Uses(std::string_view parameter) const;
};

}  // namespace Engine

template <>
struct TypeOf<Engine::AnimatorCondition> {
  static const TypeInfo& Info();
};
