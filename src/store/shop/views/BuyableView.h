#pragma once
#include "base/Event.h"
#include "base/Fields.h"
#include "base/Task.h"
#include "common/player/records/ShopProduct.h"
#include "engine/Forward.h"
#include "engine/scene/Node.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"

namespace Engine {
class Animator;
}

namespace Features::Store {

/// Something in the shop with a price on a button.
class BuyableView : public Engine::Component {
 public:
  Event<> Clicked;
  /// Where bought credits fly from.
  Engine::Link<Engine::Node> CreditsSource() const { return _creditsSource; }
  /// Plays a state of its animator.
  Task<> Animate(std::string state, CancellationToken token);
  /// Plays in the shop, right after the purchase.
  virtual Task<> AnimatePurchase(CancellationToken token) = 0;
  /// Plays on its way into the success popup.
  virtual Task<> AnimatePurchaseFinal(CancellationToken) { return {}; }
  static void Describe(Fields<BuyableView>& f);

 protected:
  /// Without a price there is no button.
  void SetPrice(const std::string& price);

 private:
  Engine::Link<Engine::Button> _buyButton;
  Engine::Link<Engine::Text> _priceText;
  Engine::Link<Engine::Animator> _animator;
  Engine::Link<Engine::Node> _creditsSource;
  Subscription _clicks;
};

struct MonetizationAreaViewData {
  Ref<Common::ShopProduct> Product;  ///< none: the area only shows its picture
  std::string OffersCount = {};      ///< empty without a limit
};

class MonetizationAreaView : public BuyableView {
 public:
  void Init(const MonetizationAreaViewData& data);
  void ShowProduct(const Common::ShopProduct& product);
  Task<> Show(CancellationToken token);
  Task<> AnimatePurchase(CancellationToken token) override { return Animate("BuyArea_1", std::move(token)); }
  Task<> AnimatePurchaseFinal(CancellationToken token) override { return Animate("BuyArea_2", std::move(token)); }
  static void Describe(Fields<MonetizationAreaView>& f);

 private:
  Engine::Link<Engine::Text> _offersCounter, _creditsCounter;
  Engine::Link<Engine::Node> _creditsPlate;
};

/// The icon of credits, then the amount.
std::string WithCreditsIcon(const std::string& amount);

}  // namespace Features::Store
