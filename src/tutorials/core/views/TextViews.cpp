/*
 * Fits pieces of cloth to the words on them. The size comes either from the lesson or from
 * measuring the text, so text, font and spacing must be set before the size. The label with an
 * image only fills its parts and hides the one that has no words.
 */
#include "tutorials/core/views/TextViews.h"

namespace Common::Tutorial {
using Engine::vec2;

void TutorialLabelView::Describe(Fields<TutorialLabelView>& f) { f("_cloth", &TutorialLabelView::_cloth); }

void TutorialTextView::Describe(Fields<TutorialTextView>& f) {
  f.Base<TutorialLabelView>();
  f("_tutorialText", &TutorialTextView::_tutorialText);
  f("_spacingShare", &TutorialTextView::_spacingShare);
  f("_longestLine", &TutorialTextView::_longestLine);
  f("_margin", &TutorialTextView::_margin);
}

void TutorialTextView::SetRectSize(vec2 rectSize) {
  if (rectSize == vec2(0)) rectSize = SizeOfWords();
  _tutorialText->Owner().SetSize(rectSize);
  Cloth().SetSize(rectSize + 2.f * _margin);
}

/// The narrowest rectangle in which the words take no more lines than they need.
vec2 TutorialTextView::SizeOfWords() const {
  constexpr int kSteps = 8;
  auto size = _tutorialText->PreferredSize(_longestLine);
  float tooNarrow = 0;
  // Halves the range between a width that needs more lines and one that doesn't. From 600, it
  // tries 300; if that is taller, 450 comes next. Eight steps narrow the range to about 2.
  for (int step = 0; step < kSteps; ++step) {
    float width = (tooNarrow + size.x) / 2;
    auto tried = _tutorialText->PreferredSize(width);
    (tried.y > size.y ? tooNarrow : size.x) = width;
  }
  // The width is the last one that kept the height, so the words still fit.
  return size;
}

void TutorialTextWithImageView::Describe(Fields<TutorialTextWithImageView>& f) {
  f.Base<TutorialLabelView>();
  f("_tutorialTopLeftText", &TutorialTextWithImageView::_tutorialTopLeftText);
  f("_tutorialTopRightText", &TutorialTextWithImageView::_tutorialTopRightText);
  f("_tutorialBottomText", &TutorialTextWithImageView::_tutorialBottomText);
  f("_image", &TutorialTextWithImageView::_image);
}

void TutorialTextWithImageView::SetText(std::string topLeftText, std::string topRightText, std::string bottomText) {
  // Has to come before the texts are moved away below, after which the string may be empty.
  _tutorialTopRightText->Owner().SetActive(!topRightText.empty());
  _tutorialTopLeftText->Set(std::move(topLeftText));
  _tutorialTopRightText->Set(std::move(topRightText));
  _tutorialBottomText->Set(std::move(bottomText));
}

void TutorialTextWithImageView::SetFontSize(float fontSize) {
  _tutorialTopLeftText->SetFontSize(fontSize);
  _tutorialBottomText->SetFontSize(fontSize);
}

void TutorialPlayfieldTextWithGlowView::Describe(Fields<TutorialPlayfieldTextWithGlowView>& f) {
  f.Base<TutorialLabelView>();
  f("_tutorialText", &TutorialPlayfieldTextWithGlowView::_tutorialText);
}

void TutorialPlayfieldTextWithGlowView::SetGlowScale(Engine::vec3 targetScale) {
  constexpr vec2 kSeam(104, 76);
  // The seam is scaled too: words of 300 by 50 get a cloth of 404 by 126 at scale 1, and 808 by
  // 252 at 2.
  Cloth().SetSize((_tutorialText->PreferredSize() + kSeam) * vec2(targetScale));
}

}  // namespace Common::Tutorial
