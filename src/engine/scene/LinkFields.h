#pragma once
#include "engine/scene/ComponentType.h"

namespace Engine {

/// Where the paths of references count from: the code that reads or writes fields of components leaves one of these as
/// the reader's or writer's context.
struct FieldContext {
  const Node& Root;
  std::vector<struct WantedFile>* Wanted = nullptr;  ///< where fields note files that have to be loaded first
};
struct WantedFile {
  std::string Key;
  Ref<const void> (*Add)(const std::string& key, std::string_view text);  ///< reads it and makes it known
};

/// Turns links into a tree to the same places in its copy. The code that copies a tree leaves this as the copier's
/// context.
struct LinkMover {
  void (*Move)(const LinkMover&, AnyLink& link);
};

/// What the shared functions for links need of each type. Stands in TypeInfo::More.
struct LinkType {
  std::string_view Wanted;
  /// Links to the index-th part of that type on the node, or to the node itself. False: there is none.
  bool (*Set)(AnyLink& link, Node& on, int index);
  /// The component that is linked to; none for links to nodes.
  Component* (*Part)(const AnyLink& link);
  /// What can be made for it; none for nodes and interfaces.
  const ComponentType* (*Makes)();
  bool ToNode = false;
};

namespace Detail {
TypeInfo MakeLinkInfo(const LinkType* type);
const ComponentType* NoType();
bool SetNode(AnyLink& link, Node& on, int index);
std::span<const Ref<Component>> PartsOf(const Node& node);

template <class T>
bool SetLink(AnyLink& link, Node& on, int index) {
  for (auto& component : PartsOf(on)) {
    auto* found = dynamic_cast<T*>(component.get());
    if (!found || index-- > 0) continue;
    static_cast<Link<T>&>(link) = Link<T>(found);
    return true;
  }
  return false;
}
template <class T>
constexpr auto MakerOf() -> const ComponentType* (*)() {
  if constexpr (std::derived_from<T, Component> && Described<T> && std::is_default_constructible_v<T>) {
    return [] { return &ComponentType::Of<T>(); };
  } else {
    return &NoType;
  }
}
}  // namespace Detail

/// Is this type a link, and what to?
const LinkType* LinkTypeOf(const TypeInfo& type);

}  // namespace Engine

// References stand in texts as paths: "Window/Title", "." for the top. The second part of its type on a node is
// "Window/Title:1".
template <class T>
struct TypeOf<Engine::Link<T>> {
  static const TypeInfo& Info() {
    using namespace Engine;
    static constexpr LinkType type{TypeName<T>, &Detail::SetLink<T>,
                                   [](const AnyLink& link) -> Component* {
                                     return dynamic_cast<Component*>(static_cast<const Link<T>&>(link).Get());
                                   },
                                   Detail::MakerOf<T>()};
    static const TypeInfo info = Detail::MakeLinkInfo(&type);
    return info;
  }
};
template <>
struct TypeOf<Engine::Link<Engine::Node>> {
  static const TypeInfo& Info();
};
