#pragma once
#include <utility>

namespace Common::Ecs {

/// Gives a component all its values, one for each field in the order of their declaration. In place, so that lists
/// keep their memory.
template <class C, class V1>
void AssignFields(C& component, V1&& v1) {
  auto& [f1] = component;
  f1 = std::forward<V1>(v1);
}
template <class C, class V1, class V2>
void AssignFields(C& component, V1&& v1, V2&& v2) {
  auto& [f1, f2] = component;
  f1 = std::forward<V1>(v1);
  f2 = std::forward<V2>(v2);
}
template <class C, class V1, class V2, class V3>
void AssignFields(C& component, V1&& v1, V2&& v2, V3&& v3) {
  auto& [f1, f2, f3] = component;
  f1 = std::forward<V1>(v1);
  f2 = std::forward<V2>(v2);
  f3 = std::forward<V3>(v3);
}
template <class C, class V1, class V2, class V3, class V4>
void AssignFields(C& component, V1&& v1, V2&& v2, V3&& v3, V4&& v4) {
  auto& [f1, f2, f3, f4] = component;
  f1 = std::forward<V1>(v1);
  f2 = std::forward<V2>(v2);
  f3 = std::forward<V3>(v3);
  f4 = std::forward<V4>(v4);
}
/// Classes that are more than their fields do it themselves.
template <class C, class... V>
  requires requires(C& component, V&&... values) { component.Assign(std::forward<V>(values)...); }
void AssignFields(C& component, V&&... values) {
  component.Assign(std::forward<V>(values)...);
}

}  // namespace Common::Ecs
