#pragma once
#include "common/scene/ViewWithButtons.h"
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "presentation/badges/BadgeViews.h"
#include "presentation/skins/DynamicView.h"

namespace Features::StoreCoupons {

/// The frame around the coupons. The cards come and go by themselves.
class StoreCouponsPopupView : public Common::ViewWithButtons {
 public:
  Event<> CloseClicked, InfoClicked;

  Common::DynamicAssets::DynamicView& DynamicView() const { return *_dynamicView; }
  Engine::Link<Engine::Node> CouponsParent() const { return _couponsParent; }
  Task<> PlayShowPopupAnimation(CancellationToken token);
  /// Only the first call plays.
  Task<> PlayHidePopupAnimation(CancellationToken token);

  static void Describe(Fields<StoreCouponsPopupView>& f);

 private:
  void OnCreated() override;

  Engine::Link<Common::DynamicAssets::DynamicView> _dynamicView;
  Engine::Link<Engine::Node> _couponsParent;
  Engine::Link<Engine::Button> _infoButton, _closeButton;
  Engine::Link<Engine::Animator> _animator;
  bool _isHidden = false;
};

class StoreCouponItemView : public Common::ViewWithButtons {
 public:
  enum class Offer { Activate, Greyed, GoToStore };

  std::int64_t CouponId = 0, AssetId = 0;
  Event<std::int64_t> ActivateClicked;
  Event<> GoToStoreClicked;

  Common::DynamicAssets::DynamicView& DynamicView() const { return *_dynamicView; }
  /// Which of its three buttons it shows.
  void SetButton(Offer offer);
  void SetTimer(std::string text, bool isRed);
  void SetAnimationBundleIconText(std::string text) { _animationBundleIconText->Set(std::move(text)); }

  // Both the hiding and the activation end with the card gone. After either, nothing more is played.
  Task<> PlayShowCouponAnimation(CancellationToken token) { return Play("Show", false, std::move(token)); }
  Task<> PlayHideCouponAnimation(CancellationToken token) { return Play("Hide", true, std::move(token)); }
  Task<> PlayActivateCouponAnimation(CancellationToken token) { return Play("Activate", true, std::move(token)); }

  static void Describe(Fields<StoreCouponItemView>& f);

 private:
  void OnCreated() override;
  Task<> Play(const char* state, bool isLast, CancellationToken token);

  Engine::Link<Common::DynamicAssets::DynamicView> _dynamicView;
  Engine::Link<Engine::Node> _activateButtonObject, _inactiveActivateButtonObject, _goToStoreButtonObject,
      _redWarningLine;
  Engine::Link<Engine::Button> _activateButton, _goToStoreButton;
  Engine::Link<Engine::Text> _timerText, _animationBundleIconText;
  Engine::vec4 _timerColor{1}, _redTimerColor{1};
  Engine::Link<Engine::Animator> _animator;
  bool _isGone = false;
};

/// Stands on the map, and on the shop's shelf.
class StoreCouponsBadgeView : public Common::BadgeView {
 public:
  Task<> Show(CancellationToken token);
  Task<> Hide(CancellationToken token);
  /// With unseen coupons it has a bubble, and asks for attention.
  void SetUnseenCount(int count);

  static void Describe(Fields<StoreCouponsBadgeView>& f);

 private:
  Engine::Link<Engine::Animator> _animator;
  Engine::Link<Engine::Node> _bubble;
  Engine::Link<Engine::Text> _bubbleText;
};

class StoreCouponsBadgeShelfView : public Engine::Component {
 public:
  Engine::Link<Engine::Node> BadgeParent;
  static void Describe(Fields<StoreCouponsBadgeShelfView>& f);
};

/// The active coupon's mark on a product.
class StoreCouponsBundleBonusIconView : public Engine::Component {
 public:
  void SetText(std::string text) { _bonusText->Set(std::move(text)); }
  void PlayAnimation(std::string_view state) { _animator->Play(state); }

  static void Describe(Fields<StoreCouponsBundleBonusIconView>& f);

 private:
  Engine::Link<Engine::Animator> _animator;
  Engine::Link<Engine::Text> _bonusText;
};

}  // namespace Features::StoreCoupons
