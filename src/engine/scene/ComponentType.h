#pragma once
#include <string_view>
#include <vector>

#include "base/Fields.h"
#include "engine/scene/Component.h"

namespace Engine {

/// A component's class as data: what it is called, what its fields are, how one is made.
struct ComponentType {
  std::string_view Name;  ///< "Common::UI::GenericPopupView"
  const ClassInfo& Fields;
  Ref<Component> (*Make)();
  void* (*Whole)(Component&);     ///< the object that Fields' offsets count from
  bool (*IsA)(const Component&);  ///< of this class or derived from it
  bool HasUpdate, HasLateUpdate;

  template <class T>
  static const ComponentType& Of();
  /// By its full name or the end of it after "::". Only registered classes are found.
  static const ComponentType* Find(std::string_view name);
  static const std::vector<const ComponentType*>& All();

 private:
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
  static constexpr bool kUpdate = !std::is_same_v<decltype(&Callbacks::OnUpdate), void (Component::*)()>;
  static constexpr bool kLateUpdate = !std::is_same_v<decltype(&Callbacks::OnLateUpdate), void (Component::*)()>;
};
}  // namespace Detail

template <class T>
const ComponentType& ComponentType::Of() {
  static const ComponentType type{TypeName<T>,
                                  ClassOf<T>(),
                                  &MakeOf<T>,
                                  [](Component& c) -> void* { return static_cast<T*>(&c); },
                                  [](const Component& c) { return dynamic_cast<const T*>(&c) != nullptr; },
                                  Detail::Callbacks<T>::kUpdate,
                                  Detail::Callbacks<T>::kLateUpdate};
  return type;
}

}  // namespace Engine
