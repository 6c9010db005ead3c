#pragma once
#include "engine/motion/Animator.h"
#include "engine/ui/Image.h"
#include "tutorials/core/views/TutorialView.h"

namespace Common::Tutorial {

/// Points to the left and bounces.
class TutorialAnimatedArrowView : public TutorialView {
 public:
  struct AnimationConfig {
    float ShowDuration = 0.35f, HideDuration = 0.15f, BounceDuration = 0.5f;
    int BounceOffsetX = 30;  ///< in world units
    int LoopsNum = -1;       ///< -1: for ever
    int VisibleAlpha = 1, InvisibleAlpha = 0;
    static void Describe(Fields<AnimationConfig>& f);
  };

  Task<> Show();
  void StartBounce();
  /// Forced, it is gone at once, but the task takes as long as the fade would.
  Task<> Hide(bool isForced);
  static void Describe(Fields<TutorialAnimatedArrowView>& f);

 private:
  AnimationConfig _animationConfig;
};

/// Points upwards; its finger lies above the view's origin.
class TutorialHandView : public TutorialView {
 public:
  Engine::Animator& Animator() const { return *Owner().Get<Engine::Animator>(); }
  /// What the hand covers of the screen while it taps.
  Engine::Rect Reach() const;
  /// Lays a hand that would come from below the screen on its side. It points at the same place.
  void StayAboveLowerEdge();
  static void Describe(Fields<TutorialHandView>& f);

 private:
  Engine::Link<Engine::Node> _hand, _ripple;
};

/// Points to the right, among the cards of the board.
class TutorialPlayfieldArrowView : public TutorialView {
 public:
  static void Describe(Fields<TutorialPlayfieldArrowView>&) {}
};

class TutorialStaticArrowView : public TutorialView {
 public:
  bool LeadsFromLabel = false;  ///< then its place and direction follow from those of the words
  Engine::Image& ArrowImage() const { return *_arrowImage; }
  static void Describe(Fields<TutorialStaticArrowView>& f);

 private:
  Engine::Link<Engine::Image> _arrowImage;
};

/// They fan out upwards.
class TutorialThreeArrowsView : public TutorialView {
 public:
  static void Describe(Fields<TutorialThreeArrowsView>&) {}
};

}  // namespace Common::Tutorial
