#include "store/shop/StoreSuccessPopupController.h"

#include "base/WhenAll.h"

namespace Features::Store {

Task<> StoreSuccessPopupController::OnInitialize(StoreSuccessRequest request, CancellationToken token) {
  _request = request;
  _background = Children().Create(_backgroundFactory);
  _background->IsAwaitingAnimationOnStop = false;
  co_await _background->Initialize(request.TargetTransform, token);
  _view = co_await OpenView<StoreSuccessView>(SuccessPopupKey, request.TargetTransform, token);
}

Task<> StoreSuccessPopupController::Running(CancellationToken token) {
  co_await WhenAll(
      TaskList(_background->Execute(token), _view->AnimateProduct(_request.Bought, _request.IsSmallPack, token)));
  co_await _view->ButtonPressed(token);
}

// The fade runs beside the shop's own hiding, which takes as long.
Task<> StoreSuccessPopupController::OnStop(bool) {
  if (_view) _view->Hide();
  return {};
}

}  // namespace Features::Store
