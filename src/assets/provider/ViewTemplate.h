#pragma once
#include "engine/templates/Template.h"

namespace Common {

/// A loaded template and the container whose things its views ask for.
struct AnyView {
  Ref<Engine::Template> What;
  Weak<Container> In;

  Engine::Node& MakeUnder(Engine::Node& parent, Engine::Template::Start start) const;
  /// Fails when the tree has no such component.
  static void ThrowMissing(const Engine::Template& what, std::string_view type);
};

/// A template whose copies carry a T; for T = Engine::Node any. Cheap to copy; keeps the template loaded.
template <class T>
class ViewTemplate {
 public:
  using Start = Engine::Template::Start;
  ViewTemplate() = default;
  explicit ViewTemplate(Ref<const AnyView> view) : _view(std::move(view)) {}

  /// A copy as the last child of the parent. Its components got what they ask for.
  T& MakeUnder(Engine::Node& parent, Start start = Start::AsTemplate) const {
    return In(_view->MakeUnder(parent, start));
  }
  /// The one that copies are made of, which code may change before.
  T& Original() const { return In(_view->What->Top()); }
  const Ref<Engine::Template>& What() const { return _view->What; }
  const AnyView& Any() const { return *_view; }
  explicit operator bool() const { return _view != nullptr; }

  /// The view in a copy.
  T& In(Engine::Node& top) const {
    if constexpr (std::is_same_v<T, Engine::Node>) {
      return top;
    } else {
      auto* found = top.GetBelow<T>();
      if (!found) AnyView::ThrowMissing(*_view->What, TypeName<T>);
      return *found;
    }
  }

 private:
  Ref<const AnyView> _view;
};

}  // namespace Common
