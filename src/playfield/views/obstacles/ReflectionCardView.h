#pragma once
#include "engine/scene/Node.h"

namespace Engine {
class Animator;
class CanvasGroup;
}  // namespace Engine
namespace Common {
class CanvasSpriteRenderer;
}

namespace Features::Playfield::Views::Reflection {

/// The mirror on a reflection card. One more lies over the tray, and flashes when a card takes the tray's value. It
/// begins hidden.
class ReflectionCardView : public Engine::Component {
 public:
  static constexpr const char *TransformKey = "Transform", *UndoKey = "Undo";

  Engine::CanvasGroup& CanvasGroup() const { return *_canvasGroup; }
  void SetShow() { Change(true); }
  void SetHide() { Change(false); }
  /// Leaves only the frame, which is drawn at this sorting order.
  void TurnBackgroundOff(int frameOrder);

  static void Describe(Fields<ReflectionCardView>& f);

 protected:
  void OnEnabled() override;

 private:
  void Change(bool isShown);

  Engine::Link<Engine::CanvasGroup> _canvasGroup;
  Engine::Link<Engine::Animator> _animator;
  Engine::Link<Engine::Node> _glow, _trans;
  Engine::Link<Common::CanvasSpriteRenderer> _frame;
  bool _isShown = false;
};

}  // namespace Features::Playfield::Views::Reflection
