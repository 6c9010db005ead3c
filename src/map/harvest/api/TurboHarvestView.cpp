/*
 * Animates the turbo icon of the harvest button: a reward that flies in, the start of turbo
 * harvest, and time added to one that runs. The animated icon does the moving and swelling, while
 * the static one marks the place of rest and is hidden during a pulse. Icon, text and countdown
 * all rise for half of one configured duration, which keeps those that start together in step.
 */
#include "map/harvest/api/TurboHarvestView.h"

#include "base/WhenAll.h"
#include "common/localization/Localization.h"
#include "engine/motion/Tween.h"
#include "engine/text/Text.h"

namespace Features::Harvest {

void TurboHarvestView::AnimConfig::Describe(Fields<AnimConfig>& f) {
  f("FlyingAnimationDuration", &AnimConfig::FlyingAnimationDuration);
  f("PulseAnimationDuration", &AnimConfig::PulseAnimationDuration);
  f("PulseIconScale", &AnimConfig::PulseIconScale);
  f("PulseHarvestCountdownScale", &AnimConfig::PulseHarvestCountdownScale);
  f("DelayBeforeRefreshHarvestCountdownTimer", &AnimConfig::DelayBeforeRefreshHarvestCountdownTimer);
  f("PulseDownHarvestCountdownDuration", &AnimConfig::PulseDownHarvestCountdownDuration);
  f("PulseDownDurationTextDuration", &AnimConfig::PulseDownDurationTextDuration);
  f("PulseTextOnHighPointDelay", &AnimConfig::PulseTextOnHighPointDelay);
}

void TurboHarvestView::Describe(Fields<TurboHarvestView>& f) {
  f("_turboHarvestStaticIcon", &TurboHarvestView::_turboHarvestStaticIcon);
  f("_turboHarvestAnimatedIcon", &TurboHarvestView::_turboHarvestAnimatedIcon);
  f("_durationText", &TurboHarvestView::_durationText);
  f("_harvestCountdown", &TurboHarvestView::_harvestCountdown);
  f("_animationConfig", &TurboHarvestView::_animationConfig);
}

// From here on PulseDurationText alone turns the text on, and turns it off again at its end.
void TurboHarvestView::OnCreated() { _durationText->Owner().SetActive(false); }

// Has to come before AnimateIcon, which flies from wherever the icon stands and neither places nor
// shows it.
void TurboHarvestView::PrepareIconForAnimation(Engine::vec3 startPosition) {
  _turboHarvestAnimatedIcon->SetWorldPosition(startPosition);
  _turboHarvestAnimatedIcon->SetActive(true);
}

Task<> TurboHarvestView::AnimateIcon(Callback onAnimationEnded, float delay) {
  // A prepared icon is enough to pass, even if the button itself is hidden. Otherwise flight and
  // delay are skipped, but the callback still comes, so a caller that waits for it can go on.
  if (IsActive()) {
    co_await MoveWorldTo(*_turboHarvestAnimatedIcon, _turboHarvestStaticIcon->WorldPosition(),
                         _animationConfig.FlyingAnimationDuration)
        .By(Engine::Ease::InOutSine)
        .After(delay)
        .Await(Destroyed());
    _turboHarvestAnimatedIcon->SetActive(false);
  }
  if (onAnimationEnded) onAnimationEnded();
}

// One after the other. With the default times the icon grows from nothing and settles in 0.6 s,
// the countdown is large at 0.9 s, the callback comes at 1.2 s, and the countdown begins to shrink
// at 2 s and ends at 2.8 s.
Task<> TurboHarvestView::AnimateObtainingTurboHarvester(Callback onTimeTextScaled) {
  co_await PulseIcon(0, {});
  co_await PulseHarvestCountdown(std::move(onTimeTextScaled));
}

Task<> TurboHarvestView::AnimateObtainingExtraTurboHarvester(std::int64_t duration) {
  auto hours = co_await Common::GetTurboHarvestTranslation(duration);
  _durationText->Set("+" + hours);
  // The text swells with the icon, and leaves it before the icon is hidden.
  _durationText->Owner().SetParent(*_turboHarvestAnimatedIcon);
  // The text moves up to the icon's parent because it outlasts the icon: by default the icon is
  // switched off after 0.6 s, but the text has faded only after 0.3 + 0.8 + 1 = 2.1 s. As a child
  // it would vanish with the icon.
  auto leave = [this] { _durationText->Owner().SetParent(*_turboHarvestAnimatedIcon->Parent()); };
  co_await WhenAll(TaskList(PulseIcon(1, leave), PulseDurationText()));
}

// A start of 0 lets the icon grow from nothing, a start of 1 lets it swell from its normal size.
// Either way it ends at 1, where the static icon takes over.
Task<> TurboHarvestView::PulseIcon(float scaleFrom, Callback onAnimationEnded) {
  _turboHarvestAnimatedIcon->SetScale(Engine::vec3(scaleFrom));
  _turboHarvestAnimatedIcon->SetActive(true);
  _turboHarvestStaticIcon->SetActive(false);
  co_await ScaleTo(*_turboHarvestAnimatedIcon, _animationConfig.PulseIconScale, HalfPulse()).Await(Destroyed());
  co_await ScaleTo(*_turboHarvestAnimatedIcon, 1.f, HalfPulse()).Await(Destroyed());
  if (onAnimationEnded) onAnimationEnded();
  _turboHarvestAnimatedIcon->SetActive(false);
  _turboHarvestStaticIcon->SetActive(true);
}

Task<> TurboHarvestView::PulseHarvestCountdown(Callback onTimeTextScaled) {
  auto& config = _animationConfig;
  co_await ScaleTo(*_harvestCountdown, config.PulseHarvestCountdownScale, HalfPulse()).Await(Destroyed());
  co_await Delay(config.DelayBeforeRefreshHarvestCountdownTimer, Destroyed());
  if (onTimeTextScaled) onTimeTextScaled();
  co_await ScaleTo(*_harvestCountdown, 1.f, config.PulseDownHarvestCountdownDuration)
      .After(config.PulseTextOnHighPointDelay)
      .Await(Destroyed());
}

Task<> TurboHarvestView::PulseDurationText() {
  // Clears the alpha alone and keeps the colour. It is done before the text is turned on, so that
  // the text can't flash up opaque before its fade.
  _durationText->SetColor({Engine::vec3(_durationText->Color()), 0});
  _durationText->Owner().SetActive(true);
  co_await FadeTo(*_durationText, 1, HalfPulse()).Await(Destroyed());
  co_await FadeTo(*_durationText, 0, _animationConfig.PulseDownDurationTextDuration)
      .After(_animationConfig.PulseTextOnHighPointDelay)
      .Await(Destroyed());
  _durationText->Owner().SetActive(false);
}

}  // namespace Features::Harvest
