#pragma once
#include "base/Task.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "store/shop/views/StoreProductView.h"
#include "store/shop/views/StoreStripView.h"

namespace Features::Store {

/// The shop's room, with the strip of products and the promotion area at its left.
class StorePopupView : public Engine::Component {
 public:
  using MakeProduct = std::function<StoreProductView&(bool isBundle, Engine::Node& parent)>;

  Event<> CloseClicked;
  Event<int> ProductClicked;  ///< with the product's index, or kMonetizationAreaProductIndex

  void SetBalance(std::string credits);
  void CreateLayout(const StoreLayout& layout, const std::optional<MonetizationAreaViewData>& area,
                    const MakeProduct& makeProduct);
  Task<> AnimateShowing(int startColumn, CancellationToken token);
  /// These two also make room for a popup, and leave the strip as it is.
  Task<> ShowWithAnimation(CancellationToken token);
  Task<> HideWithAnimation();
  /// Plays a state on all products.
  Task<> AnimateProducts(std::string state, CancellationToken token);
  /// Brings the bought product into view and lets it answer.
  Task<> AnimateSuccess(int index, CancellationToken token);

  BuyableView& ViewOf(int index) const;
  MonetizationAreaView& Area() const { return *_monetizationArea; }
  const std::vector<Engine::Link<StoreProductView>>& ProductViews() const { return _productViews; }
  const StoreStripView& Strip() const { return *_strip; }
  Engine::Link<Engine::Node> StoreCouponsShelfParent() const { return _storeCouponsShelfParent; }
  static void Describe(Fields<StorePopupView>& f);

 private:
  Task<> PlayIntroSounds(CancellationToken token);
  Task<> ShowMonetizationArea(CancellationToken token);

  Engine::Link<Engine::Animator> _animator;
  Engine::Link<StoreStripView> _strip;
  Engine::Link<MonetizationAreaView> _monetizationArea;
  Engine::Link<Engine::Node> _storeCouponsShelfParent;
  Engine::Link<Engine::Button> _closeButton;
  Engine::Link<Engine::Text> _balanceText;
  Engine::Link<Common::Audio> _introAudioOpen, _signDrop, _introAudioList, _bundleSelected;

  std::vector<Engine::Link<StoreProductView>> _productViews;
  std::vector<Subscription> _clicks;
  bool _hasArea = false, _isShown = false;
};

}  // namespace Features::Store
