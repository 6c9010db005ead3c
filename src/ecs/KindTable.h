#pragma once
#include <type_traits>

#include "base/TypeName.h"
#include "ecs/Kinds.h"

// For the files that describe a world's component classes to the library: the only ones that see them all.

namespace Common::Ecs {

enum UndoRule : bool { Live, Undone };

template <class C>
constexpr KindInfo FlagInfo(std::string_view name, UndoRule undo) {
  return {.Name = name, .Type = TypeName<C>, .IsUndone = undo};
}

template <class C>
constexpr auto CopyOf() -> void (*)(const void*, void*) {
  if constexpr (requires(C& to, const C& from) { to.CopyFrom(from); }) {
    return [](const void* from, void* to) { static_cast<C*>(to)->CopyFrom(*static_cast<const C*>(from)); };
  } else {
    return [](const void* from, void* to) { *static_cast<C*>(to) = *static_cast<const C*>(from); };
  }
}

/// A component that is taken off keeps no view or price alive while it waits for its next use. Classes that hold lists
/// of numbers only have an operation Recycle, so that the lists keep their memory.
template <class C>
constexpr auto LetGoOf() -> void (*)(void*) {
  if constexpr (std::is_trivially_destructible_v<C>) {
    return nullptr;
  } else if constexpr (requires(C& component) { component.Recycle(); }) {
    return [](void* component) { static_cast<C*>(component)->Recycle(); };
  } else {
    return [](void* component) { *static_cast<C*>(component) = C(); };
  }
}

template <class C>
constexpr KindInfo DataInfo(std::string_view name, UndoRule undo) {
  return {.Name = name,
          .Type = TypeName<C>,
          .IsUndone = undo,
          .Create = []() -> void* { return new C(); },
          .Destroy = [](void* component) { delete static_cast<C*>(component); },
          .Copy = CopyOf<C>(),
          .LetGo = LetGoOf<C>()};
}

/// Whether the kinds stand in the order of their classes' full names, upper and lower case alike: their numbers follow
/// from it.
constexpr bool AreInOrder(auto& infos) {
  auto key = [](std::string_view name, std::size_t& at) -> int {
    if (at >= name.size()) return 0;
    char c = name[at++];
    if (c != ':') return c >= 'A' && c <= 'Z' ? c + 32 : c;
    ++at;  // "::" sorts as the point that the names are written with
    return '.';
  };
  auto isBefore = [&](std::string_view a, std::string_view b) {
    for (std::size_t i = 0, j = 0;;) {
      int x = key(a, i), y = key(b, j);
      if (x != y || !x) return x < y;
    }
  };
  for (std::size_t i = 1; i < infos.size(); ++i) {
    if (!isBefore(infos[i - 1].Type, infos[i].Type)) return false;
  }
  return true;
}

}  // namespace Common::Ecs
