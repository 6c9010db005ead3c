#pragma once
#include <cstdint>
#include <vector>

#include "engine/scene/Node.h"

union SDL_Event;

namespace Engine {
class Input;
class Window;

/// Hands on what the system sends to the window: touches and keys to the input, the rest to Lifecycle and window.
class WindowEvents {
 public:
  WindowEvents(Window& window, Input& input);
  bool Take();  ///< whether anything has come
  /// Whether the window has lost its picture since the last call.
  bool TakeExposed() { return std::exchange(_exposed, false); }
  /// Sleeps until something comes, or for a moment.
  static void WaitForNext();

 private:
  void Handle(const SDL_Event& event);
  void HandleWindow(const SDL_Event& event);
  int NumberOf(std::int64_t finger);
  vec2 ToPixels(float x, float y, bool isShare) const;

  bool _exposed = false;
  Window& _window;
  Input& _input;
  std::vector<std::int64_t> _fingers;  // what the system calls the finger of this number; -1: free
};

}  // namespace Engine
