#pragma once
#include "common/scene/RectPresets.h"
#include "engine/text/Text.h"
#include "engine/ui/Image.h"
#include "tutorials/core/views/TutorialView.h"

namespace Common::Tutorial {

class TutorialTextView : public TutorialView {
 public:
  Engine::Text& Text() const { return *_tutorialText; }
  /// Zero: as large as the words are, which then break only where the text says so.
  void SetRectSize(Engine::vec2 rectSize);
  /// Lessons give their spacings for wide, loose letters; the template says how much of them its font needs.
  void SetSpacing(float line, float word) { _tutorialText->SetSpacing(line * _spacingShare, word * _spacingShare); }
  /// The point of the text's rectangle that lies at the view's origin.
  void SetPivot(PivotPreset preset) { Common::SetPivot(_tutorialText->Owner(), preset); }
  void SetPivotOnly(PivotPreset preset) { Common::SetPivotOnly(_tutorialText->Owner(), preset); }
  static void Describe(Fields<TutorialTextView>& f);

 private:
  Engine::Link<Engine::Text> _tutorialText;
  float _spacingShare = 1;
};

class TutorialTextWithImageView : public TutorialView {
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

/// A line of text on the board itself.
class TutorialPlayfieldTextWithGlowView : public TutorialView {
 public:
  Engine::Text& Text() const { return *_tutorialText; }
  /// In tens of board units.
  void SetRectSize(Engine::vec2 rectSize) { _tutorialText->Owner().SetSize(rectSize * 10.f); }
  void SetGlowScale(Engine::vec3 targetScale) { _glowTransform->SetScale(targetScale); }
  static void Describe(Fields<TutorialPlayfieldTextWithGlowView>& f);

 private:
  Engine::Link<Engine::Text> _tutorialText;
  Engine::Link<Engine::Node> _glowTransform;
};

}  // namespace Common::Tutorial
