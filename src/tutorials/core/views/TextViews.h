#pragma once
#include "common/scene/RectPresets.h"
#include "engine/text/Text.h"
#include "engine/ui/Image.h"
#include "tutorials/core/views/TutorialView.h"

namespace Common::Tutorial {

/// Words on a piece of cloth. The lessons' canvas moves the cloth beside what the words speak of; the view itself stays
/// where it was placed.
class TutorialLabelView : public TutorialView {
 public:
  Engine::Node& Cloth() const { return *_cloth; }
  /// Where the middle of the cloth should lie, in the view's space.
  virtual Engine::vec2 Wish() const { return Engine::vec2(0); }
  static void Describe(Fields<TutorialLabelView>& f);

 private:
  Engine::Link<Engine::Node> _cloth;
};

class TutorialTextView : public TutorialLabelView {
 public:
  Engine::Text& Text() const { return *_tutorialText; }
  /// All that is seen of the cloth.
  Engine::Node& Patch() const { return *_tutorialText->Owner().Parent(); }
  /// Belongs after text, font size and spacing. Zero: as large as the words are, which break where the text says so and
  /// where a line would be too long.
  void SetRectSize(Engine::vec2 rectSize);
  /// Lessons give their spacings for wide, loose letters; the template says how much of them its font needs.
  void SetSpacing(float line, float word) { _tutorialText->SetSpacing(line * _spacingShare, word * _spacingShare); }
  /// The point of the cloth that should lie at the view's origin.
  void SetPivot(PivotPreset preset) { _pivot = GetPivot(preset); }
  Engine::vec2 Wish() const override { return (0.5f - _pivot) * Cloth().Size(); }
  static void Describe(Fields<TutorialTextView>& f);

 private:
  Engine::vec2 SizeOfWords() const;

  Engine::Link<Engine::Text> _tutorialText;
  float _spacingShare = 1, _longestLine = 1000;
  Engine::vec2 _margin{0};  // of the cloth around the words, on each side
  Engine::vec2 _pivot{0.5f};
};

class TutorialTextWithImageView : public TutorialLabelView {
 public:
  void SetText(std::string topLeftText, std::string topRightText, std::string bottomText);
  /// The text at the top right keeps its own.
  void SetFontSize(float fontSize);
  void SetImage(const Engine::Sprite& sprite) { _image->SetPicture(sprite); }
  static void Describe(Fields<TutorialTextWithImageView>& f);

 private:
  Engine::Link<Engine::Text> _tutorialTopLeftText, _tutorialTopRightText, _tutorialBottomText;
  Engine::Link<Engine::Image> _image;
};

/// A line of text on the board itself, where the lesson has placed it.
class TutorialPlayfieldTextWithGlowView : public TutorialLabelView {
 public:
  Engine::Text& Text() const { return *_tutorialText; }
  /// The size counts tens of board units.
  void SetRectSize(Engine::vec2 rectSize) { _tutorialText->Owner().SetSize(rectSize * 10.f); }
  /// Sets the scale of the cloth behind the words. At 1 it is as large as they are, and a seam more.
  void SetGlowScale(Engine::vec3 targetScale);
  static void Describe(Fields<TutorialPlayfieldTextWithGlowView>& f);

 private:
  Engine::Link<Engine::Text> _tutorialText;
};

}  // namespace Common::Tutorial
