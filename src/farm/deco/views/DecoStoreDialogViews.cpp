/*
 * Fills the small popups over the store and passes their button clicks on as events. Each Describe
 * pairs the link fields with names, and the other methods use those links without testing them, so
 * they have to be set before anything is shown. The views make no decisions of their own: the
 * caller chooses between price and information and reacts to the events.
 */
#include "farm/deco/views/DecoStoreDialogViews.h"

#include "common/numbers/ScientificNotation.h"
#include "engine/scene/LinkFields.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"

namespace Features::Deco {

void DecoStoreConfirmationPopupView::Describe(Fields<DecoStoreConfirmationPopupView>& f) {
  f.Base<ClosableWindow>();
  f("_itemName", &DecoStoreConfirmationPopupView::_itemName);
  f("_buyButtonObject", &DecoStoreConfirmationPopupView::_buyButtonObject);
  f("_metaInfoObject", &DecoStoreConfirmationPopupView::_metaInfoObject);
  f("_buyButton", &DecoStoreConfirmationPopupView::_buyButton);
  f("_currencyText", &DecoStoreConfirmationPopupView::_currencyText);
  f("_metaItemInfoText", &DecoStoreConfirmationPopupView::_metaItemInfoText);
  f("_closers", &DecoStoreConfirmationPopupView::_closers);
  f("_ribbonImage", &DecoStoreConfirmationPopupView::_ribbonImage);
  f("_currencyImage", &DecoStoreConfirmationPopupView::_currencyImage);
  f("_contentParent", &DecoStoreConfirmationPopupView::_contentParent);
}

void DecoStoreConfirmationPopupView::OnCreated() {
  // The base does its own preparation before the buy button is bound to the event.
  ClosableWindow::OnCreated();
  Bind(_buyButton, BuyButtonClicked);
}

// The buy button and the information exclude each other, and the ribbon goes with the information.
// The later call of SetItemPrice or SetMetaInfo therefore decides what is seen.
void DecoStoreConfirmationPopupView::ShowPrice(bool isShown) {
  _buyButtonObject->SetActive(isShown);
  _metaInfoObject->SetActive(!isShown);
  _ribbonImage->Owner().SetActive(!isShown);
}

void DecoStoreConfirmationPopupView::SetItemName(std::string name) { _itemName->Set(std::move(name)); }

void DecoStoreConfirmationPopupView::SetItemPrice(int price) {
  ShowPrice(true);
  _currencyText->Set(std::to_string(price));
}

void DecoStoreConfirmationPopupView::SetMetaInfo(std::string text) {
  ShowPrice(false);
  _metaItemInfoText->Set(std::move(text));
}

void DecoStoreConfirmationPopupView::SetCurrencyImage(const Engine::Sprite& currency) {
  _currencyImage->SetPicture(currency);
}

void DecoStoreConfirmationPopupView::SetCloseButtonActive(bool isActive) {
  // All closers switch together, so that no other way to close the window is left over.
  for (auto& closer : _closers) closer->SetActive(isActive);
}

// ---- amounts

void DecoCurrencyPopupView::Describe(Fields<DecoCurrencyPopupView>& f) {
  f.Base<ClosableWindow>();
  f("_currencyImages", &DecoCurrencyPopupView::_currencyImages);
  f("_currencyText", &DecoCurrencyPopupView::_currencyText);
  f("_actionButton", &DecoCurrencyPopupView::_actionButton);
}

void DecoCurrencyPopupView::OnCreated() {
  ClosableWindow::OnCreated();
  Bind(_actionButton, ActionButtonClicked);
}

void DecoCurrencyPopupView::Setup(int currencyAmount, Engine::Sprite currencyImage) {
  // Amounts go through the shared number format here, while the price in the confirmation is
  // written as plain digits.
  _currencyText->Set(Common::ScientificNotation::SetScientificNotationString(currencyAmount));
  for (auto& image : _currencyImages) image->SetPicture(currencyImage);
}

Engine::Link<Engine::Node> DecoCurrencyPopupView::CurrencyAnchor() const { return _currencyText->OwnerLink(); }

}  // namespace Features::Deco
