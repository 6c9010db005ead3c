#pragma once
#include "engine/scene/Node.h"

// Usual places of rectangles in their parents, and of their own centres.

namespace Common {

enum class AnchorPreset {
  TopLeft,
  TopCenter,
  TopRight,
  MiddleLeft,
  MiddleCenter,
  MiddleRight,
  BottomLeft,
  BottomCenter,
  BottomRight,
  VertStretchLeft,
  VertStretchRight,
  VertStretchCenter,
  HorStretchTop,
  HorStretchMiddle,
  HorStretchBottom,
  StretchAll,
};
void SetAnchor(Engine::Node& source, AnchorPreset preset, int offsetX = 0, int offsetY = 0);

enum class PivotPreset {
  TopLeft,
  TopCenter,
  TopRight,
  MiddleLeft,
  MiddleCenter,
  MiddleRight,
  BottomLeft,
  BottomCenter,
  BottomRight,
};
glm::vec2 GetPivot(PivotPreset preset);
/// The rectangle moves: its new pivot stands where the old one stood.
inline void SetPivot(Engine::Node& source, PivotPreset preset) { source.SetPivot(GetPivot(preset)); }
/// The rectangle stays where it is.
void SetPivotOnly(Engine::Node& source, PivotPreset preset);

}  // namespace Common
