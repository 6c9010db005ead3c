/*
 * Points at things on the screen with arrows and a hand. A configuration says under which node the
 * view goes and where; the pooled base supplies the view, and the overrides place, show and hide
 * it. What must be ready before the showing, such as the hand's place or the static arrow's
 * picture, is done at initialization.
 */
#pragma once
#include "tutorials/core/TutorialAction.h"
#include "tutorials/core/TutorialData.h"
#include "tutorials/core/views/PointerViews.h"

namespace Common::Tutorial {

struct TutorialAnimatedArrowActionConfig {
  Engine::Link<Engine::Node> TargetTransform;
  Engine::vec2 TargetPosition{0};
  Engine::vec3 TargetRotation{0};  ///< in the world
};

// Its running ends when the arrow is shown; the bounce started then isn't awaited.
class TutorialAnimatedArrowAction
    : public PooledTutorialAction<TutorialAnimatedArrowActionConfig, TutorialAnimatedArrowView> {
 public:
  TutorialAnimatedArrowAction() : PooledTutorialAction("TutorialAnimatedArrow") {}

 protected:
  Task<> OnRunningAction(CancellationToken token) override;
  // The view hides itself and learns whether it is forced, in place of the base's way of hiding.
  Task<> HideView(bool isForced) override { return View().Hide(isForced); }
};

struct TutorialHandActionConfig {
  Engine::Link<Engine::Node> TargetTransform;
  Engine::vec2 TargetPosition{0};
  Engine::vec3 TargetRotation{0}, TargetScale{1};
  TutorialHandAnimationType HandAnimationType = TutorialHandAnimationType::Tap;
  // Holds back the animation and the fade, not the placing. Zero or less means no wait.
  float DelayBeforeShow = 0;
};

// Starts the chosen animation and then fades in; running ends with the fade.
class TutorialHandAction : public PooledTutorialAction<TutorialHandActionConfig, TutorialHandView> {
 public:
  TutorialHandAction() : PooledTutorialAction("TutorialHand") {}

 protected:
  /// Also a late hand has its place from the beginning, so that the words leave it free.
  Task<> OnInitializeAction(CancellationToken token) override;
  Task<> OnRunningAction(CancellationToken token) override;
};

struct TutorialPlayfieldArrowActionConfig {
  Engine::Link<Engine::Node> TargetTransform;  ///< the card's parent
  Engine::vec2 TargetPosition{0};              ///< the card's, in that parent
  float DelayBeforeShow = 0;
};

/// Bounces to the left of a card, or below it. Its running ends at once.
class TutorialPlayfieldArrowAction
    : public PooledTutorialAction<TutorialPlayfieldArrowActionConfig, TutorialPlayfieldArrowView> {
 public:
  TutorialPlayfieldArrowAction() : PooledTutorialAction("TutorialPlayfieldArrow") {}

 protected:
  Task<> OnRunningAction(CancellationToken token) override;
  // Fades out even when forced.
  Task<> HideView(bool isForced) override;

 private:
  // Loops without end, so OnRunningAction starts it detached instead of awaiting it.
  Task<> StartArrowAction(CancellationToken token);
};

struct TutorialStaticArrowActionConfig {
  Engine::Link<Engine::Node> TargetTransform;
  Engine::vec2 TargetPosition{0};
  Engine::vec3 TargetRotation{0};
  std::string SpriteKey = TutorialArrowKey::GetArrowSpriteKey(TutorialArrowKey::RoundArrowKey);
  Engine::vec3 ArrowScale{1};
  bool LeadsFromLabel = false;  ///< from the words to what they speak of, whatever position and rotation say
};

class TutorialStaticArrowAction
    : public PooledTutorialAction<TutorialStaticArrowActionConfig, TutorialStaticArrowView> {
 public:
  TutorialStaticArrowAction() : PooledTutorialAction("TutorialStaticArrow") {}

 protected:
  Task<> OnInitializeAction(CancellationToken token) override;
  Task<> OnRunningAction(CancellationToken token) override;

 private:
  // Set by OnInitializeAction, and must be there before running puts it into the view.
  Engine::Sprite _arrowSprite;
};

struct TutorialThreeArrowsActionConfig {
  Engine::Link<Engine::Node> TargetTransform;
  Engine::vec2 TargetPosition{0};
  Engine::vec3 TargetRotation{0};
};

// Three arrows as one view with a single place and rotation; running only places it and fades it
// in.
class TutorialThreeArrowsAction
    : public PooledTutorialAction<TutorialThreeArrowsActionConfig, TutorialThreeArrowsView> {
 public:
  TutorialThreeArrowsAction() : PooledTutorialAction("TutorialThreeArrows") {}

 protected:
  Task<> OnRunningAction(CancellationToken token) override;
};

}  // namespace Common::Tutorial
