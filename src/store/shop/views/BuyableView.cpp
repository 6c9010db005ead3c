/*
 * Base for shop items with a price button, and the promotion area built on it. Subclasses pass a
 * price text to SetPrice, which shows or hides the button and forwards its presses to Clicked.
 * Animations run through Animate, so purchase effects differ by the name of the state that is
 * played.
 */
#include "store/shop/views/BuyableView.h"

#include "common/animation/AnimatorTasks.h"
#include "common/numbers/ScientificNotation.h"
#include "common/texts/StringFormat.h"
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "store/purchase/api/ShopProductExtensions.h"

namespace Features::Store {

std::string WithCreditsIcon(const std::string& amount) {
  return Common::ToGlxSpriteTag("IconCreditsSoft") + " " + amount;
}

void BuyableView::Describe(Fields<BuyableView>& f) {
  f("_buyButton", &BuyableView::_buyButton);
  f("_priceText", &BuyableView::_priceText);
  f("_animator", &BuyableView::_animator);
  f("_creditsSource", &BuyableView::_creditsSource);
}

void BuyableView::SetPrice(const std::string& price) {
  _buyButton->Owner().SetActive(!price.empty());
  _priceText->Set(price);
  // One field holds the subscription, so setting a price again replaces the former one instead of
  // adding a second.
  _clicks = _buyButton->Clicked.Subscribe(this, [this] { Clicked(); });
}

Task<> BuyableView::Animate(std::string state, CancellationToken token) {
  // The linked token ends the wait when the caller cancels or the view is destroyed.
  return Common::PlayAsync(_animator, std::move(state), GetLinkedToken(std::move(token), Destroyed()));
}

void MonetizationAreaView::Describe(Fields<MonetizationAreaView>& f) {
  f.Base<BuyableView>();
  f("_offersCounter", &MonetizationAreaView::_offersCounter);
  f("_creditsCounter", &MonetizationAreaView::_creditsCounter);
  f("_creditsPlate", &MonetizationAreaView::_creditsPlate);
}

void MonetizationAreaView::Init(const MonetizationAreaViewData& data) {
  auto& product = data.Product;
  _offersCounter->Set(data.OffersCount);
  _creditsPlate->SetActive(product && Payments::ContainsCoins(*product));
  // An empty price switches the button off, so an area without a product can't be bought.
  product ? ShowProduct(*product) : SetPrice("");
}

void MonetizationAreaView::ShowProduct(const Common::ShopProduct& product) {
  SetPrice(Payments::GetPriceText(product));
  _creditsCounter->Set(WithCreditsIcon(Common::ScientificNotation::SetScientificNotationString(product.Coins)));
}

Task<> MonetizationAreaView::Show(CancellationToken token) {
  Owner().SetActive(true);
  return Animate("ShowArea", std::move(token));
}

}  // namespace Features::Store
