#pragma once
#include <glm/vec3.hpp>

#include "base/Event.h"

namespace Engine {
class CanvasScaler;
}

/// How large things are on screens that are wider or narrower than 16:9.
namespace Common::CanvasExtension {

inline constexpr float WideScreenRatio = 1.7786666f;  // a screen of 16:9 is not wide
float GetSurfaceRatio();                              ///< width to height
/// The same for the board, which doesn't shrink further on the widest screens.
float GetBoardRatio();
bool IsWideScreenRatio(float aspect);
/// The canvas fits the height on wide screens and the width on others, for as long as the subscription lives.
[[nodiscard]] Subscription MatchScreen(Engine::CanvasScaler& canvas);
/// Gives 1 at 4:3, less on wider screens, and nowhere more than at 5:4.
float GetScaleFactor();
/// The scale of the playfield, the same in all directions.
glm::vec3 GetPlayfieldScaleFactor();

}  // namespace Common::CanvasExtension
