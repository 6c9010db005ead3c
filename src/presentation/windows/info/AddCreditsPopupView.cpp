/*
 * Fills the popup that tells what was added to the account. Prepare takes all the data at once,
 * sets the texts and turns off each group or item that has nothing to show. The three buttons are
 * subscribed once, when the view is created, and call whatever callback the latest Prepare has
 * stored.
 */
#include "presentation/windows/info/AddCreditsPopupView.h"

#include "common/numbers/ScientificNotation.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"

namespace Common {
using Engine::Link;
using Engine::Node;
using Engine::Text;

void AddCreditsPopupView::Describe(Fields<AddCreditsPopupView>& f) {
  f.Base<UIWindow>();
  f("_backgroundButton", &AddCreditsPopupView::_backgroundButton);
  f("_close", &AddCreditsPopupView::_close);
  f("_closeButton", &AddCreditsPopupView::_closeButton).In("_close");
  f("_title", &AddCreditsPopupView::_title);
  f("_titleField", &AddCreditsPopupView::_titleField).In("_title");
  f("_body", &AddCreditsPopupView::_body);
  f("_bodyField", &AddCreditsPopupView::_bodyField).In("_body");
  f("_credits", &AddCreditsPopupView::_credits);
  f("_creditsAmountField", &AddCreditsPopupView::_creditsAmountField).In("_credits");
  f("_creditsTextField", &AddCreditsPopupView::_creditsTextField).In("_credits");
  f("_vip", &AddCreditsPopupView::_vip);
  f("_vipAmountField", &AddCreditsPopupView::_vipAmountField).In("_vip");
  f("_vipTextField", &AddCreditsPopupView::_vipTextField).In("_vip");
  f("_freeItemsParent", &AddCreditsPopupView::_freeItemsParent);
  f("_items", &AddCreditsPopupView::_items).In("_freeItemsParent");
  f("_mainButton", &AddCreditsPopupView::_mainButton);
  f("_mainButtonText", &AddCreditsPopupView::_mainButtonText).In("_mainButton");
}

void AddCreditsPopupView::OnCreated() {
  UIWindow::OnCreated();
  for (auto& button : {_mainButton, _closeButton, _backgroundButton}) {
    _clicks.push_back(button->Clicked.Subscribe(this, [this] {
      // A copy is called, because the callback may prepare the view again and so replace the
      // stored function while it runs. An empty one is skipped.
      if (auto close = _onClosePopup) close();
    }));
  }
}

// Turns off the whole group and not just the field, so that labels and pictures inside it go too.
static void ShowGroup(const Link<Node>& group, const Link<Text>& field, const std::string& text) {
  group->SetActive(!text.empty());
  field->Set(text);
}

// Zero and negative amounts give an empty text, which ShowGroup takes as a reason to hide the
// group.
static std::string AmountText(std::int64_t amount) {
  return amount < 1 ? "" : ScientificNotation::SetScientificNotationString(amount);
}

// "2hr" or "1.5hr"
static std::string HoursText(std::int64_t milliseconds) {
  // Divided as a double to keep the fraction: 7'200'000 gives exactly 2 and is written without
  // decimals, while 6'000'000 gives 1.67 and is rounded to "1.7hr".
  double hours = double(milliseconds) / 3'600'000;
  char text[32];
  std::snprintf(text, sizeof text, hours == std::floor(hours) ? "%.0fhr" : "%.1fhr", hours);
  return text;
}

// May be called again on the same view: each group and item is set either on or off, so nothing
// stays from the former data.
void AddCreditsPopupView::Prepare(AddCreditsPopupData data) {
  _onClosePopup = data.OnClosePopup;
  _close->SetActive(!data.IsBlockCloseButton);
  _mainButtonText->Set(data.ButtonText);
  ShowGroup(_title, _titleField, data.TitleText);
  ShowGroup(_body, _bodyField, data.BodyText);
  ShowGroup(_credits, _creditsAmountField, AmountText(data.Credits));
  _creditsTextField->Set(data.CreditsText);
  ShowGroup(_vip, _vipAmountField, AmountText(data.VipPoints));
  _vipTextField->Set(data.VipText);

  using enum Item;
  // Tells whether at least one item is shown; without any, their common parent is turned off as
  // well.
  bool isAny = false;
  for (auto [item, amount] : std::initializer_list<std::pair<Item, std::int64_t>>{
           {FreeWild, data.FreeWild},
           {FreeRound, data.FreeRounds},
           {FreePlus5, data.FreePlus5},
           {FreeUndo, data.FreeUndo},
           {TurboHarvest, data.TurboHarvest},
           {CardSlicer, data.PowerUpRemoveCardsAtStart},
           {Windmill, data.PowerUpClearPlayables},
           {RemoveCodeBreakers, data.PowerUpRemoveCodeBreaker},
           {RemoveBombs, data.PowerUpRemoveSuicide},
           {RemoveValueChangers, data.PowerUpRemoveValueChanger},
           {DoubleCredits, data.DoubleCredits},
           {DiceQuestEnergy, data.DiceQuestEnergy},
           {WildDrop, data.PowerUpWildDrop},
       }) {
    auto found = _items.find(item);
    // An item that the view has no node for is passed over and doesn't count. If only such items
    // have amounts, the parent stays hidden.
    if (found == _items.end()) continue;
    found->second->Owner().SetActive(amount > 0);
    if (amount <= 0) continue;
    isAny = true;
    // TurboHarvest is a length of time and goes without a plus. For the others the amount is at
    // least 1 here, so AmountText isn't empty and the plus doesn't stand alone.
    found->second->Text().Set(item == TurboHarvest ? HoursText(amount) : "+" + AmountText(amount));
  }
  _freeItemsParent->SetActive(isAny);
}

}  // namespace Common
