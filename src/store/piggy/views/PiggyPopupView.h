#pragma once
#include "presentation/skins/DynamicView.h"
#include "presentation/windows/ClosableWindow.h"
#include "store/piggy/views/PiggyFigures.h"
#include "store/piggy/views/PiggyPopupParts.h"

namespace Features::Piggy {

/// The piggy bank's popup, awake or asleep. It is unseen until Show.
class PiggyPopupView : public Common::ViewWithButtons {
 public:
  Event<> CloseButtonClicked;  ///< also the dark around the window
  Event<> InfoButtonClicked, ShopRedirectButtonClicked;

  PiggyPopupProgressView& PiggyProgress() const { return *_piggyPopupProgressView; }
  /// The piggy with its clock and its savings.
  Engine::Node& Picture() const { return *_piggyPopupProgressView->Owner().Parent(); }
  PiggyExtraRewardsView& ExtraRewardsView() const { return *_extraRewardsView; }
  PiggyBannerView& BannerView() const { return *_bannerView; }
  PiggyInPopupView& Figure() const { return *_piggyInPopupView; }
  PiggyPopupPurchaseButtonView& PiggyPurchaseButtonView() const { return *_piggyPurchaseButtonView; }
  Common::DynamicAssets::DynamicView& DynamicView() const { return *_dynamicView; }

  Task<> SetupActiveLayout(bool isCapReached, std::int64_t currentSavings);
  void SetupSleepingLayout();
  /// A piggy with free credits keeps still, so that a hand can point at it.
  void SetupPiggyInPopup(PiggyOnMapState piggyState, bool isFreemiumReady);

  Task<> Show();
  /// Makes room for the column of extra rewards.
  Task<> Widen();
  Task<> Hide();
  /// The coins pour out and the window goes; only the dark stays until Hide.
  Task<> RunAfterPurchaseAnimation();
  Task<> RunFreemiumAnimation();

  // Events of the animation after a purchase.
  void PlaySmallCoinParticles() { _piggyInPopupView->EmitSmallCoinParticles(); }
  void PlayBigCoinParticles() { _piggyInPopupView->EmitBigCoinParticles(); }

  static void Describe(Fields<PiggyPopupView>& f);

 private:
  void OnCreated() override;
  /// The animation takes the place of the one that plays.
  Task<> Play(std::string state);

  Engine::Link<Engine::Animator> _animator;
  Engine::Link<Engine::Node> _window, _shopRedirectButtonObject, _sleepSign, _regularHolder, _sleepingHolder;
  Engine::Link<Engine::Button> _closeButton, _backgroundButton, _infoButton, _shopRedirectButton;
  Engine::Link<Common::Audio> _showAudio, _hideAudio, _purchaseAudio;
  Engine::Link<PiggyPopupProgressView> _piggyPopupProgressView;
  Engine::Link<PiggyExtraRewardsView> _extraRewardsView;
  Engine::Link<PiggyBannerView> _bannerView;
  Engine::Link<PiggyInPopupView> _piggyInPopupView;
  Engine::Link<PiggyPopupPurchaseButtonView> _piggyPurchaseButtonView;
  Engine::Link<Common::DynamicAssets::DynamicView> _dynamicView;
  float _widthWithExtras = 0;

  bool _hasArrived = false, _isBought = false;
  CancellationSource _playing;
};

/// Explains the piggy bank with three pictures.
class PiggyInfoPopupView : public Common::ClosableWindow {
 public:
  static void Describe(Fields<PiggyInfoPopupView>& f);

 private:
  void OnShow() override { _iconsAnimator->Play("ThreeIconsShow"); }
  void OnHide() override { _iconsAnimator->Play("ThreeIconsHide"); }

  Engine::Link<Engine::Animator> _iconsAnimator;
};

}  // namespace Features::Piggy
