#include "app/splash/SplashScreenView.h"

namespace Common {

static constexpr float Duration = 0.5f;      // seconds of one movement of the bar
static constexpr float FinishThreshold = 5;  // canvas units that count as nothing

void SplashScreenView::Describe(Fields<SplashScreenView>& f) {
  f.Base<UIWindow>();
  f("_progressFiller", &SplashScreenView::_progressFiller);
  f("_hintContainer", &SplashScreenView::_hintContainer);
  f("_hintLabel", &SplashScreenView::_hintLabel).In("_hintContainer");
  f("_supportContainer", &SplashScreenView::_supportContainer);
  f("_supportButton", &SplashScreenView::_supportButton).In("_supportContainer");
  f("_supportUserIdContainer", &SplashScreenView::_supportUserIdContainer);
  f("_userIdLabel", &SplashScreenView::_userIdLabel).In("_supportUserIdContainer");
}

void SplashScreenView::OnCreated() {
  UIWindow::OnCreated();
  _hurry.emplace();
  _targetProgressX = _progressFiller->Size().x;
  SetFillerWidth(_targetProgressX * 0.01f);
  _hintContainer->SetActive(false);
  _supportContainer->SetActive(false);
  _supportUserIdContainer->SetActive(false);
  Bind(_supportButton, OnSupportButtonClicked);
}

void SplashScreenView::SetFillerWidth(float width) { _progressFiller->SetSize({width, _progressFiller->Size().y}); }

void SplashScreenView::SetProgressValue(float progress) {
  if (progress >= 1) _hurry.reset();
  _tweener.Kill();
  _tweener = Engine::TweenTo(
      *this, [](SplashScreenView& view) { return view._progressFiller->Size().x; }, &SplashScreenView::SetFillerWidth,
      _targetProgressX * progress, Duration);
  _tweener.By(Engine::Ease::InOutQuint);
}

bool SplashScreenView::IsFilled() const {
  return std::abs(_progressFiller->Size().x - _targetProgressX) < FinishThreshold;
}

void SplashScreenView::SetHintText(std::string hint) {
  _hintLabel->Set(std::move(hint));
  _hintContainer->SetActive(true);
}

void SplashScreenView::ShowContactUsButton() { _supportContainer->SetActive(true); }

void SplashScreenView::SetUserId(std::string userId) {
  _supportUserIdContainer->SetActive(true);
  _userIdLabel->Set(std::move(userId));
}

}  // namespace Common
