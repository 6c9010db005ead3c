#include "common/scene/RectPresets.h"

namespace Common {
using glm::vec2;

void SetAnchor(Engine::Node& source, AnchorPreset preset, int offsetX, int offsetY) {
  source.SetAnchoredPosition(vec2(offsetX, offsetY));
  switch (preset) {
    case AnchorPreset::VertStretchLeft: return source.SetAnchors({0, 0}, {0, 1});
    case AnchorPreset::VertStretchRight: return source.SetAnchors({1, 0}, {1, 1});
    case AnchorPreset::VertStretchCenter: return source.SetAnchors({0.5, 0}, {0.5, 1});
    case AnchorPreset::HorStretchTop: return source.SetAnchors({0, 1}, {1, 1});
    case AnchorPreset::HorStretchMiddle: return source.SetAnchors({0, 0.5}, {1, 0.5});
    case AnchorPreset::HorStretchBottom: return source.SetAnchors({0, 0}, {1, 0});
    case AnchorPreset::StretchAll: return source.SetAnchors({0, 0}, {1, 1});
    default: break;
  }
  if (preset > AnchorPreset::BottomRight) return;
  vec2 point = GetPivot(PivotPreset(preset));  // both begin with the same nine
  source.SetAnchors(point, point);
}

vec2 GetPivot(PivotPreset preset) {
  int place = int(preset);
  if (place < 0 || place > int(PivotPreset::BottomRight)) return vec2(0.5f);
  return vec2(float(place % 3) / 2, 1 - float(place / 3) / 2);
}

void SetPivotOnly(Engine::Node& source, PivotPreset preset) {
  vec2 pivot = GetPivot(preset);
  auto stands = source.ToWorld(glm::vec3((pivot - source.Pivot()) * source.Size(), 0));
  source.SetPivot(pivot);
  source.SetWorldPosition(stands);
}

}  // namespace Common
