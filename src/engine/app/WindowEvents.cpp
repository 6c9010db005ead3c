/*
 * Translates SDL's events into calls on Input, Window and Lifecycle. Take empties the queue and
 * sends each event through Handle, which passes those of the window on to HandleWindow. Positions
 * go through ToPixels and come out in pixels from the lower left corner; SDL's finger ids go
 * through NumberOf and become small numbers that are used again. WaitForNext only sleeps and
 * leaves the event for the next Take.
 */
#include "engine/app/WindowEvents.h"

#include <SDL2/SDL.h>

#include "engine/app/Lifecycle.h"
#include "engine/device/Device.h"
#include "engine/graphics/Screen.h"
#include "engine/graphics/Window.h"
#include "engine/input/Input.h"

namespace Engine {

WindowEvents::WindowEvents(Window& window, Input& input) : _window(window), _input(input) {
  // Each touch is told once, as what it is.
  SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
  SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
  // Otherwise closing the window would also send SDL_QUIT, which quits at once, and a Closing
  // handler could not ask first.
  SDL_SetHint(SDL_HINT_QUIT_ON_LAST_WINDOW_CLOSE, "0");

  auto& device = Device();
  device.ShowKeyboard = [](bool show) { show ? SDL_StartTextInput() : SDL_StopTextInput(); };
  float dotsPerInch = 0;
  if (SDL_GetDisplayDPI(0, &dotsPerInch, nullptr, nullptr) == 0 && dotsPerInch > 0) {
    constexpr float kShake = 0.06f;  // inches that a finger moves while it only taps
    device.Facts.DotsPerInch = dotsPerInch;
    // Only ever raises the threshold: at 400 dots per inch it becomes at least 400 * 0.06 = 24
    // pixels.
    input.DragThreshold = std::max(input.DragThreshold, dotsPerInch * kShake);
  }
}

bool WindowEvents::Take() {
  bool any = false;
  for (SDL_Event event; SDL_PollEvent(&event); any = true) Handle(event);
  return any;
}

void WindowEvents::WaitForNext() {
  constexpr int kMilliseconds = 100;
  // With nullptr SDL leaves the event in its queue, so the next Take still gets it.
  SDL_WaitEventTimeout(nullptr, kMilliseconds);
}

int WindowEvents::NumberOf(std::int64_t finger) {
  auto found = std::ranges::find(_fingers, finger);
  // An unknown finger takes the first free number, and the list grows only when none is free. With
  // fingers 0 and 1 down, lifting 0 frees that number for the next finger, while the other one
  // stays 1.
  if (found == _fingers.end()) found = std::ranges::find(_fingers, -1);
  if (found == _fingers.end()) found = _fingers.insert(found, finger);
  *found = finger;
  return int(found - _fingers.begin());
}

// The system counts from the upper left corner, and a mouse in points of the window.
vec2 WindowEvents::ToPixels(float x, float y, bool isShare) const {
  // Fingers come as shares from 0 to 1 and need no division. A mouse at (200, 150) in a window of
  // 800x600 points, on a screen of 1600x1200 pixels, gives 0.25 and 1 - 0.25, so (400, 900).
  vec2 whole(1);
  if (!isShare) {
    int width = 1, height = 1;
    SDL_GetWindowSize(SDL_GL_GetCurrentWindow(), &width, &height);
    whole = vec2(std::max(1, width), std::max(1, height));
  }
  return Screen::Size() * vec2(x / whole.x, 1 - y / whole.y);
}

static std::optional<Key> KeyOf(SDL_Keycode code) {
  switch (code) {
    case SDLK_ESCAPE:
    case SDLK_AC_BACK: return Key::Back;
    case SDLK_RETURN:
    case SDLK_KP_ENTER: return Key::Submit;
    case SDLK_BACKSPACE: return Key::Backspace;
    case SDLK_DELETE: return Key::Delete;
    case SDLK_LEFT: return Key::Left;
    case SDLK_RIGHT: return Key::Right;
    case SDLK_HOME: return Key::Home;
    case SDLK_END: return Key::End;
    default: return std::nullopt;
  }
}

static bool IsFullScreenKey(const SDL_Keysym& key) {
  return key.sym == SDLK_F11 || (key.sym == SDLK_RETURN && key.mod & KMOD_ALT);
}

void WindowEvents::Handle(const SDL_Event& event) {
  auto& lifecycle = Lifecycle::Current();
  auto finger = [&] { return ToPixels(event.tfinger.x, event.tfinger.y, true); };
  switch (event.type) {
    case SDL_QUIT:
    case SDL_APP_TERMINATING: return lifecycle.Quit();
    case SDL_APP_WILLENTERBACKGROUND: return lifecycle.SetPaused(true);
    case SDL_APP_DIDENTERFOREGROUND: return lifecycle.SetPaused(false);
    case SDL_WINDOWEVENT: return HandleWindow(event);

    case SDL_MOUSEBUTTONDOWN:
      if (event.button.button == SDL_BUTTON_LEFT) {
        _input.PointerDown(ToPixels(float(event.button.x), float(event.button.y), false));
      }
      return;
    case SDL_MOUSEBUTTONUP:
      if (event.button.button == SDL_BUTTON_LEFT) {
        _input.PointerUp(ToPixels(float(event.button.x), float(event.button.y), false));
      }
      return;
    case SDL_MOUSEMOTION: return _input.PointerMove(ToPixels(float(event.motion.x), float(event.motion.y), false));
    case SDL_MOUSEWHEEL: return _input.Wheel(_input.PointerPosition(), {event.wheel.preciseX, event.wheel.preciseY});
    case SDL_FINGERDOWN: return _input.PointerDown(finger(), NumberOf(event.tfinger.fingerId));
    case SDL_FINGERMOTION: return _input.PointerMove(finger(), NumberOf(event.tfinger.fingerId));
    case SDL_FINGERUP: {
      int number = NumberOf(event.tfinger.fingerId);
      // Frees the number for the next finger; PointerUp still gets it from the local copy.
      _fingers[number] = -1;
      return _input.PointerUp(finger(), number);
    }
    case SDL_KEYDOWN:
      // Asked before KeyOf, which would make a Submit of Alt+Return. Repeats are swallowed as
      // well, or a held key would switch back and forth.
      if (IsFullScreenKey(event.key.keysym)) {
        if (!event.key.repeat) _window.ToggleFullScreen();
        return;
      }
      if (auto key = KeyOf(event.key.keysym.sym)) _input.KeyDown(*key);
      return;
    case SDL_TEXTINPUT: return _input.TextTyped(event.text.text);
    default: return;
  }
}

void WindowEvents::HandleWindow(const SDL_Event& event) {
  auto& lifecycle = Lifecycle::Current();
  switch (event.window.event) {
    case SDL_WINDOWEVENT_SIZE_CHANGED:
      return _window.Resize(vec2(float(event.window.data1), float(event.window.data2)));
    case SDL_WINDOWEVENT_EXPOSED: _exposed = true; return;
    case SDL_WINDOWEVENT_CLOSE: return lifecycle.Close();
    case SDL_WINDOWEVENT_FOCUS_GAINED: return lifecycle.SetFocused(true);
    // The lift of a finger or button may never arrive once something else is in front, so touches
    // are cancelled before the handlers hear of the lost focus.
    case SDL_WINDOWEVENT_FOCUS_LOST: _input.CancelPointers(); return lifecycle.SetFocused(false);
    case SDL_WINDOWEVENT_HIDDEN:
    case SDL_WINDOWEVENT_MINIMIZED: return lifecycle.SetPaused(true);
    case SDL_WINDOWEVENT_SHOWN:
    case SDL_WINDOWEVENT_RESTORED:
      // SetPaused(false) also gives the focus back, so without this check a window that is merely
      // shown would claim a focus it may not have.
      if (lifecycle.IsPaused()) lifecycle.SetPaused(false);
      return;
    default: return;
  }
}

}  // namespace Engine
