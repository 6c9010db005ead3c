#pragma once
#include <string>

#include "engine/ui/Button.h"

namespace Engine {
class Text;

/// One line of text that the player types.
class InputField : public Selectable, public IPointerClick, public ISelected {
 public:
  Event<const std::string&> Changed;
  Event<const std::string&> Submitted;  ///< Enter, or "done" on a device's keyboard
  Event<> Selected;
  Event<> Deselected;

  const std::string& Content() const { return _text; }
  void SetContent(std::string text);
  void SetContentSilently(std::string text);  ///< without the event
  int CharacterLimit() const { return _limit; }
  void SetCharacterLimit(int limit) { _limit = limit; }  ///< 0: none
  /// Makes it what the keyboard writes into.
  void Focus();
  bool IsFocused() const { return _focused; }
  /// In characters from the start.
  int Caret() const { return _caret; }
  void SetCaret(int position);
  void MoveCaretToEnd();

  void OnPointerClick(PointerEvent& event) override;
  void OnSelected() override;
  void OnDeselected() override;
  static void Describe(Fields<InputField>& f);

 protected:
  void OnDisabled() override;
  void OnFieldsApplied() override;

 private:
  void Type(const std::string& typed);
  void Press(int key);
  void Show();
  Task<> BlinkAsync();

  std::string _text;
  int _limit = 0, _caret = 0;
  bool _focused = false;
  Link<Engine::Text> _label, _placeholder;
  Link<Node> _caretMark;
  Subscription _typing, _pressing;
};

}  // namespace Engine
