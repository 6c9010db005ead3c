#include "store/piggy/views/PiggyPopupView.h"

#include "base/WhenAll.h"
#include "common/animation/AnimatorTasks.h"
#include "engine/motion/Tween.h"
#include "engine/scene/LinkFields.h"
#include "presentation/windows/WindowStage.h"

namespace Features::Piggy {

static constexpr auto kAfterPurchaseState = "PopupAfterPurchase";

void PiggyPopupView::Describe(Fields<PiggyPopupView>& f) {
  using T = PiggyPopupView;
  f("_animator", &T::_animator);
  f("_window", &T::_window);
  f("_widthWithExtras", &T::_widthWithExtras);
  f("_shopRedirectButtonObject", &T::_shopRedirectButtonObject);
  f("_sleepSign", &T::_sleepSign);
  f("_regularHolder", &T::_regularHolder);
  f("_sleepingHolder", &T::_sleepingHolder);
  f("_closeButton", &T::_closeButton);
  f("_backgroundButton", &T::_backgroundButton);
  f("_infoButton", &T::_infoButton);
  f("_shopRedirectButton", &T::_shopRedirectButton);
  f("_showAudio", &T::_showAudio);
  f("_hideAudio", &T::_hideAudio);
  f("_purchaseAudio", &T::_purchaseAudio);
  f("_piggyPopupProgressView", &T::_piggyPopupProgressView);
  f("_extraRewardsView", &T::_extraRewardsView);
  f("_bannerView", &T::_bannerView);
  f("_piggyInPopupView", &T::_piggyInPopupView);
  f("_piggyPurchaseButtonView", &T::_piggyPurchaseButtonView);
  f("_dynamicView", &T::_dynamicView);
  f.Raises<&T::PlaySmallCoinParticles>("PlaySmallCoinParticles", kAfterPurchaseState, 0.2f);
  f.Raises<&T::PlayBigCoinParticles>("PlayBigCoinParticles", kAfterPurchaseState, 0.3f);
}

void PiggyPopupView::OnCreated() {
  Bind(_closeButton, CloseButtonClicked);
  Bind(_backgroundButton, [this] {
    if (_hasArrived) CloseButtonClicked();  // not by the second of two quick taps on the pig
  });
  Bind(_infoButton, InfoButtonClicked);
  Bind(_shopRedirectButton, ShopRedirectButtonClicked);
}

Task<> PiggyPopupView::SetupActiveLayout(bool isCapReached, std::int64_t currentSavings) {
  _sleepSign->SetActive(false);
  _shopRedirectButtonObject->SetActive(false);
  return _piggyPopupProgressView->SetupActiveProgressLayout(isCapReached, currentSavings);
}

void PiggyPopupView::SetupSleepingLayout() {
  _sleepSign->SetActive(true);
  _shopRedirectButtonObject->SetActive(true);
  _piggyPopupProgressView->ToggleProgressElements(false);
}

void PiggyPopupView::SetupPiggyInPopup(PiggyOnMapState piggyState, bool isFreemiumReady) {
  auto& figure = Figure();
  figure.Owner().SetActive(true);
  figure.SetPiggyHolder(piggyState == PiggyOnMapState::Sleeping ? *_sleepingHolder : *_regularHolder);
  figure.Initialize(piggyState, false);
  figure.SetAnimationLock(isFreemiumReady);
}

Task<> PiggyPopupView::Play(std::string state) {
  std::exchange(_playing, CancellationSource::Linked({Destroyed()})).Cancel();
  return Common::PlayAsync(_animator, std::move(state), _playing.Token());
}

Task<> PiggyPopupView::Show() {
  _showAudio->Play();
  Figure().ToggleAudio(true);
  co_await Play("PopupShow");
  Common::WindowStage::Enter(*_window);
  _hasArrived = true;
  _piggyPopupProgressView->ShowMaxedOutIconIfNeeded();
}

Task<> PiggyPopupView::Widen() {
  constexpr float kSeconds = 0.25f;
  return ResizeTo(*_window, {_widthWithExtras, _window->SizeDelta().y}, kSeconds)
      .By(Engine::Ease::OutCubic)
      .Await(Destroyed());
}

Task<> PiggyPopupView::Hide() {
  Common::WindowStage::Leave(*_window);
  _hideAudio->Play();
  Figure().ToggleAudio(false);
  return Play(_isBought ? "PopupFade" : "PopupHide");
}

Task<> PiggyPopupView::RunAfterPurchaseAnimation() {
  _purchaseAudio->Play();
  _isBought = true;
  co_await WhenAll(TaskList(Play(kAfterPurchaseState), Figure().RunPurchaseAnimation(Destroyed())));
  Figure().Owner().SetActive(false);
}

Task<> PiggyPopupView::RunFreemiumAnimation() {
  co_await Figure().RunFreemiumAnimation(Destroyed());
  Figure().SetAnimationLock(false);
}

void PiggyInfoPopupView::Describe(Fields<PiggyInfoPopupView>& f) {
  f.Base<ClosableWindow>();
  f("_iconsAnimator", &PiggyInfoPopupView::_iconsAnimator);
}

}  // namespace Features::Piggy
