#pragma once
#include <cstddef>
#include <vector>

#include "engine/scene/Component.h"

namespace Engine {

/// Finds the T, a class or an interface, in components. Casts take long, so it asks once for each type of component
/// and remembers where in it the T lies. Main thread only.
class PartSearch {
 public:
  template <class T>
  static PartSearch& For() {
    static PartSearch search([](Component& part) -> void* { return dynamic_cast<T*>(&part); });
    return search;
  }
  void* In(Component& part);  ///< none: it is no T

 private:
  explicit PartSearch(void* (*cast)(Component&)) : _cast(cast) {}
  void* (*_cast)(Component&);
  std::vector<std::ptrdiff_t> _places;  // in each type of component, by its number
};

}  // namespace Engine
