#pragma once
#include "base/Event.h"
#include "base/Task.h"
#include "engine/graphics/Sprite.h"
#include "engine/input/Pointer.h"

namespace Engine {
class Graphic;
class Image;

/// What can be pressed, and shows it: the target's picture is swapped while it is down; released, the node springs back
/// to its size.
class Selectable : public Component, public IPointerDown, public IPointerUp, public IPointerEnter, public IPointerExit {
 public:
  /// Its own switch; canvas groups above may forbid it as well.
  bool IsInteractable() const { return _interactable; }
  void SetInteractable(bool interactable);
  /// Whether it answers the player now.
  bool CanBeUsed() const;
  bool IsPressed() const { return _pressed; }
  /// The image that shows its state; without one the image of its own node.
  Image* Target() const;
  void SetTarget(Link<Image> target) { _target = target; }
  void SetArt(Sprite pressed, Sprite disabled);

  void OnPointerDown(PointerEvent& event) override;
  void OnPointerUp(PointerEvent& event) override;
  void OnPointerEnter(PointerEvent& event) override;
  void OnPointerExit(PointerEvent& event) override;
  static void Describe(Fields<Selectable>& f);

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
  void OnFieldsApplied() override;
  /// Pressed and released again, for presses that come from code or a key.
  void ShowPress();

 private:
  void ShowState();
  Task<> ReleaseAsync();

  bool _interactable = true, _springs = true;
  bool _pressed = false, _over = false;
  Link<Image> _target;
  Sprite _normalArt, _pressedArt, _disabledArt;
  vec4 _disabledColor{0.78f, 0.78f, 0.78f, 0.5f};  // where there is no art for it
  vec4 _normalColor{1};
  vec3 _restScale{1};
  int _release = 0;  // counts them: a new one takes over from the one that runs
  double _pressedAt = 0;
};

class Button : public Selectable, public IPointerClick, public ISubmit {
 public:
  Event<> Clicked;

  void OnPointerClick(PointerEvent& event) override;
  void OnSubmit(PointerEvent& event) override;
  static void Describe(Fields<Button>& f);
};

/// A switch. Its mark is seen while it is on.
class Toggle : public Selectable, public IPointerClick, public ISubmit {
 public:
  Event<bool> Changed;
  bool IsOn() const { return _on; }
  void SetOn(bool on);
  void SetOnSilently(bool on);  ///< without the event

  void OnPointerClick(PointerEvent& event) override;
  void OnSubmit(PointerEvent& event) override;
  static void Describe(Fields<Toggle>& f);

 protected:
  void OnEnabled() override;
  void OnFieldsApplied() override;

 private:
  void ShowMark();
  bool _on = false;
  Link<Node> _onMark, _offMark;  // each may be missing
};

}  // namespace Engine
