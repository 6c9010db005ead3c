#include "store/purchase/api/PurchaseWithLoaderController.h"

#include "base/Log.h"
#include "presentation/windows/loaders/LoaderControllers.h"

namespace Features::Payments {

Task<PurchasingResultDescription> PurchaseWithLoaderController::RunningForResult(CancellationToken token) {
  auto loader = Children().Create(_loader);
  co_await loader->Initialize(_request.Loader, token);
  token.ThrowIfCancelled();
  using enum PurchasingErrorResult;
  auto result = PurchasingResultDescription::Failed(PurchaseWasFailedContactSupport, _request.Purchase.Product);
  try {
    bool isOnOffer = !_request.IsStillOnOffer || co_await _request.IsStillOnOffer(token);
    result = isOnOffer ? co_await _payments->PurchaseShopProduct(_request.Purchase, token)
                       : PurchasingResultDescription::Failed(PurchaseWasFailedButUserWasNotCharged,
                                                             _request.Purchase.Product);
  } catch (const Error&) {
    Logger().Error("The purchase failed", std::current_exception());
  }
  token.ThrowIfCancelled();
  co_await loader->Execute(token);
  co_return result;
}

}  // namespace Features::Payments
