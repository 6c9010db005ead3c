/*
 * Shows the challenge as slots with a label, and plays its changes through animator triggers. The
 * meter turns the progress number into a done or open state for each slot. The slots and the text
 * remember their last state, so a trigger is set only when that state flips.
 */
#include "playfield/hooks/glade/GoldenGladeMeterView.h"

#include "engine/motion/Animator.h"
#include "engine/ui/Image.h"

namespace Features::Playfield::Views {

void GoldenGladeMeterElementView::Describe(Fields<GoldenGladeMeterElementView>& f) {
  f("_animator", &GoldenGladeMeterElementView::_animator);
  f("_faceImage", &GoldenGladeMeterElementView::_faceImage);
  f("_colorImage", &GoldenGladeMeterElementView::_colorImage);
  f("_arrow", &GoldenGladeMeterElementView::_arrow);
}

void GoldenGladeMeterElementView::SetChallengeImage(const Engine::Sprite& face, const Engine::Sprite& color,
                                                    bool hasArrow) {
  // A slot may lack a face or a colour, and the image without a sprite is switched off.
  for (auto& [image, sprite] : {std::pair(_faceImage, face), std::pair(_colorImage, color)}) {
    image->SetPicture(sprite);
    image->Owner().SetActive(bool(sprite));
  }
  _arrow->SetActive(hasArrow);
}

void GoldenGladeMeterElementView::SetCompleted(bool isCompleted) {
  // Stores the new state and compares it with the old one, so repeated updates don't restart the
  // animation.
  if (std::exchange(_isCompleted, isCompleted) != isCompleted)
    _animator->SetTrigger(isCompleted ? "SlotCompleted" : "Reset");
}

void GoldenGladeMeterView::Describe(Fields<GoldenGladeMeterView>& f) {
  f("_challengePanel", &GoldenGladeMeterView::_challengePanel);
  f("_levelLabel", &GoldenGladeMeterView::_levelLabel);
  f("_streakLabel", &GoldenGladeMeterView::_streakLabel);
  f("_animator", &GoldenGladeMeterView::_animator);
  f("_textAnimator", &GoldenGladeMeterView::_textAnimator);
}

void GoldenGladeMeterView::SetStreak(bool isStreak) {
  _levelLabel->SetActive(!isStreak);
  _streakLabel->SetActive(isStreak);
}

void GoldenGladeMeterView::ShowGladeMeter() { _animator->SetTrigger("ShowGladeMeter"); }

void GoldenGladeMeterView::UpdateChallenges(int progress) {
  // Has to be worked out before the loop below uses up the number.
  bool isDone = progress == std::ssize(_slots);
  if (std::exchange(_isTextShown, isDone) != isDone) _textAnimator->SetTrigger(isDone ? "ShowText" : "ResetText");
  // With a progress of 2 and three slots the comparison sees 2, 1 and 0, so the first two are
  // completed. A lower progress resets the slots beyond it.
  for (auto& slot : _slots) slot->SetCompleted(progress-- > 0);
}

}  // namespace Features::Playfield::Views
