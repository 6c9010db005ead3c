/*
 * Runs an info popup by animator triggers and switches a price button between its looks.
 * GenericInfoPopupView starts the animations of its frame and icons together to show, and one
 * after the other to hide. PriceHolderView writes the texts of a mode first and then lets
 * ShowParts turn on just the parts that belong to it.
 */
#include "presentation/windows/info/InfoViews.h"

#include "base/WhenAll.h"
#include "common/animation/AnimatorTasks.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "presentation/windows/UIView.h"

namespace Common {

void GenericInfoPopupView::Describe(Fields<GenericInfoPopupView>& f) {
  f("_popupAnimator", &GenericInfoPopupView::_popupAnimator);
  f("_iconsAnimator", &GenericInfoPopupView::_iconsAnimator);
  f("_closeButton", &GenericInfoPopupView::_closeButton);
  // The trigger names are described fields like the links, so they aren't fixed in this code.
  f("_popupShowTriggerName", &GenericInfoPopupView::_popupShowTriggerName);
  f("_popupHideTriggerName", &GenericInfoPopupView::_popupHideTriggerName);
  f("_iconsShowTriggerName", &GenericInfoPopupView::_iconsShowTriggerName);
  f("_iconsHideTriggerName", &GenericInfoPopupView::_iconsHideTriggerName);
}

void GenericInfoPopupView::OnCreated() { Bind(_closeButton, CloseButtonClicked); }

Task<> GenericInfoPopupView::Show() {
  // Turned on before the triggers are set, so that they meet active animators.
  Owner().SetActive(true);
  std::vector<Task<>> shown;
  shown.push_back(TriggerAsync(*_popupAnimator, _popupShowTriggerName, Destroyed(), Sample::Now));
  shown.push_back(TriggerAsync(*_iconsAnimator, _iconsShowTriggerName, Destroyed(), Sample::Now));
  // Ends when both animations have ended. Each wait also gets the Destroyed token, so it is bound
  // to the life of the view.
  return WhenAll(std::move(shown));
}

// The icons go first, and the frame begins to close only when they are done. The node itself is
// left active.
Task<> GenericInfoPopupView::Hide() {
  co_await TriggerAsync(*_iconsAnimator, _iconsHideTriggerName, Destroyed());
  co_await TriggerAsync(*_popupAnimator, _popupHideTriggerName, Destroyed());
}

void PriceHolderView::Describe(Fields<PriceHolderView>& f) {
  f("_button", &PriceHolderView::_button);
  f("_view", &PriceHolderView::_view).On("_button");
  f("_priceContainer", &PriceHolderView::_priceContainer).In("_button");
  f("_priceText", &PriceHolderView::_priceText).In("_priceContainer");
  f("_priceWithoutDiscountTextContainer", &PriceHolderView::_priceWithoutDiscountTextContainer).In("_button");
  f("_priceWithoutDiscountText", &PriceHolderView::_priceWithoutDiscountText).In("_priceWithoutDiscountTextContainer");
  f("_saleBadge", &PriceHolderView::_saleBadge).In("_button");
  f("_freeElementCountContainer", &PriceHolderView::_freeElementCountContainer).In("_button");
  f("_freeElementCountText", &PriceHolderView::_freeElementCountText).In("_freeElementCountContainer");
}

void PriceHolderView::OnCreated() {
  // Until a mode is chosen, no price, badge or count is seen.
  ShowParts(false, false, false);
  Bind(_button, OnClick);
}

// Each call sets all four parts, so nothing remains from the former mode. The old price and the
// sale badge share one flag and come and go together.
void PriceHolderView::ShowParts(bool price, bool discount, bool free) {
  _priceContainer->SetActive(price);
  _priceWithoutDiscountTextContainer->SetActive(discount);
  _saleBadge->SetActive(discount);
  _freeElementCountContainer->SetActive(free);
}

void PriceHolderView::SwitchToCreditsMode(const std::string& creditPrice) {
  _priceText->Set(creditPrice);
  ShowParts(true, false, false);
}
void PriceHolderView::SwitchToDiscountMode(const std::string& creditPrice,
                                           const std::string& creditPriceWithoutDiscount) {
  _priceText->Set(creditPrice);
  _priceWithoutDiscountText->Set(creditPriceWithoutDiscount);
  ShowParts(true, true, false);
}
// The count is written as it is, so 0 is shown as "0" and doesn't lead back to the price.
void PriceHolderView::SwitchToFreeMode(int freeCount) {
  _freeElementCountText->Set(std::to_string(freeCount));
  ShowParts(false, false, true);
}

const std::string& PriceHolderView::FreePlus5CounterText() const { return _freeElementCountText->Get(); }
// Gives what the field holds, even while it is hidden: after SwitchToCreditsMode("500") and
// SwitchToFreeMode(2) it is still "500". The text alone doesn't tell which mode is on.
const std::string& PriceHolderView::CreditsPriceText() const { return _priceText->Get(); }

}  // namespace Common
