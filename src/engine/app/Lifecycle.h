#pragma once
#include "base/Event.h"

namespace Engine {

/// What the system tells about the application as a whole. The window drives it, tests do so by hand. A handler of a
/// pause or of the end must have saved when it returns: afterwards the program may be ended without a word.
class Lifecycle {
 public:
  static Lifecycle& Current();

  Event<bool> PauseChanged;  ///< true: it goes to the background
  Event<bool> FocusChanged;  ///< false: something else is in front
  Event<> Quitting;          ///< always after a pause
  Event<bool&> Closing;      ///< by the player. A handler that asks first sets the flag, and calls Quit after a yes

  bool IsPaused() const { return _paused; }
  bool HasFocus() const { return _focused; }
  bool IsQuitting() const { return _quitting; }

  void SetPaused(bool paused);  ///< loses the focus first, and gets it back last
  void SetFocused(bool focused);
  void Close();
  void Quit();
  /// Makes it ready for the next test.
  void Reset() { _paused = _quitting = false, _focused = true; }

 private:
  bool _paused = false, _focused = true, _quitting = false;
};

}  // namespace Engine
