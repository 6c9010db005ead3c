#pragma once
#include "presentation/windows/popups/GenericPopupRequest.h"
#include "presentation/windows/popups/GenericPopupView.h"

namespace Common {
struct IAssetProvider;

/// The window of a request, from its template to its end. States and controllers decide what its buttons mean.
class StockPopup : public Object {
 public:
  static constexpr auto TemplateKey = "GenericPopup";
  explicit StockPopup(Ref<IAssetProvider> assetProvider) : _assetProvider(std::move(assetProvider)) {}

  Event<int> ButtonClicked;  ///< 0: the first
  Event<> CloseClicked;      ///< the close button or the backdrop

  /// Lays the window out, still hidden. Labels may arrive later.
  Task<> Open(GenericPopupRequest request, CancellationToken token);
  GenericPopupView& View() const { return *_view; }
  /// Hides it, destroys it and releases its template; also before or while it is opened. Only the first call counts.
  Task<> Close(bool isForced);

 private:
  Ref<IAssetProvider> _assetProvider;
  Ref<GenericPopupView> _view;
  Subscription _buttonClicks, _closeClicks;
  CancellationSource _closing;
};

}  // namespace Common
