/*
 * Buys a product behind a loader and always prefers an answer to an exception, except when its own
 * token is cancelled. If asked, it first compares the product with its current page and stops
 * before payment when they differ.
 */
#include "store/purchase/api/PurchaseWithLoaderController.h"

#include "base/Log.h"
#include "presentation/windows/loaders/LoaderControllers.h"
#include "store/purchase/api/ShopProductExtensions.h"

namespace Features::Payments {

Task<PurchasingResultDescription> PurchaseWithLoaderController::RunningForResult(CancellationToken token) {
  auto loader = Children().Create(_loader);
  co_await loader->Initialize(Payload().Loader, token);
  token.ThrowIfCancelled();
  using enum PurchasingErrorResult;
  // The answer if Purchase throws. Money may have been taken by then, so it is an error for which
  // MayBeCharged is true.
  auto result = PurchasingResultDescription::Failed(PurchaseWasFailedContactSupport, Payload().Purchase.Product);
  try {
    result = co_await Purchase(token);
  } catch (const Error&) {
    Logger().Error("The purchase failed", std::current_exception());
  }
  // The facade answers a cancellation as a failure instead of throwing it, so the token itself has
  // to be asked.
  token.ThrowIfCancelled();
  co_await loader->Execute(token);
  co_return result;
}

/// A page that can't be loaded counts as unchanged.
Task<PurchasingResultDescription> PurchaseWithLoaderController::Purchase(CancellationToken token) {
  auto& product = Payload().Purchase.Product;
  if (Payload().LooksFirst) {
    auto page = co_await _payments->GetShopProducts(std::int32_t(product->PaymentPageId), token);
    token.ThrowIfCancelled();
    auto found = std::ranges::find(page.ShopProducts, product->PaymentPageOptionId, &ShopProduct::PaymentPageOptionId);
    auto now = found == page.ShopProducts.end() ? nullptr : *found;
    // A product missing from a loaded page counts as changed, with a null product in the answer.
    // One that went from "$4.99" to "$5.99" is answered in its new form.
    if (page.Result == ShopProductsReceivedResult::Ok && !(now && IsSameBargain(*now, *product))) {
      co_return PurchasingResultDescription::Failed(PurchasingErrorResult::ProductHasChanged, now);
    }
  }
  co_return co_await _payments->PurchaseShopProduct(Payload().Purchase, token);
}

}  // namespace Features::Payments
