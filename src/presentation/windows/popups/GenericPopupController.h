#pragma once
#include "base/Container.h"
#include "framework/controllers/Controller.h"
#include "presentation/windows/popups/StockPopup.h"

namespace Common {
class BackgroundAtCustomPlaceController;

/// The stock popup over the dark background, for those who show it without a change of state: run it to its end. Only
/// the first button and, where there is one, the close button end it; where buttons lead isn't looked at.
class GenericPopupController : public Controller<GenericPopupRequest> {
 public:
  GenericPopupController(Ref<IAssetProvider> assetProvider, Factory<BackgroundAtCustomPlaceController> background)
      : _popup(std::make_shared<StockPopup>(std::move(assetProvider))),
        _backgroundControllerFactory(std::move(background)) {}

  /// Serves the back key of a state: presses the first button of the popup among its children. False without one.
  static bool PressBelow(ControllerBase& parent);

 protected:
  Task<> OnInitialize(GenericPopupRequest popupRequest, CancellationToken token) override;
  Task<> Running(CancellationToken token) override;
  Task<> OnStop(bool isForced) override;
  void OnDispose() override { _popup->Close(true).Forget(); }

 private:
  Ref<StockPopup> _popup;
  Factory<BackgroundAtCustomPlaceController> _backgroundControllerFactory;
  Ref<BackgroundAtCustomPlaceController> _background;
  CancellationSource _closed;
};

}  // namespace Common
