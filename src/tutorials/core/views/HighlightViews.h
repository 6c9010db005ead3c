#pragma once
#include "engine/ui/Image.h"
#include "tutorials/core/views/TutorialView.h"

namespace Common::Tutorial {

enum class TutorialHighlighterMaskType { Circle, Square };
enum class TutorialHighlighterMaskImageType { Simple, Tiled };

/// Covers everything around the rectangle of its node, far beyond any screen.
class TutorialShade : public Engine::Graphic {
 public:
  static void Describe(Fields<TutorialShade>& f);

 protected:
  void OnFill(Engine::MeshBuilder& mesh) override;

 private:
  float _cornerRadius = 1e6;  // of the hole; beyond half its sides the hole is an ellipse
};

/// Has a hole in the dark, which shrinks onto what a lesson shows.
class TutorialHoleView : public TutorialView {
 public:
  Engine::Node& HighlightedAreaRectTransform() const { return *_highlightedAreaRectTransform; }
  /// In the space of the hole's parent, which goes along with the screen. None before it shrinks.
  struct Goal {
    Engine::vec2 Middle{0}, Size{0};
  };
  std::optional<Goal> ShrinksTo;
  static void Describe(Fields<TutorialHoleView>& f);

 private:
  Engine::Link<Engine::Node> _highlightedAreaRectTransform;
};

/// Darkens the screen but for one hole.
class TutorialHighlighterView : public TutorialHoleView {
 public:
  void SetMaskType(TutorialHighlighterMaskType type);
  void SetMaskImageType(TutorialHighlighterMaskImageType maskImage);
  static void Describe(Fields<TutorialHighlighterView>& f);

 private:
  Engine::Link<Engine::Node> _circleMask;
  Engine::Link<Engine::Image> _squareMaskImage;
};

/// Darkens the screen but for the holes that are its children.
class TutorialGPURenderView : public TutorialView {
 public:
  static void Describe(Fields<TutorialGPURenderView>&) {}
};

class TutorialGPUHighlighterView : public TutorialHoleView {
 public:
  static void Describe(Fields<TutorialGPUHighlighterView>& f) { f.Base<TutorialHoleView>(); }
};

/// A seam around what a lesson shows where the screen isn't darkened.
class TutorialGlowView : public TutorialView {
 public:
  /// An area of the screen.
  void Surround(const Engine::Rect& area);
  static void Describe(Fields<TutorialGlowView>&) {}
};

}  // namespace Common::Tutorial
