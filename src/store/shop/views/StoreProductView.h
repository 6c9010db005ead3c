#pragma once
#include "base/Task.h"
#include "engine/graphics/Sprite.h"
#include "engine/text/Text.h"
#include "store/shop/StoreLayout.h"
#include "store/shop/views/BuyableView.h"

namespace Features::Store {

/// Shows one of several pictures; a number beyond them shows the first.
class BundleIconView : public Engine::Component {
 public:
  void SetImageIndex(int index);
  static void Describe(Fields<BundleIconView>& f);

 private:
  std::vector<Engine::Sprite> _sprites;
};

/// The items of a bundle, in one or two rows. Those beyond its places are left out.
class BenefitsView : public Engine::Component {
 public:
  void SetBenefitsAmount(std::span<const std::int64_t> benefits);
  static void Describe(Fields<BenefitsView>& f);

 private:
  void Arrange(int count);

  std::vector<Engine::Sprite> _benefitsSprites;       // one for each kind
  std::vector<Engine::Link<Engine::Node>> _benefits;  // each with an image and a text below it
  float _roomyScale = 1.1f, _besideOffset = 37;
};

/// The former amount of credits, and a seal that comes after the shop has opened.
class SaleView : public Engine::Component {
 public:
  static constexpr float SaleAnimationDelay = 2.43f;
  void SetData(bool isSale, const std::string& coinsWithoutDiscount);
  Task<> AnimateSale(CancellationToken token);
  static void Describe(Fields<SaleView>& f);

 private:
  Engine::Link<Engine::Node> _saleSign, _creditsNoDiscountSign;
  Engine::Link<Engine::Animator> _saleAnimator;
  Engine::Link<Engine::Text> _coinsWithoutDiscountText;
  bool _isSale = false;
};

/// A pack of credits or a bundle; their templates differ.
class StoreProductView : public BuyableView {
 public:
  void SetViewData(const StoreProductViewData& data);
  Task<> AnimateSale(CancellationToken token) { return _saleView->AnimateSale(std::move(token)); }
  Task<> AnimatePurchase(CancellationToken token) override { return Animate("BundleBuy", std::move(token)); }
  Engine::Link<Engine::Node> IconParent() const { return _iconParent; }
  /// Takes a skin of its own; switched off until then.
  Engine::Node& Badge() const { return *_badge; }
  static void Describe(Fields<StoreProductView>& f);

 private:
  Engine::Link<Engine::Text> _creditsText, _saleCreditsText, _vipPointsText;
  Engine::Link<Engine::Node> _vipPoints, _iconParent, _badge, _mostPopularSign, _bestValueSign;
  Engine::Link<SaleView> _saleView;
  std::vector<Engine::Link<BundleIconView>> _pictures;  // all that change with the rank of the price
  Engine::Link<BenefitsView> _benefitsView;             // may be missing
};

}  // namespace Features::Store
