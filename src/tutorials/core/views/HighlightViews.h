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

/// Darkens the screen but for one hole.
class TutorialHighlighterView : public TutorialView {
 public:
  Engine::Node& HighlightedAreaRectTransform() const { return *_highlightedAreaRectTransform; }
  void SetMaskType(TutorialHighlighterMaskType type);
  void SetMaskImageType(TutorialHighlighterMaskImageType maskImage);
  static void Describe(Fields<TutorialHighlighterView>& f);

 private:
  Engine::Link<Engine::Node> _highlightedAreaRectTransform, _circleMask;
  Engine::Link<Engine::Image> _squareMaskImage;
};

/// Darkens the screen but for the holes that are its children.
class TutorialGPURenderView : public TutorialView {
 public:
  static void Describe(Fields<TutorialGPURenderView>&) {}
};

class TutorialGPUHighlighterView : public TutorialView {
 public:
  Engine::Node& HighlightedAreaRectTransform() const { return *_highlightedAreaRectTransform; }
  static void Describe(Fields<TutorialGPUHighlighterView>& f);

 private:
  Engine::Link<Engine::Node> _highlightedAreaRectTransform;
};

/// A dark patch that makes a text readable where the screen isn't darkened.
class TutorialGlowView : public TutorialView {
 public:
  static void Describe(Fields<TutorialGlowView>&) {}
};

}  // namespace Common::Tutorial
