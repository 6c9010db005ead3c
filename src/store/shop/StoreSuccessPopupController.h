#pragma once
#include "framework/controllers/Controller.h"
#include "presentation/windows/OpensViews.h"
#include "presentation/windows/background/BackgroundControllers.h"
#include "store/shop/views/StoreSuccessView.h"

namespace Features::Store {

struct StoreSuccessRequest {
  Engine::Link<Engine::Node> TargetTransform;
  Engine::Link<BuyableView> Bought;  ///< is taken out of the shop, and goes with the popup
  bool IsSmallPack = false;
};

/// Thanks the player, until the popup's button is pressed.
class StoreSuccessPopupController : public Controller<StoreSuccessRequest>, public Common::OpensViews {
 public:
  static constexpr auto SuccessPopupKey = "SuccessStorePopup";
  explicit StoreSuccessPopupController(Factory<Common::BackgroundAtCustomPlaceController> background)
      : _backgroundFactory(std::move(background)) {}

 private:
  Task<> OnInitialize(StoreSuccessRequest request, CancellationToken token) override;
  Task<> Running(CancellationToken token) override;
  Task<> OnStop(bool isForced) override;

  Factory<Common::BackgroundAtCustomPlaceController> _backgroundFactory;
  Ref<Common::BackgroundAtCustomPlaceController> _background;
  StoreSuccessRequest _request;
  Engine::Link<StoreSuccessView> _view;
};

}  // namespace Features::Store
