/*
 * Turns an animator's controller into JSON and back, and answers lookups in it by name. Each
 * Describe lists the fields of one type, so a controller is read and written from the top down:
 * states hold transitions, and transitions hold conditions. A condition stands as one short text
 * instead of an object, so its TypeInfo is filled by hand from ReadCondition and ConditionText,
 * which share one table of signs.
 */
#include "engine/motion/AnimatorController.h"

namespace Engine {

template <class T>
static const T* FindNamed(const std::vector<T>& all, std::string_view name) {
  // Searches from the front, so of two with the same name the first counts. The answer points into
  // the vector and lasts only until that changes.
  auto found = std::ranges::find(all, name, &T::Name);
  return found == all.end() ? nullptr : &*found;
}

const Clip* AnimatorController::FindClip(std::string_view name) const { return FindNamed(Clips, name); }
const AnimatorState* AnimatorController::FindState(std::string_view name) const { return FindNamed(States, name); }

bool AnimatorController::Uses(std::string_view parameter) const {
  // SpeedBy isn't looked at: a parameter that only sets a state's speed gives false.
  auto uses = [&](const std::vector<AnimatorTransition>& transitions) {
    return std::ranges::any_of(transitions, [&](auto& transition) {
      return std::ranges::find(transition.If, parameter, &AnimatorCondition::Parameter) != transition.If.end();
    });
  };
  return uses(FromAny) || std::ranges::any_of(States, [&](auto& state) { return uses(state.Next); });
}

void AnimatorParameter::Describe(Fields<AnimatorParameter>& f) {
  f("name", &AnimatorParameter::Name);
  f("kind", &AnimatorParameter::Kind);
  f("default", &AnimatorParameter::Default, Write::NotZero);
}

void AnimatorTransition::Describe(Fields<AnimatorTransition>& f) {
  f("to", &AnimatorTransition::To);
  f("if", &AnimatorTransition::If, Write::NotZero);
  // Not left out at zero: the default is -1, so a missing zero would come back as "at any time".
  f("after", &AnimatorTransition::After);
  f("mix", &AnimatorTransition::Mix, Write::NotZero);
}

void AnimatorState::Describe(Fields<AnimatorState>& f) {
  f("name", &AnimatorState::Name);
  f("clip", &AnimatorState::Clip, Write::NotZero);
  f("speed", &AnimatorState::Speed);
  f("speedBy", &AnimatorState::SpeedBy, Write::NotZero);
  f("next", &AnimatorState::Next, Write::NotZero);
}

void AnimatorController::Describe(Fields<AnimatorController>& f) {
  f("parameters", &AnimatorController::Parameters, Write::NotZero);
  f("states", &AnimatorController::States, Write::NotZero);
  f("fromAny", &AnimatorController::FromAny, Write::NotZero);
  f("clips", &AnimatorController::Clips);
}

// The spaces belong to the sign: "cold > 2" is a comparison, "cold>2" the name of a parameter.
static constexpr std::pair<std::string_view, AnimatorCondition::Test> kTests[] = {
    {" == ", AnimatorCondition::Test::Equal},
    {" != ", AnimatorCondition::Test::NotEqual},
    {" > ", AnimatorCondition::Test::Greater},
    {" < ", AnimatorCondition::Test::Less},
};

static AnimatorCondition ReadCondition(const std::string& text) {
  for (auto& [sign, test] : kTests) {
    if (auto at = text.find(sign); at != text.npos) {
      // In "cold > 2" the sign is found at 4, so the name is the 4 letters before it and the
      // number is read from 4 + 3 = 7. Text that is no number gives 0.
      return {text.substr(0, at), test, std::strtof(text.c_str() + at + sign.size(), nullptr)};
    }
  }
  if (text.starts_with('!')) return {text.substr(1), AnimatorCondition::Test::NotSet};
  return {text, AnimatorCondition::Test::Set};
}

static std::string ConditionText(const AnimatorCondition& condition) {
  for (auto& [sign, test] : kTests) {
    if (test == condition.Is) return condition.Parameter + std::string(sign) + ToJson(condition.Value);
  }
  // Set and NotSet have no sign in the table, so they end here and their Value isn't written.
  return (condition.Is == AnimatorCondition::Test::NotSet ? "!" : "") + condition.Parameter;
}

}  // namespace Engine

const TypeInfo& TypeOf<Engine::AnimatorCondition>::Info() {
  using Engine::AnimatorCondition;
  static const TypeInfo info = [] {
    TypeInfo made;
    made.Read = [](const TypeInfo&, JsonReader& reader, void* value) {
      *static_cast<AnimatorCondition*>(value) = Engine::ReadCondition(reader.Text());
    };
    made.Write = [](const TypeInfo&, JsonWriter& writer, const void* value) {
      writer.Text(Engine::ConditionText(*static_cast<const AnimatorCondition*>(value)));
    };
    made.Copy = [](const TypeInfo&, Copier&, void* to, const void* from) {
      *static_cast<AnimatorCondition*>(to) = *static_cast<const AnimatorCondition*>(from);
    };
    return made;
  }();
  return info;
}
