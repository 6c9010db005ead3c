/*
 * Declares the three components that celebrate progress on a farm: a badge, the photo of a
 * finished chapter, and the book of a finished season. The photo and the book are given their
 * content and their badge through Init(), and their longer steps are tasks that the caller awaits
 * and can cancel through a token. The badge's Show() and Hide() take no token, but the view holds
 * one of its own. Animators are driven by trigger names kept as strings.
 */
#pragma once
#include "engine/motion/Animator.h"
#include "engine/ui/CanvasGroup.h"
#include "presentation/animation/AnimationAdapter.h"
#include "presentation/animation/BezierPathFollow.h"
#include "presentation/animation/CurveMovementComponent.h"
#include "presentation/badges/BadgeViews.h"
#include "presentation/graphics/Tiles.h"

namespace Features::HallOfFarms {

class HallOfFarmsBadgeView : public Common::BadgeView {
 public:
  static void Describe(Fields<HallOfFarmsBadgeView>& f);

  void Initialize(CancellationToken token, bool isLoaded);
  // The sense is reversed: true takes the loading panel away, false brings it up.
  void SetLoadingStatus(bool isLoaded) { _loadingPanel->SetActive(!isLoaded); }
  Task<> Show();
  Task<> Hide();
  Task<> PlayBadgeShakeAnimation(CancellationToken token);

 protected:
  void OnCreated() override;

 private:
  std::string _badgeShowTriggerName = "Show", _badgeHideTriggerName = "Hide", _animatorShakeTrigger = "Shake";
  Engine::Link<Engine::Animator> _animator;
  Engine::Link<Engine::Node> _loadingPanel;
  Engine::Link<Engine::CanvasGroup> _canvasGroup;
  CancellationToken _token;
};

/// The photo of a chapter that has just been finished: it flashes up over the farm and flies into the book.
class HallOfFarmsSnapshotView : public Engine::Component {
 public:
  static void Describe(Fields<HallOfFarmsSnapshotView>& f);

  // The badge comes in as a plain node, since the photo needs nothing of it but a place.
  void Init(Ref<const Common::TileTexture> image, const std::string& text, Engine::Link<Engine::Node> badge);
  Task<> Show(CancellationToken token);
  Task<> Hide(CancellationToken token);
  Task<> StartSnapshotSequence(CancellationToken token);
  // Changes the goal of the flight alone; the image and the text from Init() stay.
  void ResetTargetPosition(Engine::Link<Engine::Node> target) { _curveMovementComponent->SetToPosition(target); }

 protected:
  // A step of zero length evaluates the animator at creation without moving its time on.
  void OnCreated() override { _animator->Advance(0); }

 private:
  // The trigger is taken by value, so a task that suspends holds its own copy.
  Task<> Play(std::string trigger, float delay, CancellationToken token);

  std::string _showFlashAnimationTrigger = "Show", _hideAnimationTrigger = "Hide";
  Engine::Link<Engine::Animator> _animator;
  Engine::Link<Common::TileGraphic> _imageConfig;
  Engine::Link<Engine::Text> _text;
  bool _useManualDelay = false;  ///< each step takes so many seconds, whatever the animator plays
  float _animationShowDelayInSeconds = 0, _animationHideDelayInSeconds = 0;
  Engine::Link<Common::CurveMovementComponent> _curveMovementComponent;
};

/// The season's book takes its last picture and flies into the badge.
class HallOfFarmSeasonCompleteView : public Engine::Component {
 public:
  static void Describe(Fields<HallOfFarmSeasonCompleteView>& f);

  Engine::Link<Engine::Node> SpineParent;
  // Both come by reference, so the caller must have a badge and a book at hand before this view is
  // set up.
  void Init(HallOfFarmsBadgeView& badgeView, Common::AnimationAdapter& book);
  Task<> PlayShowBookAnimation(CancellationToken token);
  Task<> PlayBadgeShakeAnimationWithDelay(CancellationToken token);

 protected:
  void OnCreated() override { _textAnimator->Advance(0); }

 private:
  std::string _showBookAnimationName = "show", _showTextAnimationTrigger = "show";
  float _animationBadgeDelayInSeconds = 2;
  Engine::Link<Engine::Animator> _textAnimator;
  Engine::Link<Common::BezierPathFollow> _pathFollow;
  Engine::Link<Common::AnimationAdapter> _animationBook;
  Engine::Link<HallOfFarmsBadgeView> _badgeView;
};

}  // namespace Features::HallOfFarms
