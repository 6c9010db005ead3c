/*
 * Edits a text with a caret and shows both through a label, a hint and a caret mark. It listens to
 * typed text and keys only while selected; Type and Erase change the content, let SetCaret refresh
 * the view and then raise Changed. The caret counts letters but the content is UTF-8 bytes, so
 * PlaceOf translates before the content is cut or added to.
 */
#include "engine/ui/InputField.h"

#include "base/FrameLoop.h"
#include "base/Utf8.h"
#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/input/Touch.h"
#include "engine/scene/LinkFields.h"
#include "engine/text/Text.h"

namespace Engine {

static int CountLetters(std::string_view text) {
  int count = 0;
  for (; !text.empty(); ++count) TakeCodePoint(text);
  return count;
}

/// Where the letter begins, in bytes.
static size_t PlaceOf(std::string_view text, int letter) {
  // A count below 1 gives 0, and one past the end gives the full length; Erase relies on both.
  auto rest = text;
  while (letter-- > 0 && !rest.empty()) TakeCodePoint(rest);
  return text.size() - rest.size();
}

void InputField::SetParts(Link<Text> label, Link<Node> placeholder, Link<Node> caret) {
  _label = label;
  _placeholder = placeholder;
  _caretMark = caret;
  Show();
}

// ---- the text

std::string InputField::Allowed(std::string_view text, int room) const {
  std::string allowed;
  while (!text.empty()) {
    auto letter = TakeCodePoint(text);
    bool isShown = letter >= ' ' && letter != 0x7F && (letter < 0x80 || letter > 0x9F);
    // Room is checked last, so only letters that pass use it up: with digits only and room for 2,
    // "a12b3" becomes "12".
    if (!isShown || (_digitsOnly && (letter < '0' || letter > '9')) || room-- <= 0) continue;
    AppendCodePoint(allowed, letter);
  }
  return allowed;
}

void InputField::SetContentSilently(std::string text) {
  _content = Allowed(text, _limit > 0 ? _limit : INT32_MAX);
  // A shorter text may end before the old caret.
  _caret = std::min(_caret, CountLetters(_content));
  Show();
}

void InputField::SetContent(std::string text) {
  auto before = _content;
  SetContentSilently(std::move(text));
  if (_content != before) Changed(_content);
}

void InputField::Type(const std::string& typed) {
  auto added = Allowed(typed, _limit > 0 ? _limit - CountLetters(_content) : INT32_MAX);
  if (added.empty()) return;
  auto text = _content;
  text.insert(PlaceOf(text, _caret), added);
  int caret = _caret + CountLetters(added);
  // Has to be stored before SetCaret, which clamps to the length of the content.
  _content = std::move(text);
  SetCaret(caret);
  Changed(_content);
}

void InputField::Erase(int from) {
  size_t begin = PlaceOf(_content, from), end = PlaceOf(_content, from + 1);
  // Covers Backspace at the start, which asks for -1, and Delete at the end, where both places are
  // equal.
  if (from < 0 || begin == end) return;
  _content.erase(begin, end - begin);
  SetCaret(from);
  Changed(_content);
}

void InputField::Press(Key key) {
  switch (key) {
    case Key::Backspace: return Erase(_caret - 1);
    case Key::Delete: return Erase(_caret);
    case Key::Left: return SetCaret(_caret - 1);
    case Key::Right: return SetCaret(_caret + 1);
    case Key::Home: return SetCaret(0);
    case Key::End: return MoveCaretToEnd();
    case Key::Submit: {
      // A listener of Submitted may destroy this field or move the selection, so the node is held
      // by a link and checked again afterwards.
      Link<Node> node = OwnerLink();
      Submitted(_content);
      if (node && Input::Current().Selected() == node.Get()) Input::Current().Select(nullptr);
      return;
    }
    case Key::Back: return;
  }
}

void InputField::SetCaret(int position) {
  _caret = std::clamp(position, 0, CountLetters(_content));
  Show();
}

// ---- the keyboard

void InputField::Focus() {
  if (CanBeUsed()) Input::Current().Select(&Owner());
}

void InputField::OnPointerClick(PointerEvent& event) {
  if (!CanBeUsed()) return;
  Focus();
  auto point = _label ? ScreenToLocal(_label->Owner(), event.Position, event.SeenThrough.Get()) : std::nullopt;
  if (!point) return MoveCaretToEnd();
  auto& letters = _label->Characters();
  // The caret goes before the first letter whose middle lies right of the click, or behind the
  // last one if there is none.
  auto after = std::ranges::find_if(letters, [&](auto& letter) { return point->x < letter.Place.Center().x; });
  SetCaret(_content.empty() ? 0 : int(after - letters.begin()));
}

void InputField::OnSelected() {
  auto& input = Input::Current();
  // Set before the blinking starts, as Show hides the caret mark of a field without focus.
  _focused = true;
  _typing = input.Typed.Subscribe(this, &InputField::Type);
  _pressing = input.KeyPressed.Subscribe(this, &InputField::Press);
  Device().ShowKeyboard(true);
  BlinkAsync().Forget();
  Entered();
}

void InputField::OnDeselected() {
  _focused = false;
  // Makes a running BlinkAsync stop when it next wakes, before it touches the caret mark again.
  ++_blinks;
  _typing.Dispose();
  _pressing.Dispose();
  Device().ShowKeyboard(false);
  Show();
  Left();
}

void InputField::OnEnabled() {
  Selectable::OnEnabled();
  Show();
}

void InputField::OnDisabled() {
  Selectable::OnDisabled();
  if (_focused && Input::Exists()) Input::Current().Select(nullptr);
}

void InputField::OnFieldsApplied() {
  Selectable::OnFieldsApplied();
  // Sends the loaded text through the same limits as typed text, without raising Changed.
  SetContentSilently(_content);
}

void InputField::Show() {
  if (_placeholder) _placeholder->SetActive(_content.empty());
  if (_label) {
    // Typed tags such as <b> are to be seen as letters, which also keeps the label's letters in
    // step with the caret.
    _label->SetTags(false);
    _label->Set(_content);
  }
  if (!_caretMark) return;
  _caretMark->SetActive(_focused);
  if (!_focused || !_label) return;
  auto& letters = _label->Characters();
  auto bounds = _label->Owner().Bounds();
  float x = bounds.Min.x;
  // Caret 3 stands at the right edge of letters[2]. At 0 it takes the left edge of the first
  // letter, and without letters that of the label.
  if (_caret > 0 && _caret <= int(letters.size())) {
    x = letters[size_t(_caret) - 1].Place.Max.x;
  } else if (!letters.empty()) {
    x = letters[0].Place.Min.x;
  }
  vec3 place = _caretMark->WorldPosition();
  // Only moves along the line: the height goes into the label's space and back unchanged.
  _caretMark->SetWorldPosition(_label->Owner().ToWorld({x, _label->Owner().ToLocal(place).y, 0}));
}

Task<> InputField::BlinkAsync() {
  constexpr double kShown = 0.5;  // seconds, and as long unseen
  auto destroyed = Destroyed();
  // Each run keeps its own number. If the field is left and selected again within one wait, the
  // old run finds a newer number and ends, so two never blink at once.
  for (int mine = ++_blinks;;) {
    Show();
    co_await Delay(kShown, destroyed, Clock::Unscaled);
    if (mine != _blinks) co_return;
    if (_caretMark) _caretMark->SetActive(false);
    co_await Delay(kShown, destroyed, Clock::Unscaled);
    if (mine != _blinks) co_return;
  }
}

void InputField::Describe(Fields<InputField>& f) {
  f.Base<Selectable>();
  f("content", &InputField::_content);
  f("limit", &InputField::_limit);
  f("digitsOnly", &InputField::_digitsOnly);
  f("label", &InputField::_label);
  f("placeholder", &InputField::_placeholder);
  f("caret", &InputField::_caretMark);
}

}  // namespace Engine
