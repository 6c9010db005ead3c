/*
 * Keeps the size and safe area of the screen in variables of this file and calls Resized after
 * either has changed.
 */
#include "engine/graphics/Screen.h"

#include <glm/gtc/matrix_transform.hpp>

namespace Engine {

static vec2 gSize{1280, 720};
static std::optional<Rect> gSafeArea;
Event<> Screen::Resized;

vec2 Screen::Size() { return gSize; }

mat4 Screen::Projection() { return glm::ortho(0.f, gSize.x, 0.f, gSize.y, -1e5f, 1e5f); }

void Screen::SetSize(vec2 size) {
  if (size == gSize) return;
  gSize = size;
  // The old area was measured for the old size. A new one has to be set after the size, or it is
  // lost here.
  gSafeArea.reset();
  Resized();
}

Rect Screen::SafeArea() { return gSafeArea.value_or(Rect{vec2(0), gSize}); }

void Screen::SetSafeArea(Rect area) {
  gSafeArea = area;
  Resized();
}

// A desktop's screen isn't turned: its shape decides.
ScreenOrientation Screen::Orientation() {
  return gSize.x >= gSize.y ? ScreenOrientation::LandscapeLeft : ScreenOrientation::Portrait;
}

}  // namespace Engine
