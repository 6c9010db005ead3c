#pragma once
#include "base/Fields.h"

namespace Common {

/// A new record whose members take the values that the map has under their JSON names; the others keep their defaults.
/// Fails with JsonError where a value doesn't fit its member.
template <Described T, class Map>
T ToObject(const Map& source) {
  return ParseJson<T>(ToJson(source));
}

}  // namespace Common
