#pragma once
#include <string>

#include "base/Event.h"
#include "engine/input/Pointer.h"

namespace Engine {

/// Keys that the game knows. Back is the device's back key; on a desktop that is Escape.
enum class Key { Back, Submit, Backspace, Delete, Left, Right, Home, End };

/// Fingers, mouse and keys. The window or a test feeds it at any time; what came is worked off at the start of the next
/// frame, before all updates.
class Input {
 public:
  Input();
  ~Input();
  Input(const Input&) = delete;
  static Input& Current();
  static bool Exists();

  // ---- fed from outside
  void PointerDown(vec2 screen, int finger = 0);
  void PointerMove(vec2 screen, int finger = 0);
  void PointerUp(vec2 screen, int finger = 0);
  void Wheel(vec2 screen, vec2 steps);
  void KeyDown(Key key);
  void TextTyped(std::string utf8);
  /// Down and up within one frame.
  void Tap(vec2 screen);
  /// Ends every press and drag without a click, as when the game goes to the background.
  void CancelPointers();

  // ---- asked by the game
  bool WentDown(Key key) const;  ///< in this frame
  /// For a handler of KeyPressed that covers everything else: WentDown no longer tells of the key.
  void Swallow(Key key) { std::erase(_keysDown, key); }
  bool IsPointerDown(int finger = 0) const;
  vec2 PointerPosition(int finger = 0) const;

  bool IsMultiTouch = false;  ///< else only the first finger counts
  float DragThreshold = 10;   ///< how far a pointer goes, in pixels, before a press becomes a drag

  /// What the keyboard works on; only one thing at a time.
  Node* Selected() const { return _selected.Get(); }
  void Select(Node* node);

  Event<PointerEvent&> PointerPressed;         ///< every press, before the scene hears of it
  Event<PointerEvent&> PointerDragged;         ///< every move of a pointer that is down
  Event<PointerEvent&, bool> PointerReleased;  ///< true: it was cancelled, not lifted
  Event<PointerEvent&> WheelTurned;
  Event<const std::string&> Typed;
  Event<Key> KeyPressed;

 private:
  struct Raw;
  struct Pointer;
  void Work();
  void Handle(const Raw& raw);
  void Press(Pointer& pointer);
  void Move(Pointer& pointer);
  void Release(Pointer& pointer, bool mayClick);
  void MoveOver(Pointer& pointer, Node* node);
  void Look(Pointer& pointer);
  Pointer* FindPointer(int finger) const;

  std::vector<Raw> _raw;
  std::vector<std::unique_ptr<Pointer>> _pointers;
  std::vector<Key> _keysDown;
  Link<Node> _selected;
  Subscription _working;
};

// ---- what code does in place of a player

/// A whole click: down, up and click, as a pointer in the middle of the node would do.
void Click(Node& node);
/// What the confirming key does: buttons are clicked and show it.
void Submit(Node& node);

}  // namespace Engine
