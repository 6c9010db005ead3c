#pragma once
#include "base/Event.h"
#include "engine/scene/Node.h"

namespace Engine {

/// The numbers are those that the game's data uses.
enum class ScreenOrientation { Portrait = 1, PortraitUpsideDown = 2, LandscapeLeft = 3, LandscapeRight = 4 };

/// What the player looks at, in pixels with the origin in the lower left corner. There is always a size, also without
/// a window: cameras and canvases reckon with it.
namespace Screen {
vec2 Size();
void SetSize(vec2 size);  ///< the window does it; tests may
mat4 Projection();        ///< of what lies on the screen itself
Rect SafeArea();          ///< without rounded corners and camera holes
void SetSafeArea(Rect area);
ScreenOrientation Orientation();  ///< how the device is held
extern Event<> Resized;           ///< size or safe area
}  // namespace Screen

}  // namespace Engine
