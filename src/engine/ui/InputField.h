#pragma once
#include <string>

#include "engine/ui/Button.h"

namespace Engine {
class Text;
enum class Key;

/// One line of text that the player types.
class InputField : public Selectable, public IPointerClick, public ISelected {
 public:
  Event<const std::string&> Changed;
  Event<const std::string&> Submitted;  ///< Enter, or "done" on a device's keyboard; then it is left
  Event<> Entered;                      ///< the keyboard writes here from now on
  Event<> Left;

  /// What shows the text, what is seen without one, and what stands at the caret.
  void SetParts(Link<Text> label, Link<Node> placeholder, Link<Node> caret);

  const std::string& Content() const { return _content; }
  void SetContent(std::string text);
  void SetContentSilently(std::string text);  ///< without the event
  /// How many characters there may be; 0: any number.
  void SetLimit(int characters) { _limit = characters; }

  /// Opens the keyboard.
  void Focus();
  bool IsFocused() const { return _focused; }
  int Caret() const { return _caret; }  ///< characters before it
  void SetCaret(int position);
  void MoveCaretToEnd() { SetCaret(INT32_MAX); }

  void OnPointerClick(PointerEvent& event) override;
  void OnSelected() override;
  void OnDeselected() override;
  static void Describe(Fields<InputField>& f);

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
  void OnFieldsApplied() override;

 private:
  std::string Allowed(std::string_view text, int room) const;
  void Type(const std::string& typed);
  void Press(Key key);
  void Erase(int from);
  void Show();
  Task<> BlinkAsync();

  std::string _content;
  int _limit = 0, _caret = 0;
  bool _digitsOnly = false, _focused = false;
  Link<Text> _label;
  Link<Node> _placeholder, _caretMark;  // either may be missing
  int _blinks = 0;                      // counts them: the last one counts
  Subscription _typing, _pressing;
};

}  // namespace Engine
