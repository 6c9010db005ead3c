#include "presentation/components/EventsBubbler.h"

#include "engine/graphics/Camera.h"
#include "engine/input/Touch.h"

namespace Features::Map::Views {
using Engine::PointerEvent;

/// How far a tapping finger may slip, as a share of the screen's height. The tolerance of the scroll position isn't
/// enough: on a long map it is half a screen, and the stone that was pressed travels along under the finger.
static constexpr float kLongestTapSlip = 0.04f;

void EventsBubbler::Describe(Fields<EventsBubbler>& f) { f("_scrollTolerance", &EventsBubbler::_scrollTolerance); }

void EventsBubbler::Setup(Engine::Link<Engine::Camera> camera, Engine::Link<Engine::ScrollView> scrollRect) {
  _camera = camera;
  _scrollRect = scrollRect;
}

Engine::Node* EventsBubbler::ObjectUnder(const PointerEvent& event) const {
  if (!_camera) return nullptr;
  auto hits = Engine::TouchWorld(event.Position, *_camera);
  return hits.empty() ? nullptr : hits.front().Met.Get();
}

template <class I>
Engine::Link<Engine::Node> EventsBubbler::Bubble(PointerEvent& event, void (I::*operation)(PointerEvent&)) {
  Engine::Link<Engine::Node> object = ObjectUnder(event);
  Engine::SendUp(object.Get(), operation, event);
  return object;
}

void EventsBubbler::OnPointerDown(PointerEvent& event) {
  _lastDownObject = Bubble(event, &IPointerDown::OnPointerDown);
  _lastDownScrollPosition = ScrollPosition();
}

void EventsBubbler::OnPointerUp(PointerEvent& event) {
  if (Bubble(event, &IPointerUp::OnPointerUp).Get() == _lastDownObject.Get()) return;
  Engine::SendUp(_lastDownObject.Get(), &IPointerUp::OnPointerUp, event);
  _lastDownObject = nullptr;
}

void EventsBubbler::OnPointerClick(PointerEvent& event) {
  if (std::abs(_lastDownScrollPosition - ScrollPosition()) >= _scrollTolerance) return;
  if (glm::distance(event.Position, event.PressedAt) > kLongestTapSlip * Engine::Screen::Size().y) return;
  auto* object = ObjectUnder(event);
  if (object == _lastDownObject.Get()) Engine::SendUp(object, &IPointerClick::OnPointerClick, event);
}

void EventsBubbler::OnDrag(PointerEvent& event) {
  if (!_lastDownObject) return;
  bool isOverPressed = Bubble(event, &IDrag::OnDrag).Get() == _lastDownObject.Get();
  if (std::exchange(_isDragging, isOverPressed) == isOverPressed) return;
  if (isOverPressed) {
    Engine::SendUp(_lastDownObject.Get(), &IPointerDown::OnPointerDown, event);
  } else {
    Engine::SendUp(_lastDownObject.Get(), &IPointerUp::OnPointerUp, event);
  }
}

void EventsBubbler::OnEndDrag(PointerEvent&) {
  _lastDownObject = nullptr;
  _isDragging = false;
}

}  // namespace Features::Map::Views
