#pragma once
#include <string_view>
#include <vector>

#include "base/Fields.h"
#include "engine/scene/Component.h"

class Container;

namespace Engine {

/// A component's class as data: what it is called, what its fields are, how one is made.
///
/// A class may also declare
///   void Construct(Ref<IShop> shop, ...);        what it needs of the container, which calls this for components made
///                                                with one, before they are created; include "base/Container.h"
///   static constexpr bool kOnePerNode = true;    a node can't have a second one
struct ComponentType {
  std::string_view Name;  ///< "Common::UI::GenericPopupView"
  const ClassInfo& Fields;
  Ref<Component> (*Make)();
  void* (*Whole)(Component&);              ///< the object that Fields' offsets count from
  bool (*IsA)(const Component&);           ///< of this class or derived from it
  void (*Inject)(Component&, Container&);  ///< none: it needs nothing
  bool OnePerNode;
  bool NeedsFrames;           ///< it is started or updated
  int Number = NextNumber();  ///< from 0, in the order in which types are first used

  template <class T>
  static const ComponentType& Of();
  /// The name is the full one, or the end of it after "::". Only registered classes are found.
  static const ComponentType* Find(std::string_view name);
  static const std::vector<const ComponentType*>& All();

 private:
  static int NextNumber();
  template <class T>
  static Ref<Component> MakeOf() {
    auto made = std::make_shared<T>();
    made->_type = &Of<T>();
    return made;
  }
};

void RegisterType(const ComponentType& type);
/// Makes component classes known by their names. Each layer has one explicit list of its own: objects that register
/// themselves would vanish from static libraries.
template <class... T>
void RegisterComponents() {
  (RegisterType(ComponentType::Of<T>()), ...);
}

namespace Detail {
// Callbacks are protected; this one may look whether a class has its own.
template <class T>
struct Callbacks : T {
  using Plain = void (Component::*)();
  static constexpr bool kNeedsFrames = !std::is_same_v<decltype(&Callbacks::OnStarted), Plain> ||
                                       !std::is_same_v<decltype(&Callbacks::OnUpdate), Plain> ||
                                       !std::is_same_v<decltype(&Callbacks::OnLateUpdate), Plain>;
};

template <class T, class C = Container>
constexpr auto InjectorOf() -> void (*)(Component&, C&) {
  if constexpr (requires { &T::Construct; }) {
    return [](Component& component, C& container) { container.Inject(static_cast<T&>(component), &T::Construct); };
  } else {
    return nullptr;
  }
}

template <class T>
constexpr bool IsOnePerNode() {
  if constexpr (requires { T::kOnePerNode; }) return T::kOnePerNode;
  return false;
}
}  // namespace Detail

template <class T>
const ComponentType& ComponentType::Of() {
  static const ComponentType type{TypeName<T>,
                                  ClassOf<T>(),
                                  &MakeOf<T>,
                                  [](Component& c) -> void* { return static_cast<T*>(&c); },
                                  [](const Component& c) { return dynamic_cast<const T*>(&c) != nullptr; },
                                  Detail::InjectorOf<T>(),
                                  Detail::IsOnePerNode<T>(),
                                  Detail::Callbacks<T>::kNeedsFrames};
  return type;
}

}  // namespace Engine

#include "engine/scene/LinkFields.h"
#include "engine/scene/VectorFields.h"
