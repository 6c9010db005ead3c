/*
 * Turns pointer and submit calls into presses, clicks and switched states, and keeps a control's
 * picture, labels and scale in step with them. State changes go through ShowLook, which swaps the
 * art and moves the labels; a release starts SpringBackAsync, which holds the pressed look for a
 * moment and then lets the scale swing. The counter _spring ties these together: a running
 * coroutine stops as soon as the counter has moved past its own number. Button adds a wait for as
 * long as a price is shown, Toggle a state with two marks.
 */
#include "engine/ui/Button.h"

#include <numbers>

#include "base/FrameLoop.h"
#include "engine/scene/LinkFields.h"
#include "engine/text/Text.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"

namespace Engine {

constexpr double kPressTime = 0.08, kReleaseTime = 0.16;  // seconds
constexpr float kReleaseScale = 1.04f;

// ---- what all share

void Selectable::SetInteractable(bool interactable) {
  if (_interactable == interactable) return;
  _interactable = interactable;
  ShowLook();
}

bool Selectable::CanBeUsed() const {
  return _interactable && IsActiveAndEnabled() && CanvasGroup::Of(Owner()).IsInteractable;
}

Image* Selectable::Target() const {
  auto* target = _target.Get();
  return target ? target : Owner().Get<Image>();
}

void Selectable::SetArt(Sprite pressed, Sprite disabled) {
  _pressedArt = std::move(pressed);
  _disabledArt = std::move(disabled);
  ShowLook();
}

// Art that somebody else set meanwhile stays.
void Selectable::ShowLook() {
  // Disabled wins over pressed, so a control switched off under the finger shows it at once.
  auto look = !_interactable ? Look::Disabled : _isPressed ? Look::Pressed : Look::Normal;
  auto* image = Target();
  if (look == _shown || !image) return;
  auto artOf = [this](Look of) {
    return of == Look::Pressed ? _pressedArt : of == Look::Disabled ? _disabledArt : Sprite();
  };
  if (auto shown = artOf(_shown); shown && image->Picture() == shown) image->SetPicture(_normalArt);
  _shown = look;
  if (auto next = artOf(look)) {
    // The old art has been taken off by now, so going from pressed straight to disabled still
    // remembers the normal picture.
    _normalArt = image->Picture();
    image->SetPicture(next);
  }
  ShiftLabels(look == Look::Pressed && _pressedArt);
}

// What something else has moved meanwhile stays where it is.
void Selectable::ShiftLabels(bool down) {
  vec2 shift(0, _pressedShift);
  // With a shift of 12, a label at y = 5 goes down to -7 and is stored with -7; only if it is
  // still there does it return to 5.
  for (auto& [label, place] : std::exchange(_shifted, {})) {
    if (label && label->AnchoredPosition() == place) label->SetAnchoredPosition(place + shift);
  }
  if (!down) return;
  for (auto& label : Target()->Owner().Children()) {
    label->SetAnchoredPosition(label->AnchoredPosition() - shift);
    _shifted.emplace_back(label, label->AnchoredPosition());
  }
}

void Selectable::OnPointerDown(PointerEvent&) {
  if (!CanBeUsed()) return;
  EndSpring();
  _isPressed = true;
  _pressedTime = FrameLoop::Main().Now(Clock::Unscaled);
  ShowLook();
}

void Selectable::OnPointerUp(PointerEvent&) {
  if (_isPressed) SpringBackAsync().Forget();
}

void Selectable::ShowPress() {
  PointerEvent event;
  OnPointerDown(event);
  OnPointerUp(event);
}

Task<> Selectable::SpringBackAsync() {
  int mine = ++_spring;
  auto destroyed = Destroyed();
  auto now = [] { return FrameLoop::Main().Now(Clock::Unscaled); };
  while (now() < _pressedTime + kPressTime) {  // a short tap is seen as well
    co_await NextFrame(destroyed);
    if (mine != _spring) co_return;
  }
  _isPressed = false;
  ShowLook();
  if (!_springs) co_return;

  auto& node = Owner();
  _restScale = node.Scale();
  double start = now();
  for (vec3 shown = _restScale; now() < start + kReleaseTime;) {
    float share = float((now() - start) / kReleaseTime);
    // A fading cosine: the scale starts at 1.04 times the rest, is back at 1 after a third of the
    // time, dips to about 0.987 at two thirds and ends at 1.
    float swing = std::cos(1.5f * std::numbers::pi_v<float> * share) * (1 - share);
    shown = _restScale * (1 + (kReleaseScale - 1) * swing);
    node.SetScale(shown);
    co_await NextFrame(destroyed);
    if (mine != _spring) co_return;
    if (node.Scale() != shown) {  // something else moves it now
      // Zero means that there is no size to give back, so a later EndSpring won't overwrite the
      // foreign scale.
      _restScale = vec3(0);
      co_return;
    }
  }
  EndSpring();
}

void Selectable::EndSpring() {
  // Counted up even when nothing swings, as a coroutine may still be holding the pressed look.
  ++_spring;
  if (_restScale != vec3(0)) Owner().SetScale(std::exchange(_restScale, vec3(0)));
}

void Selectable::OnDisabled() {
  EndSpring();
  _isPressed = false;
  ShowLook();
}

void Selectable::OnFieldsApplied() { ShowLook(); }

void Selectable::Describe(Fields<Selectable>& f) {
  f("interactable", &Selectable::_interactable);
  f("springs", &Selectable::_springs);
  f("target", &Selectable::_target);
  f("pressed", &Selectable::_pressedArt);
  f("disabled", &Selectable::_disabledArt);
  f("pressedShift", &Selectable::_pressedShift);
}

// ---- buttons

void Button::WatchPrice() {
  if (!_priceText) return;
  auto price = _priceText->IsActiveAndEnabled() ? _priceText->Get() : "";
  bool isNew = price != _price;
  // A price that changes between press and click voids the press, unless the button is free now.
  if (isNew) _isMeant = price.empty();
  if (isNew || CanvasGroup::Of(Owner()).Alpha == 0) _since = FrameLoop::Main().Now(Clock::Unscaled);
  _price = std::move(price);
}

bool Button::HasStood() const {
  constexpr double kMoment = 0.5;
  auto& loop = FrameLoop::Main();
  // With a price shown at 10.0 and a frame of 0.4 s ending at 10.7, the last frame was at 10.3:
  // the button still waits.
  double lastFrame = loop.Now(Clock::Unscaled) - loop.Delta(Clock::Unscaled);  // a touch may have come right after it
  return _price.empty() || lastFrame >= _since + kMoment;
}

bool Button::CanBeUsed() const { return Selectable::CanBeUsed() && HasStood(); }

void Button::OnEnabled() {
  Selectable::OnEnabled();
  _since = FrameLoop::Main().Now(Clock::Unscaled);
}

void Button::OnPointerDown(PointerEvent& event) {
  WatchPrice();
  // Judged before _since is set anew below, which makes HasStood false for a button with a price.
  // The base call needs the old time as well, since it asks CanBeUsed.
  _isMeant = HasStood();
  if (!_isMeant) event.CanClick = false;  // its sound is silent, too
  Selectable::OnPointerDown(event);
  _since = FrameLoop::Main().Now(Clock::Unscaled);
}

void Button::OnPointerClick(PointerEvent&) {
  WatchPrice();
  // Asks the base only: the press itself has restarted the wait, so the button's own CanBeUsed
  // would refuse here.
  if (_isMeant && Selectable::CanBeUsed()) Clicked();
}

void Button::OnSubmit(PointerEvent& event) {
  // Runs through OnPointerDown, so a key has to wait for the price like a finger.
  ShowPress();
  OnPointerClick(event);
}

void Button::Describe(Fields<Button>& f) {
  f.Base<Selectable>();
  f("_priceText", &Button::_priceText);
}

// ---- switches

void Toggle::SetOnSilently(bool on) {
  _on = on;
  ShowMarks();
}

void Toggle::SetOn(bool on) {
  if (on == _on) return;
  // State and marks are set before the event, so handlers see the new state.
  SetOnSilently(on);
  Changed(on);
}

void Toggle::OnPointerClick(PointerEvent&) {
  if (CanBeUsed()) SetOn(!_on);
}

void Toggle::OnSubmit(PointerEvent& event) {
  ShowPress();
  OnPointerClick(event);
}

void Toggle::ShowMarks() {
  if (_onMark) _onMark->SetActive(_on);
  if (_offMark) _offMark->SetActive(!_on);
}

void Toggle::OnEnabled() {
  Selectable::OnEnabled();
  ShowMarks();
}

void Toggle::OnFieldsApplied() {
  Selectable::OnFieldsApplied();
  ShowMarks();
}

void Toggle::Describe(Fields<Toggle>& f) {
  f.Base<Selectable>();
  f("on", &Toggle::_on);
  f("onMark", &Toggle::_onMark);
  f("offMark", &Toggle::_offMark);
}

}  // namespace Engine
