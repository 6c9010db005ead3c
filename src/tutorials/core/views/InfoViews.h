/*
 * Declares the windows and views that tell the player something during a lesson. They make no
 * decisions: the welcome window raises an event, others hand out a button or a task to wait for,
 * and the lesson's code goes on from there.
 */
#pragma once
#include "engine/ui/Button.h"
#include "presentation/graphics/SkuGraphics.h"
#include "presentation/windows/UIWindow.h"
#include "tutorials/core/views/TutorialView.h"

namespace Common::Tutorial {

class WelcomePopupView : public UIWindow {
 public:
  Event<> OnLetsPlayButtonClick;  ///< also by a tap beside the window
  static void Describe(Fields<WelcomePopupView>& f);

 protected:
  void OnCreated() override;

 private:
  Engine::Link<Engine::Button> _letsPlayButton, _backgroundButton;
};

class TutorialWinStreakInfoView : public Engine::Component {
 public:
  // The link must be set, as it is followed without a check. The view doesn't listen to the button
  // itself; that is left to the caller.
  Engine::Button& CloseButton() const { return *_closeButton; }
  Task<> Show(CancellationToken token);
  static void Describe(Fields<TutorialWinStreakInfoView>& f);

 private:
  Engine::Link<Engine::Button> _closeButton;
};

class TutorialPiggyInfoView : public Engine::Component {
 public:
  Task<> Show(CancellationToken token);
  static void Describe(Fields<TutorialPiggyInfoView>&) {}
};

class TutorialPiggyNotAGoodDealView : public TutorialView {
 public:
  static void Describe(Fields<TutorialPiggyNotAGoodDealView>&) {}
};

/// The icon of a reward, for an animator to move.
class TutorialMovingRewardView : public TutorialView {
 public:
  void SetSkuId(SkuId sku) { _rewardImage->SetGraphicBySkuId(sku); }
  static void Describe(Fields<TutorialMovingRewardView>& f);

 private:
  Engine::Link<SkuGraphic> _rewardImage;
};

}  // namespace Common::Tutorial
