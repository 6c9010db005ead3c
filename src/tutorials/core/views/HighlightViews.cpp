/*
 * Builds the dark cover with a hole in it and sets up the masks and the glow around what a lesson
 * shows. The shade makes its own mesh from the bounds of its node, so the hole follows the node's
 * size; the other views only place, resize or switch nodes they are linked to.
 */
#include "tutorials/core/views/HighlightViews.h"

#include <glm/common.hpp>
#include <numbers>

namespace Common::Tutorial {
using Engine::vec2;

void TutorialShade::Describe(Fields<TutorialShade>& f) {
  f.Base<Graphic>();
  f("_cornerRadius", &TutorialShade::_cornerRadius);
}

/// Three outlines around one another: the hole's, the end of its soft edge, and one far outside.
void TutorialShade::OnFill(Engine::MeshBuilder& mesh) {
  constexpr int kCornerPoints = 17, kPoints = 4 * kCornerPoints, kOutlines = 3;
  constexpr float kDistances[kOutlines] = {0, 6, 8000};
  constexpr vec2 kCorners[] = {{1, 1}, {-1, 1}, {-1, -1}, {1, -1}};
  auto hole = Owner().Bounds();
  // A radius beyond half a side is cut to that half. A hole of 200 by 100 with the default radius
  // gets (100, 50), which leaves no straight sides.
  vec2 half = hole.Size() / 2.f, radius = glm::min(half, vec2(_cornerRadius));
  for (int point = 0; point < kPoints; ++point) {
    int corner = point / kCornerPoints;
    // Each corner spans a quarter turn, both ends included. Points 16 and 17 both lie at 90
    // degrees but belong to different corners, and the line between them is a straight side.
    float angle = (float(corner) + float(point % kCornerPoints) / (kCornerPoints - 1)) * std::numbers::pi_v<float> / 2;
    vec2 outwards(std::cos(angle), std::sin(angle));
    vec2 edge = hole.Center() + kCorners[corner] * (half - radius) + outwards * radius;
    for (float distance : kDistances) {
      // Transparent on the hole's own outline and in full colour from the second on, which makes
      // the soft edge.
      auto color = Engine::Pack(Color() * Engine::vec4(1, 1, 1, distance > 0));
      mesh.Add({{edge + outwards * distance, 0}, Engine::MeshBuilder::kPlainUv, color, Engine::MeshBuilder::kPlain});
    }
  }
  for (int point = 0; point < kPoints; ++point) {
    for (int outline = 0; outline + 1 < kOutlines; ++outline) {
      // The last point joins the first: for point 67 and outline 1, here is 202 and next is 1.
      int here = point * kOutlines + outline, next = (point + 1) % kPoints * kOutlines + outline;
      mesh.Triangle(here, here + 1, next + 1);
      mesh.Triangle(here, next + 1, next);
    }
  }
}

void TutorialHoleView::Describe(Fields<TutorialHoleView>& f) {
  f("_highlightedAreaRectTransform", &TutorialHoleView::_highlightedAreaRectTransform);
}

void TutorialGlowView::Surround(const Engine::Rect& area) {
  Owner().SetWorldPosition({area.Center(), 0});
  // The size is set in the node's own units: at a world scale of 0.5, an area 200 wide needs 400.
  Owner().SetSize(area.Size() / vec2(Owner().WorldScale()));
}

void TutorialHighlighterView::Describe(Fields<TutorialHighlighterView>& f) {
  f.Base<TutorialHoleView>();
  f("_circleMask", &TutorialHighlighterView::_circleMask);
  f("_squareMaskImage", &TutorialHighlighterView::_squareMaskImage);
}

void TutorialHighlighterView::SetMaskType(TutorialHighlighterMaskType type) {
  _circleMask->SetActive(type == TutorialHighlighterMaskType::Circle);
  _squareMaskImage->Owner().SetActive(type == TutorialHighlighterMaskType::Square);
}

void TutorialHighlighterView::SetMaskImageType(TutorialHighlighterMaskImageType maskImage) {
  bool isTiled = maskImage == TutorialHighlighterMaskImageType::Tiled;
  _squareMaskImage->SetDrawMode(isTiled ? Engine::Image::Mode::Tiled : Engine::Image::Mode::Simple);
}

}  // namespace Common::Tutorial
