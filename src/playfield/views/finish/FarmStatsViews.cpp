#include "playfield/views/finish/FarmStatsViews.h"

#include <fmt/format.h>

#include "base/Fields.h"
#include "common/animation/AnimatorTasks.h"
#include "common/numbers/ScientificNotation.h"
#include "engine/scene/LinkFields.h"
#include "engine/text/Text.h"
#include "presentation/audio/AudioComponents.h"
#include "presentation/finance/MeterParticles.h"

namespace Features::Playfield::Views::FinishLevel {

static void SetCurrencyValue(Engine::Text& text, int value) {
  text.Set("<space=0.5em>" + Common::ScientificNotation::SetScientificNotationString(value));
}

// ---- the price mode

void ModeProgressView::Describe(Fields<ModeProgressView>& f) {
  f("_modeImages", &ModeProgressView::_modeImages);
  f("_mode1Sprites", &ModeProgressView::_mode1Sprites);
  f("_mode2Sprites", &ModeProgressView::_mode2Sprites);
  f("_mode3Sprites", &ModeProgressView::_mode3Sprites);
}

void ModeProgressView::SetModeProgress(Common::GamePriceMode gamePriceMode) {
  const std::array sprites{&_mode1Sprites, &_mode2Sprites, &_mode3Sprites};
  auto mode = size_t(gamePriceMode);
  for (size_t i = 0; i < _modeImages.size(); ++i) {
    _modeImages[i]->Owner().SetActive(i <= mode);
    if (i <= mode) _modeImages[i]->SetPicture(sprites.at(i)->at(mode - i));
  }
}

// ---- the spin machine

void FinishLevelSpinMachineView::Sector::Describe(Fields<Sector>& f) {
  f("Text", &Sector::Text);
  f("Highlight", &Sector::Highlight);
  f("Icon", &Sector::Icon);
}

void FinishLevelSpinMachineView::Describe(Fields<FinishLevelSpinMachineView>& f) {
  f("_wheelSectors", &FinishLevelSpinMachineView::_wheelSectors);
  f("_animator", &FinishLevelSpinMachineView::_animator);
  f("_backgroundImage", &FinishLevelSpinMachineView::_backgroundImage);
  f("_glassImage", &FinishLevelSpinMachineView::_glassImage);
  f("_modeBackgroundImages", &FinishLevelSpinMachineView::_modeBackgroundImages);
  f("_modeGlassesImages", &FinishLevelSpinMachineView::_modeGlassesImages);
}

void FinishLevelSpinMachineView::SetUpSpinMachine(const std::vector<int>& rewards, int selectedValue,
                                                  const Engine::Sprite& icon, Common::GamePriceMode mode) {
  _backgroundImage->SetPicture(_modeBackgroundImages.at(size_t(mode)));
  _glassImage->SetPicture(_modeGlassesImages.at(size_t(mode)));
  auto index = size_t(std::ranges::find(rewards, selectedValue) - rewards.begin());
  if (index == rewards.size()) throw ArgumentOutOfRange("selectedValue", std::to_string(selectedValue));
  for (auto& sector : _wheelSectors) {
    int reward = rewards[index++ % rewards.size()];
    sector.Text->Set(std::to_string(reward));
    sector.Highlight->SetActive(reward == std::ranges::max(rewards));
    sector.Icon->SetPicture(icon);
  }
}

Task<> FinishLevelSpinMachineView::AnimateSpinMachine(CancellationToken token) {
  return Common::TriggerAsync(_animator, "ShowWheel", std::move(token), Common::Sample::Now);
}

// ---- the sums

void FinishLevelStatsFarmView::AnimationConfig::Describe(Fields<AnimationConfig>& f) {
  f("GemsPromotionAnimationDuration", &AnimationConfig::GemsPromotionAnimationDuration);
  f("ShowStatsImmediatelyAnimationMillisecDuration", &AnimationConfig::ShowStatsImmediatelyAnimationMillisecDuration);
}

void FinishLevelStatsFarmView::Describe(Fields<FinishLevelStatsFarmView>& f) {
  using View = FinishLevelStatsFarmView;
  f.Base<FinishLevelStatsBaseView>();
  f("_youWonTextObject", &View::_youWonTextObject);
  f("_gemsCollectedValueText", &View::_gemsCollectedValueText);
  f("_creditsCollectedValueText", &View::_creditsCollectedValueText);
  f("_gemsPromotion", &View::_gemsPromotion);
  f("_incrementAudio", &View::_incrementAudio);
  f("_modeProgressView", &View::_modeProgressView);
  f("_finishLevelSpinMachineView", &View::_finishLevelSpinMachineView);
  f("_wonTextParticles", &View::_wonTextParticles);
  f("_creditTextParticles", &View::_creditTextParticles);
  f("_gemTextParticles", &View::_gemTextParticles);
  f("_decoCurrencyBigWonParticleAnimation", &View::_decoCurrencyBigWonParticleAnimation);
  f("_decoCurrencyMeterParticles", &View::_decoCurrencyMeterParticles);
  f("_animationFarmConfig", &View::_animationFarmConfig);
}

void FinishLevelStatsFarmView::SetStats(const Data::FinishLevelStats& targetStats) {
  FinishLevelStatsBaseView::SetStats(targetStats);
  _currentStats.CollectedGems = targetStats.CollectedGems;
  _currentStats.CollectedDecoCurrency = targetStats.CollectedDecoCurrency;
}

void FinishLevelStatsFarmView::InitializeInner() {
  SetCurrencyValue(*_creditsCollectedValueText, _currentStats.CollectedCredits);
  SetCurrencyValue(*_gemsCollectedValueText, _currentStats.CollectedGems);
}

void FinishLevelStatsFarmView::SetUpWonTextVisibility(bool isVisible) {
  _isWon = isVisible;
  _youWonTextObject->SetActive(isVisible);
  _wonTextParticles->Owner().SetActive(isVisible);
}

void FinishLevelStatsFarmView::SetupModeProgress(std::optional<Common::GamePriceMode> mode) {
  _modeProgressView->Owner().SetActive(mode.has_value());
  if (mode) _modeProgressView->SetModeProgress(*mode);
}

void FinishLevelStatsFarmView::SetUpSpinMachine(const std::vector<int>& rewards, const Engine::Sprite& decoCurrencyIcon,
                                                Common::GamePriceMode mode) {
  _finishLevelSpinMachineView->Owner().SetActive(false);
  _finishLevelSpinMachineView->SetUpSpinMachine(rewards, _currentStats.CollectedDecoCurrency, decoCurrencyIcon, mode);
  _decoCurrencyMeterParticles->SetUpDecoCurrencyParticles(decoCurrencyIcon);
}

Task<> FinishLevelStatsFarmView::AnimateSpinMachine(bool isBigWin, CancellationToken token) {
  token.ThrowIfCancelled();
  _finishLevelSpinMachineView->Owner().SetActive(true);
  co_await _finishLevelSpinMachineView->AnimateSpinMachine(token);
  token.ThrowIfCancelled();
  if (isBigWin) _decoCurrencyBigWonParticleAnimation->SetActive(true);
}

void FinishLevelStatsFarmView::FinishSpinMachineAnimationImmediately() {
  _finishLevelSpinMachineView->Owner().SetActive(true);
  _finishLevelSpinMachineView->FinishAnimationImmediately();
}

CancellationToken FinishLevelStatsFarmView::SpawnSpinMachineParticlesWithCancel(Engine::Node& particleTarget) {
  return _decoCurrencyMeterParticles->SpawnParticlesToTarget(particleTarget);
}

Task<> FinishLevelStatsFarmView::CountSparkling(Engine::Link<Engine::Text> text,
                                                Engine::Link<Engine::ParticleSystem> sparkles, int from, int to) {
  constexpr float kSpaceBetweenIconAndText = 23;
  sparkles->Owner().SetActive(_isWon);
  co_await AnimateCurrency(from, to, CalculateDuration(to), _incrementAudio, [=](int value) {
    sparkles->ShapeSize.x = text->Owner().Size().x - kSpaceBetweenIconAndText;
    SetCurrencyValue(*text, value);
  });
  sparkles->Stop();
}

Task<> FinishLevelStatsFarmView::CountOn(Engine::Link<Engine::Text> text, int from, int more) {
  return AnimateCurrency(from, from + more, CalculateDuration(more), _incrementAudio,
                         [text](int value) { SetCurrencyValue(*text, value); });
}

Task<> FinishLevelStatsFarmView::AnimateCredits() {
  return CountSparkling(_creditsCollectedValueText, _creditTextParticles, _currentStats.CollectedCredits,
                        _targetStats.CreditsSum());
}

Task<> FinishLevelStatsFarmView::AnimateDoubleCredits() {
  return CountOn(_creditsCollectedValueText, _targetStats.CreditsSum(), _targetStats.DoubleCreditsReward);
}

Task<> FinishLevelStatsFarmView::AnimateGems() {
  return CountSparkling(_gemsCollectedValueText, _gemTextParticles, _currentStats.CollectedGems,
                        _targetStats.GemsSum());
}

Task<> FinishLevelStatsFarmView::AnimateGemsPromotion() {
  return CountOn(_gemsCollectedValueText, _targetStats.GemsSum(), _targetStats.CollectedGemsPromotion);
}

void FinishLevelStatsFarmView::TryShowGemsPromotion(bool isAnimated) {
  if (_targetStats.CollectedGemsPromotion <= 0) return;
  _gemsPromotion->Owner().SetActive(true);
  if (!isAnimated) _gemsPromotion->SkipAnimation();
  _gemsPromotion->SetText(fmt::format("+{}%", _targetStats.GemsPromotionPercentage));
}

void FinishLevelStatsFarmView::SetStatsImmediately() {
  SetCurrencyValue(*_gemsCollectedValueText, _targetStats.GemsSum() + _targetStats.CollectedGemsPromotion);
  SetCurrencyValue(*_creditsCollectedValueText, _targetStats.CreditsSum() + _targetStats.DoubleCreditsReward);
  SkipDoubleCreditsViewAnimation();
  TryShowGemsPromotion(false);
}

}  // namespace Features::Playfield::Views::FinishLevel
