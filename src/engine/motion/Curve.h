#pragma once
#include <vector>

#include "base/Fields.h"

namespace Engine {

/// A curve drawn by hand, as a field of a component or as an ease.
struct Curve {
  struct Key {
    float Time = 0, Value = 0;
    float In = 0, Out = 0;  ///< how steeply it arrives and leaves, in values for each unit of time
    static void Describe(Fields<Key>& f);
  };
  std::vector<Key> Keys;  ///< in the order of their times

  /// Before the first and after the last key the value stays. 0 without keys.
  float At(float time) const;
  float operator()(float time) const { return At(time); }
  static void Describe(Fields<Curve>& f);
};

}  // namespace Engine
