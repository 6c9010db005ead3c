#pragma once
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>

#include "base/Fields.h"

// Vectors stand in texts as lists of numbers, colours too: [1, 0.5, 0, 1].
template <>
struct TypeOf<glm::vec2> {
  static const TypeInfo& Info();
};
template <>
struct TypeOf<glm::vec3> {
  static const TypeInfo& Info();
};
template <>
struct TypeOf<glm::vec4> {
  static const TypeInfo& Info();
};
