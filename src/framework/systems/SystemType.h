#pragma once
#include "base/Container.h"

namespace Common::Ecs {

/// Names a system's class in lists, also one that is only declared.
using SystemType = const TypeKey*;
template <class T>
constexpr SystemType GetSystemType() {
  return &KeyOf<T>;
}

}  // namespace Common::Ecs
