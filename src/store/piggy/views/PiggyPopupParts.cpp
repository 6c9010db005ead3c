#include "store/piggy/views/PiggyPopupParts.h"

#include "common/animation/AnimatorTasks.h"
#include "common/finance/RewardTexts.h"
#include "common/localization/Localization.h"
#include "common/numbers/ScientificNotation.h"
#include "common/time/TimeFormat.h"
#include "engine/motion/Tween.h"
#include "engine/scene/LinkFields.h"
#include "presentation/localization/Terms.h"

namespace Features::Piggy {

static Task<> FadeIn(Engine::CanvasGroup& group, float seconds, CancellationToken token) {
  group.SetAlpha(0);
  return FadeTo(group, 1, seconds).Await(std::move(token));
}

// ---- progress

void PiggyPopupProgressView::Describe(Fields<PiggyPopupProgressView>& f) {
  using T = PiggyPopupProgressView;
  f("_maxedOutIcon", &T::_maxedOutIcon);
  f("_savingsText", &T::_savingsText);
  f("_timerText", &T::_timerText);
  f("_titleObject", &T::_titleObject);
  f("_timerObject", &T::_timerObject);
  f("_rewardObject", &T::_rewardObject);
}

Task<> PiggyPopupProgressView::SetupActiveProgressLayout(bool isCapReached, std::int64_t currentSavings) {
  _daysLocalization = co_await Common::GetTranslation(Common::Localization::CommonTerms::Common_Time_DaysShortcut);
  _isCapReached = isCapReached;
  SetCurrentSavings(currentSavings);
  ToggleProgressElements(true);
}

void PiggyPopupProgressView::ToggleProgressElements(bool areActive) {
  for (auto& element : {_titleObject, _timerObject, _rewardObject}) element->SetActive(areActive);
}

void PiggyPopupProgressView::SetCurrentSavings(std::int64_t currentSavings) {
  _savingsText->Set(Common::ScientificNotation::SetScientificNotationString(currentSavings));
}

void PiggyPopupProgressView::UpdateTimer(double timeLeft) {
  _timerText->Set(Common::ToFormatTimeWithOptionalDays(Common::TimeSpan(std::int64_t(timeLeft)), _daysLocalization));
}

// ---- the price

void PiggyPopupPurchaseButtonView::Describe(Fields<PiggyPopupPurchaseButtonView>& f) {
  using T = PiggyPopupPurchaseButtonView;
  f("_fadeDuration", &T::_fadeDuration);
  f("_buttonObject", &T::_buttonObject);
  f("_canvasGroup", &T::_canvasGroup);
  f("_button", &T::_button);
  f("_buttonImage", &T::_buttonImage);
  f("_buttonText", &T::_buttonText);
  f("_activeSprite", &T::_activeSprite);
  f("_inactiveSprite", &T::_inactiveSprite);
}

Task<> PiggyPopupPurchaseButtonView::Show() {
  _buttonObject->SetActive(true);
  return FadeIn(*_canvasGroup, _fadeDuration, Destroyed());
}

Task<> PiggyPopupPurchaseButtonView::Hide() {
  if (!_buttonObject->IsActive()) co_return;
  Engine::KillTweens(_canvasGroup);
  co_await FadeTo(*_canvasGroup, 0, _fadeDuration).Await(Destroyed());
  _buttonObject->SetActive(false);
}

// ---- the banner

void PiggyBannerView::Describe(Fields<PiggyBannerView>& f) {
  f("_bannerFadeDuration", &PiggyBannerView::_bannerFadeDuration);
  f("_bannerImage", &PiggyBannerView::_bannerImage);
  f("_bannerCanvasGroup", &PiggyBannerView::_bannerCanvasGroup);
  f("_defaultBannerSprite", &PiggyBannerView::_defaultBannerSprite);
}

Task<bool> PiggyBannerView::TryShow() {
  if (_bannerImage->Picture() == _defaultBannerSprite) co_return false;
  Owner().SetActive(true);
  co_await FadeIn(*_bannerCanvasGroup, _bannerFadeDuration, Destroyed());
  co_return true;
}

// ---- the extra rewards

void ExtraRewardElementView::Describe(Fields<ExtraRewardElementView>& f) {
  f("_showAudio", &ExtraRewardElementView::_showAudio);
  f("_animator", &ExtraRewardElementView::_animator);
  f("_image", &ExtraRewardElementView::_image);
  f("_text", &ExtraRewardElementView::_text);
}

void ExtraRewardElementView::SetData(Common::SkuId sku, std::string text) {
  _sku = sku;
  _image->SetGraphicBySkuId(sku);
  _text->Set(std::move(text));
}

Task<> ExtraRewardElementView::Show(CancellationToken token) {
  Owner().SetActive(true);
  _showAudio->Play();
  return Common::PlayAsync(_animator, "benefit_show", std::move(token));
}

Task<> ExtraRewardElementView::Hide(CancellationToken token) {
  if (!Owner().IsActive()) co_return;
  co_await Common::PlayAsync(_animator, "benefit_hide", token);
  Owner().SetActive(false);
  _sku.reset();
}

void PiggyExtraRewardsView::Describe(Fields<PiggyExtraRewardsView>& f) {
  using T = PiggyExtraRewardsView;
  f("_pillarFadeDuration", &T::_pillarFadeDuration);
  f("_delayBetweenShowElements", &T::_delayBetweenShowElements);
  f("_delayBetweenHideElements", &T::_delayBetweenHideElements);
  f("_pillarCanvasGroup", &T::_pillarCanvasGroup);
  f("_extraRewardElementViews", &T::_extraRewardElementViews);
}

void PiggyExtraRewardsView::InitView(const Common::SkuAmounts& rewards) {
  for (size_t next = 0; auto& [sku, amount] : rewards) {
    if (next == _extraRewardElementViews.size()) break;
    _extraRewardElementViews[next++]->SetData(sku, Common::GetRewardCountString(sku, amount));
  }
}

Task<> PiggyExtraRewardsView::Show() {
  _showing = CancellationSource::Linked({Destroyed()});
  auto token = _showing.Token();
  Owner().SetActive(true);
  co_await FadeIn(*_pillarCanvasGroup, _pillarFadeDuration, token);
  for (auto& element : auto(_extraRewardElementViews)) {
    if (!element->IsDataSet()) continue;
    element->Show(token).Forget();
    co_await Delay(_delayBetweenShowElements, token);
  }
}

Task<> PiggyExtraRewardsView::Hide() {
  _showing.Cancel();
  auto token = Destroyed();
  for (auto elements = _extraRewardElementViews; auto& element : elements | std::views::reverse) {
    if (!element->IsDataSet()) continue;
    element->Hide(token).Forget();
    co_await Delay(_delayBetweenHideElements, token);
  }
}

}  // namespace Features::Piggy
