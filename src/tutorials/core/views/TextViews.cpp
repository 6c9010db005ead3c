#include "tutorials/core/views/TextViews.h"

#include "engine/ui/Fitters.h"

namespace Common::Tutorial {

void TutorialTextView::Describe(Fields<TutorialTextView>& f) {
  f("_tutorialText", &TutorialTextView::_tutorialText);
  f("_spacingShare", &TutorialTextView::_spacingShare);
}

void TutorialTextView::SetRectSize(Engine::vec2 rectSize) {
  bool fitsContent = rectSize == Engine::vec2(0);
  auto& box = _tutorialText->Owner();
  box.SetSize(rectSize);
  box.Get<Engine::ContentSizeFitter>()->SetEnabled(fitsContent);
  _tutorialText->SetWraps(!fitsContent);
}

void TutorialTextWithImageView::Describe(Fields<TutorialTextWithImageView>& f) {
  f("_tutorialTopLeftText", &TutorialTextWithImageView::_tutorialTopLeftText);
  f("_tutorialTopRightText", &TutorialTextWithImageView::_tutorialTopRightText);
  f("_tutorialBottomText", &TutorialTextWithImageView::_tutorialBottomText);
  f("_image", &TutorialTextWithImageView::_image);
}

void TutorialTextWithImageView::SetText(std::string topLeftText, std::string topRightText, std::string bottomText) {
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
  f("_tutorialText", &TutorialPlayfieldTextWithGlowView::_tutorialText);
  f("_glowTransform", &TutorialPlayfieldTextWithGlowView::_glowTransform);
}

}  // namespace Common::Tutorial
