/*
 * Shows a lesson's words in three forms: plain, around a picture, and with a glow. A configuration
 * carries what initialization writes into the view, and running then reveals it. Running ends once
 * the words are in sight and doesn't wait for the player.
 */
#pragma once
#include "tutorials/core/TutorialAction.h"
#include "tutorials/core/views/TextViews.h"

// The texts of all configurations are in the player's language already. Alignments are those of Engine::TextAlign.

namespace Common::Tutorial {

struct TutorialTextActionConfig {
  Engine::Link<Engine::Node> TargetTransform;
  Engine::vec2 TargetPosition{0};
  Engine::vec2 RectSize{0};  ///< zero: as large as the words
  std::string Text;
  float FontSize = 58;
  // A horizontal and a vertical flag joined with |.
  int TextAlignmentOptions = Engine::TextAlign::Center | Engine::TextAlign::Middle;
  float LineSpacing = 0, WordSpacing = 30;
  // Lets the words rise into place while they fade in.
  bool NeedSlideAnimation = false;
  /// The point that lies at TargetPosition, unless the words would cover what they speak of.
  Common::PivotPreset PivotPreset = Common::PivotPreset::MiddleCenter;
};

// The only text here whose running plays a sound, started before the fade.
class TutorialTextAction : public PooledTutorialAction<TutorialTextActionConfig, TutorialTextView> {
 public:
  TutorialTextAction() : PooledTutorialAction("TutorialText") {}

 protected:
  Task<> OnInitializeAction(CancellationToken token) override;
  Task<> OnRunningAction(CancellationToken token) override;

 private:
  // Returns a finished task when no slide is wanted, so the caller can await it either way.
  Task<> AnimateTextSlide(CancellationToken token);
};

struct TutorialTextWithImageConfig {
  Engine::Link<Engine::Node> TargetTransform;
  Engine::vec2 TargetPosition{0};
  std::string TopLeftText, TopRightText, BottomText;
  // Shared by all three texts.
  float FontSize = 76;
  Engine::Sprite Sprite;
};

class TutorialTextWithImageAction
    : public PooledTutorialAction<TutorialTextWithImageConfig, TutorialTextWithImageView> {
 public:
  TutorialTextWithImageAction() : PooledTutorialAction("TutorialTextWithImage") {}

 protected:
  Task<> OnInitializeAction(CancellationToken token) override;
  // The token isn't passed on, so a cancellation doesn't reach the fade.
  Task<> OnRunningAction(CancellationToken) override { return View().FadeTo(1, TutorialView::ShowDuration); }
};

struct TutorialPlayfieldTextWithGlowActionConfig {
  Engine::Link<Engine::Node> TargetTransform;
  Engine::vec2 TargetPosition{0};  ///< in the parent
  Engine::vec2 RectSize{0};
  Engine::vec3 GlowScale{1};
  std::string Text;
  int TextAlignmentOptions = Engine::TextAlign::Center | Engine::TextAlign::Middle;
};

// Unlike TutorialTextAction it sets neither font size nor spacing, so the view keeps its own.
class TutorialPlayfieldTextWithGlowAction
    : public PooledTutorialAction<TutorialPlayfieldTextWithGlowActionConfig, TutorialPlayfieldTextWithGlowView> {
 public:
  TutorialPlayfieldTextWithGlowAction() : PooledTutorialAction("TutorialPlayfieldTextWithGlow") {}

 protected:
  Task<> OnInitializeAction(CancellationToken token) override;
  Task<> OnRunningAction(CancellationToken) override { return View().FadeTo(1, TutorialView::ShowDuration); }
};

}  // namespace Common::Tutorial
