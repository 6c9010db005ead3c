#pragma once
#include "base/Task.h"
#include "engine/scene/Node.h"

namespace Engine {

/// A finger or the mouse, as the scene hears of it. It stays the same from going down to going up.
struct PointerEvent {
  int Id = 0;        ///< 0: the mouse or the first finger
  vec2 Position{0};  ///< in pixels of the screen, from its lower left corner
  vec2 Delta{0};     ///< since the last event of this pointer
  vec2 PressedAt{0};
  double PressedTime = 0;    ///< Clock::Unscaled
  Link<Node> Hit;            ///< what lies uppermost under it now
  Link<Node> Pressed;        ///< what took it when it went down
  Link<Node> Dragged;        ///< what is dragged with it
  Link<Camera> SeenThrough;  ///< the camera that shows Hit; none: it lies on the screen itself
  vec3 WorldPosition{0};     ///< where Hit was met
  bool CanClick = true;      ///< until a drag takes it over; a handler may clear it
};

// What components implement to hear of pointers. Of the nodes at and above what is hit, the nearest one that has the
// interface is told, with all its enabled components that have it.
struct IPointerDown {
  virtual ~IPointerDown() = default;
  virtual void OnPointerDown(PointerEvent& event) = 0;
};
/// Comes to the component that took the press, wherever the pointer goes up.
struct IPointerUp {
  virtual ~IPointerUp() = default;
  virtual void OnPointerUp(PointerEvent& event) = 0;
};
/// Down and up on the same thing, without a drag between.
struct IPointerClick {
  virtual ~IPointerClick() = default;
  virtual void OnPointerClick(PointerEvent& event) = 0;
};
/// The pointer came over the node or something below it. Fingers enter as they go down and leave as they go up.
struct IPointerEnter {
  virtual ~IPointerEnter() = default;
  virtual void OnPointerEnter(PointerEvent& event) = 0;
};
struct IPointerExit {
  virtual ~IPointerExit() = default;
  virtual void OnPointerExit(PointerEvent& event) = 0;
};
/// A drag may follow: told as soon as the pointer goes down.
struct IDragPossible {
  virtual ~IDragPossible() = default;
  virtual void OnDragPossible(PointerEvent& event) = 0;
};
struct IBeginDrag {
  virtual ~IBeginDrag() = default;
  virtual void OnBeginDrag(PointerEvent& event) = 0;
};
struct IDrag {
  virtual ~IDrag() = default;
  virtual void OnDrag(PointerEvent& event) = 0;
};
struct IEndDrag {
  virtual ~IEndDrag() = default;
  virtual void OnEndDrag(PointerEvent& event) = 0;
};
/// The mouse wheel; Delta holds its steps.
struct IPointerWheel {
  virtual ~IPointerWheel() = default;
  virtual void OnPointerWheel(PointerEvent& event) = 0;
};
/// The confirming key, or code that presses a button.
struct ISubmit {
  virtual ~ISubmit() = default;
  virtual void OnSubmit(PointerEvent& event) = 0;
};
/// It became, or no longer is, what the keyboard works on.
struct ISelected {
  virtual ~ISelected() = default;
  virtual void OnSelected() = 0;
  virtual void OnDeselected() = 0;
};

// ---- events sent by code, as if a pointer had brought them

/// Tells the node's enabled components that have the interface: Send(node, &IPointerDown::OnPointerDown, event).
/// False when there is none, or the node is not active.
template <class I>
bool Send(Node& node, void (I::*operation)(PointerEvent&), PointerEvent& event) {
  std::vector<Ref<Component>> told;
  for (auto& component : node.Components()) {
    if (component->IsActiveAndEnabled() && dynamic_cast<I*>(component.get())) told.push_back(component);
  }
  for (auto& component : told) {  // a handler may disable or destroy those that follow
    if (!component->IsActiveAndEnabled()) continue;
    try {
      (dynamic_cast<I*>(component.get())->*operation)(event);
    } catch (...) {  // the others still get theirs
      TaskDetail::ReportUnobserved(std::current_exception());
    }
  }
  return !told.empty();
}

/// The nearest node at or above this one that has the interface; none when there is none.
template <class I>
Node* HandlerOf(Node* node) {
  for (; node; node = node->Parent()) {
    for (auto& component : node->Components()) {
      if (component->IsActiveAndEnabled() && dynamic_cast<I*>(component.get())) return node;
    }
  }
  return nullptr;
}

/// Tells the nearest node at or above this one that has the interface, and returns it.
template <class I>
Node* SendUp(Node* node, void (I::*operation)(PointerEvent&), PointerEvent& event) {
  auto* handler = HandlerOf<I>(node);
  if (handler) Send(*handler, operation, event);
  return handler;
}

}  // namespace Engine
