#include "store/offers/personal/views/PersonalOfferViews.h"

#include "common/time/TimeFormat.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"

namespace Features::Offers {

// ---- a reward

void PersonalOfferDynamicRewardItemView::Describe(Fields<PersonalOfferDynamicRewardItemView>& f) {
  f.Base<OfferRewardView>();
  f("_credits", &PersonalOfferDynamicRewardItemView::_credits);
  f("_cell", &PersonalOfferDynamicRewardItemView::_cell);
  f("_body", &PersonalOfferDynamicRewardItemView::_body);
}

void PersonalOfferDynamicRewardItemView::InitSwitchedOff(Common::SkuGraphicId graphic, std::string countText) {
  bool isCredits = graphic == Common::SkuGraphicId::Credits;
  _credits->Owner().SetActive(isCredits);
  _cell->SetActive(!isCredits);
  if (isCredits) _credits->Init(Common::SkuGraphicId::CoinStack_Reward, countText);
  Init(graphic, std::move(countText));
  Owner().Get<Common::DynamicAssets::DynamicGameObject>()->SetAssetKey(ToText(graphic));
  Owner().Get<Common::DynamicAssets::DynamicRectTransform>()->SetAssetKey(ToText(graphic));
  Owner().SetActive(false);
}

void PersonalOfferDynamicRewardItemView::Appear(float delay) {
  _body->SetScale({0, 0, 1});
  ScaleTo(*_body, 1, 0.25f).By(Engine::Ease::OutBack).After(delay);
}

// ---- an option

void PersonalOfferLayoutView::Describe(Fields<PersonalOfferLayoutView>& f) {
  f("_rewardsRoot", &PersonalOfferLayoutView::_rewardsRoot);
  f("_buttonsParent", &PersonalOfferLayoutView::_buttonsParent);
  f("_unavailableButton", &PersonalOfferLayoutView::_unavailableButton);
  f("_rewardedImage", &PersonalOfferLayoutView::_rewardedImage);
  f("_seal", &PersonalOfferLayoutView::_seal);
  f("_buyButton", &PersonalOfferLayoutView::_buyButton);
  f("_buyText", &PersonalOfferLayoutView::_buyText);
  f("_unavailableText", &PersonalOfferLayoutView::_unavailableText);
  f("_sealText", &PersonalOfferLayoutView::_sealText);
}

void PersonalOfferLayoutView::OnCreated() {
  _buttonsHeight = _buttonsParent->Size().y;
  _rewardedSize = _rewardedImage->Size();
}

void PersonalOfferLayoutView::InitView(Ref<Common::ShopProduct> product, PersonalOfferButtonViewType buttonType,
                                       Engine::Node& buttonsContainer, const std::string& priceText) {
  _seal->SetActive(product->CoinsDiscountPercentage > 0);
  _sealText->Set(std::to_string(product->CoinsDiscountPercentage) + "%");
  _buyText->Set(priceText);
  _unavailableText->Set(priceText);
  float grown = _buttonsParent->Size().y / _buttonsHeight;
  for (auto* button : {&_buyButton->Owner(), _unavailableButton.Get()}) {
    button->Get<Engine::Image>()->SetBorderScale(grown);
  }
  _rewardedImage->SetSize(_rewardedSize * grown);
  _buyButton->Owner().SetActive(buttonType == PersonalOfferButtonViewType::Default);
  _rewardedImage->SetActive(buttonType == PersonalOfferButtonViewType::Rewarded);
  _unavailableButton->SetActive(buttonType == PersonalOfferButtonViewType::Unavailable);
  _buttonsParent->SetParent(buttonsContainer, Engine::Keep::LocalPlace);
  Bind(_buyButton, [this, product] { OnBuy(product); });
}

// ---- the popup

void PersonalOfferPopupView::Describe(Fields<PersonalOfferPopupView>& f) {
  f.Base<ClosableWindow>();
  f("_layoutsContainer", &PersonalOfferPopupView::_layoutsContainer);
  f("_buttonsContainer", &PersonalOfferPopupView::_buttonsContainer);
  f("_timerText", &PersonalOfferPopupView::_timerText);
}

void PersonalOfferPopupView::SetTimerText(std::int64_t secondsToEnd) {
  _timerText->Set(Common::ToTotalHoursMinSecs(std::chrono::seconds(secondsToEnd)));
}

void PersonalOfferPopupView::OnShow() {
  constexpr float kFirstPrize = 0.25f, kBetweenPrizes = 0.08f;
  for (auto* animator : Owner().AllBelow<Engine::Animator>(Engine::Search::ActiveOnly)) animator->SetTrigger("show");
  for (auto* layout : _layoutsContainer->AllBelow<PersonalOfferLayoutView>()) {
    float delay = kFirstPrize;
    for (auto* item : layout->Owner().AllBelow<PersonalOfferDynamicRewardItemView>(Engine::Search::ActiveOnly)) {
      item->Appear(std::exchange(delay, delay + kBetweenPrizes));
    }
  }
}

}  // namespace Features::Offers
