#pragma once
#include "engine/ui/ScrollView.h"

namespace Features::Map::Views {

/// Stands on the node of a scroll view that covers the screen, and hands presses and taps on to the world behind it.
/// What is to be tapped there needs a BoxCollider.
class EventsBubbler : public Engine::Component,
                      public Engine::IPointerDown,
                      public Engine::IPointerUp,
                      public Engine::IPointerClick,
                      public Engine::IDrag,
                      public Engine::IEndDrag {
 public:
  static void Describe(Fields<EventsBubbler>& f);
  /// The camera is the one that shows the world.
  void Setup(Engine::Link<Engine::Camera> camera, Engine::Link<Engine::ScrollView> scrollRect);

  void OnPointerDown(Engine::PointerEvent& event) override;
  void OnPointerUp(Engine::PointerEvent& event) override;
  void OnPointerClick(Engine::PointerEvent& event) override;
  void OnDrag(Engine::PointerEvent& event) override;
  void OnEndDrag(Engine::PointerEvent& event) override;

 private:
  Engine::Node* ObjectUnder(const Engine::PointerEvent& event) const;
  /// Tells the object under the pointer, and returns it.
  template <class I>
  Engine::Link<Engine::Node> Bubble(Engine::PointerEvent& event, void (I::*operation)(Engine::PointerEvent&));
  float ScrollPosition() const { return _scrollRect ? _scrollRect->NormalizedPosition().x : 0; }

  float _scrollTolerance = 0.01f;  // share of the whole way
  Engine::Link<Engine::Camera> _camera;
  Engine::Link<Engine::ScrollView> _scrollRect;
  Engine::Link<Engine::Node> _lastDownObject;
  float _lastDownScrollPosition = 0;
  bool _isDragging = false;
};

}  // namespace Features::Map::Views
