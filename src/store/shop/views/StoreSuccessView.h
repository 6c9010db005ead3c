#pragma once
#include "base/Task.h"
#include "engine/ui/Button.h"
#include "store/shop/views/BuyableView.h"

namespace Engine {
class CanvasGroup;
}

namespace Features::Store {

/// The thanks after a purchase, around the product's own view.
class StoreSuccessView : public Engine::Component {
 public:
  /// Takes the view out of the shop, flies it to the middle, and on to its place while the thanks appear.
  Task<> AnimateProduct(Engine::Link<BuyableView> bought, bool isSmallPack, CancellationToken token);
  Task<> ButtonPressed(CancellationToken token);
  void Hide();
  static void Describe(Fields<StoreSuccessView>& f);

 private:
  // Markers, whose place and scale the product takes.
  Engine::Link<Engine::Node> _productCenterPosition, _smallProductCenterPosition;
  Engine::Link<Engine::Node> _productFinalPosition, _smallProductFinalPosition;
  Engine::Link<Engine::Animator> _animator;  // of all but the product
  Engine::Link<Engine::CanvasGroup> _canvasGroup;
  Engine::Link<Engine::Button> _button;
};

}  // namespace Features::Store
