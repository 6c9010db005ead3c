/*
 * Draws the currency's balance and passes taps on through Clicked. The base class drives the
 * amount and the sound through the overridden methods, while the controller sets the icon, the
 * visibility and the animation.
 */
#include "farm/deco/api/DecoCurrencyMeterView.h"

#include "common/numbers/ScientificNotation.h"
#include "engine/motion/Animator.h"
#include "engine/scene/LinkFields.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "presentation/audio/AudioComponents.h"

namespace Features::Deco {

void DecoCurrencyMeterView::Describe(Fields<DecoCurrencyMeterView>& f) {
  f.Base<TransactionMeter>();
  f("_button", &DecoCurrencyMeterView::_button);
  f("_decoCountText", &DecoCurrencyMeterView::_decoCountText);
  f("_particleTarget", &DecoCurrencyMeterView::_particleTarget);
  f("_icon", &DecoCurrencyMeterView::_icon);
  f("_animator", &DecoCurrencyMeterView::_animator);
  f("_audio", &DecoCurrencyMeterView::_audio);
}

void DecoCurrencyMeterView::OnCreated() {
  // The base must set itself up as well, so its OnCreated is called first.
  TransactionMeter::OnCreated();
  if (_button) _clicks = _button->Clicked.Subscribe(this, [this] { Clicked(); });
}

void DecoCurrencyMeterView::SetIcon(const Engine::Sprite& icon) { _icon->SetPicture(icon); }

void DecoCurrencyMeterView::PlayShowAnim() {
  if (_animator) _animator->SetTrigger("ShowDecoCurrencyMeter");
}

void DecoCurrencyMeterView::SetAmount(std::int64_t amount) {
  // The text link must be set, as it is used without a test, unlike the button, the animator and
  // the audio.
  _decoCountText->Set(Common::ScientificNotation::SetScientificNotationString(amount));
}

void DecoCurrencyMeterView::PlayAudio() {
  if (_audio) _audio->Play();
}

}  // namespace Features::Deco
