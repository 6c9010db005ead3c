#pragma once
#include "base/Event.h"
#include "base/Task.h"
#include "engine/graphics/Sprite.h"
#include "engine/input/Pointer.h"

namespace Engine {
class Image;
class Text;

/// What can be pressed, and shows it: the picture is swapped while it is down, and once released the node springs back
/// to its size.
class Selectable : public Component, public IPointerDown, public IPointerUp {
 public:
  /// Its own switch; canvas groups above may forbid it as well.
  bool IsInteractable() const { return _interactable; }
  void SetInteractable(bool interactable);
  /// Whether it answers the player now.
  virtual bool CanBeUsed() const;
  bool IsPressed() const { return _isPressed; }

  /// The image that shows its state; without one it is the image of its own node.
  Image* Target() const;
  void SetTarget(Link<Image> target) { _target = target; }
  /// Pictures for these states; empty ones change nothing.
  void SetArt(Sprite pressed, Sprite disabled);

  void OnPointerDown(PointerEvent& event) override;
  void OnPointerUp(PointerEvent& event) override;
  static void Describe(Fields<Selectable>& f);

 protected:
  void OnEnabled() override { ShowLook(); }
  void OnDisabled() override;
  void OnFieldsApplied() override;
  /// Down and up again, for presses that come from code or a key.
  void ShowPress();

 private:
  enum class Look { Normal, Pressed, Disabled };
  void ShowLook();
  void ShiftLabels(bool down);
  Task<> SpringBackAsync();
  void EndSpring();

  bool _interactable = true, _springs = true, _isPressed = false;
  Link<Image> _target;
  Sprite _pressedArt, _disabledArt;

  float _pressedShift = 12;  // how far the pressed art is lower, and what stands on it

  Look _shown = Look::Normal;
  std::vector<std::pair<Link<Node>, vec2>> _shifted;  // what went down with it, and where to
  Sprite _normalArt;                                  // while another is shown
  double _pressedTime = 0;
  int _spring = 0;     // counts them: the last one counts
  vec3 _restScale{0};  // while it springs
};

/// One that costs something answers only when it has stood there, unpressed and with this price, for a moment. So
/// nobody pays with a tap that was meant for what lay there before, or with the second one of a double click.
class Button : public Selectable, public IPointerClick, public ISubmit {
 public:
  Event<> Clicked;
  bool CanBeUsed() const override;

  void OnPointerDown(PointerEvent& event) override;
  void OnPointerClick(PointerEvent& event) override;
  void OnSubmit(PointerEvent& event) override;
  static void Describe(Fields<Button>& f);

 protected:
  void OnEnabled() override;
  void OnUpdate() override { WatchPrice(); }

 private:
  void WatchPrice();
  bool HasStood() const;

  Link<Text> _priceText;  // says what it costs, while it is shown
  std::string _price;     // as it was shown last
  double _since = 0;      // the moment begins, on Clock::Unscaled
  bool _isMeant = true;   // the last press counts
};

/// A switch. Each of its two marks is seen in its state.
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
  void ShowMarks();
  bool _on = false;
  Link<Node> _onMark, _offMark;  // either may be missing
};

}  // namespace Engine
