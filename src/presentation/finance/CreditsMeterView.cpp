/*
 * Shows the credits balance with its press, pulse and sound, and lets other code reach the meter
 * through a view model. A screen sets its view there and disposes the result when it is done. The
 * view model holds only a link and checks it before each call it forwards.
 */
#include "presentation/finance/CreditsMeterView.h"

#include "base/Disposables.h"
#include "base/Fields.h"
#include "common/numbers/ScientificNotation.h"
#include "engine/motion/Tween.h"
#include "engine/scene/LinkFields.h"

namespace Common {

void CreditsMeterView::Describe(Fields<CreditsMeterView>& f) {
  f.Base<TransactionMeter>();
  f("_rootTransform", &CreditsMeterView::_rootTransform);
  f("_particleTarget", &CreditsMeterView::_particleTarget).In("_rootTransform");
  f("_button", &CreditsMeterView::_button).In("_rootTransform");
  f("_creditsCountText", &CreditsMeterView::_creditsCountText).In("_button");
  f("_coinsParticlesAudio", &CreditsMeterView::_coinsParticlesAudio);
}

void CreditsMeterView::OnEnabled() {
  // The subscription is dropped in OnDisabled, so a disabled meter reports no presses.
  if (_button) _pressed = _button->Clicked.Subscribe([this] { Clicked(); });
}

void CreditsMeterView::SetAmount(std::int64_t amount) {
  // The exchange stores the new amount and compares the former one, which saves formatting an
  // unchanged text. _lastAmount starts empty, so even a first amount of 0 is written.
  if (std::exchange(_lastAmount, amount) == amount || !_creditsCountText) return;
  _creditsCountText->Set(ScientificNotation::SetScientificNotationString(amount));
}

void CreditsMeterView::Pulse() {
  constexpr float kScale = 1.2f, kHalf = 0.15f;
  // A pulse asked for during another is dropped, so two scalings never compete for the text; one
  // takes 0.15 s up and 0.15 s down.
  if (_isPulsing || !_creditsCountText) return;
  _isPulsing = true;
  auto& node = _creditsCountText->Owner();
  Engine::Sequence pulse;
  pulse.Append(Engine::ScaleTo(node, kScale, kHalf).By(Engine::Ease::Linear));
  pulse.Append(Engine::ScaleTo(node, 1, kHalf).By(Engine::Ease::Linear));
  // Holds a link instead of the bare object, because the view may be destroyed before the pulse
  // ends.
  pulse.Call([self = Engine::Link(*this)] {
    if (self) self->_isPulsing = false;
  });
}

void CreditsMeterView::PlayAudio() {
  if (_coinsParticlesAudio) _coinsParticlesAudio->Play();
}

Ref<IDisposable> CreditsMeterViewModel::SetCreditsMeterView(CreditsMeterView& view) {
  _view = view;
  return std::make_shared<Disposable>([self = Self(this), mine = Engine::Link(view)] {
    // Clears only its own view. If the next screen has set its meter before the former one
    // disposes this, the new meter stays.
    if (self->_view == mine) self->_view = nullptr;
  });
}

Subscription CreditsMeterViewModel::SubscribeToClickEvent(std::function<void()> action) const {
  return _view ? _view->Clicked.Subscribe(std::move(action)) : Subscription();
}
void CreditsMeterViewModel::PlayFadeInAnimation() const {
  if (_view) _view->FadeIn();
}
void CreditsMeterViewModel::PlayFadeOutAnimation() const {
  if (_view) _view->FadeOut();
}
void CreditsMeterViewModel::SetTargetTransformAsParent(Engine::Node& targetTransform) const {
  if (_view) _view->SetParent(targetTransform);
}
void CreditsMeterViewModel::ResetParent() const {
  if (_view) _view->ResetParent();
}
void CreditsMeterViewModel::StopAudio() const {
  if (_view) _view->StopAudio();
}
void CreditsMeterViewModel::SetVisibility(bool isVisible) const {
  if (_view) _view->RootTransform().SetActive(isVisible);
}

}  // namespace Common
