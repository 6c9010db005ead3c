#pragma once
#include "engine/graphics/Sprite.h"
#include "presentation/windows/ClosableWindow.h"

namespace Engine {
class Image;
class Text;
}  // namespace Engine

// The small popups over the store.

namespace Features::Deco {

/// Asks before a purchase, or tells which live event gives the item.
class DecoStoreConfirmationPopupView : public Common::ClosableWindow {
 public:
  Event<> BuyButtonClicked;

  void SetItemName(std::string name);
  void SetItemPrice(int price);
  /// The text takes the place of the price.
  void SetMetaInfo(std::string text);
  void SetCurrencyImage(const Engine::Sprite& currency);
  void SetCloseButtonActive(bool isActive);
  Engine::Link<Engine::Node> ContentParent() const { return _contentParent; }
  static void Describe(Fields<DecoStoreConfirmationPopupView>& f);

 protected:
  void OnCreated() override;

 private:
  void ShowPrice(bool isShown);

  Engine::Link<Engine::Text> _itemName, _currencyText, _metaItemInfoText;
  Engine::Link<Engine::Node> _buyButtonObject, _metaInfoObject, _contentParent;
  Engine::Link<Engine::Button> _buyButton;
  Engine::Link<Engine::Image> _ribbonImage, _currencyImage;
  std::vector<Engine::Link<Engine::Node>> _closers;  // whatever closes it
};

/// Shows an amount of the currency, and has one thing to do: play a level or collect a gift. So are the popups that
/// explain the store, that tell of too little currency and that bring the first currency.
class DecoCurrencyPopupView : public Common::ClosableWindow {
 public:
  Event<> ActionButtonClicked;

  void Setup(int currencyAmount, Engine::Sprite currencyImage);
  Engine::Link<Engine::Node> CurrencyAnchor() const;
  static void Describe(Fields<DecoCurrencyPopupView>& f);

 protected:
  void OnCreated() override;

 private:
  std::vector<Engine::Link<Engine::Image>> _currencyImages;
  Engine::Link<Engine::Text> _currencyText;
  Engine::Link<Engine::Button> _actionButton;
};

/// A picture of all that the collection has.
class DecoStoreCollectionPreviewPopupView : public Common::ClosableWindow {
 public:
  static void Describe(Fields<DecoStoreCollectionPreviewPopupView>& f) { f.Base<ClosableWindow>(); }
};

}  // namespace Features::Deco
