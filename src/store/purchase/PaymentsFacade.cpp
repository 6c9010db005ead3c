#include "store/purchase/PaymentsFacade.h"

#include "base/FrameLoop.h"
#include "base/RaisedFlag.h"

namespace Features::Payments {

PaymentsFacade::PaymentsFacade(Needs needs)
    : _use(std::move(needs)),
      _responses(_use.Executor->Responded.Subscribe([this](auto& response) { StoreCallback(response); })),
      _finalized(_use.Finalizer->ProductPurchaseFinalized.Subscribe(
          [this](auto& purchase) { ProductPurchaseFinalized.SafeInvoke(purchase); })) {}

void PaymentsFacade::StoreCallback(const StoreResponse& response) {
  switch (response.Type) {
    case StoreRequestType::Init: return _use.Initializer->SetStoreResponseResult(response);
    case StoreRequestType::PurchaseProduct: return _use.Purchases->SetStoreResponseResult(response);
    case StoreRequestType::FetchProducts: return _use.Products->SetStoreResponseResult(response);
    case StoreRequestType::ConsumeProduct: return;
  }
}

Task<> PaymentsFacade::InitializeStore(CancellationToken token) {
  if (_use.Initializer->IsInited() || _isInitInProcess) co_return;
  RaisedFlag initializing(_isInitInProcess);
  co_await _use.Initializer->InitializeStore(std::move(token));
}

Task<> PaymentsFacade::TryInitializeStore(CancellationToken token) {
  if (!_use.Online->IsOnline()) co_return;
  InitializeStore(_use.Lifetime->Token()).Forget();
  Deadline limit(SafeWaitingInitTime, Clock::Scaled);
  co_await WaitUntil([&] { return !_isInitInProcess || !_use.Online->IsOnline() || limit.IsOver(); }, token);
}

Task<ShopProductsReceivedResultDescription> PaymentsFacade::GetProducts(PageRequest page, CancellationToken token) {
  using enum ShopProductsReceivedResult;
  ShopProductsReceivedResultDescription failure{.Result = ShopError, .PageId = page.PageId, .Type = page.Group()};
  try {
    co_await TryInitializeStore(token);
    bool isOnline = _use.Online->IsOnline();
    if (_use.Initializer->IsInited() && isOnline) co_return co_await _use.Products->GetShopProducts(page, token);
    if (!isOnline) failure.Result = NoInternetError;
  } catch (const OperationCanceled&) {
    co_return failure;
  }
  auto cached = _use.Cache->GetPaymentPageFromCache(page.Group());
  if (cached.ShopProducts.empty()) co_return failure;
  co_return ShopProductsReceivedResultDescription{Ok, cached.ShopProducts, cached.AdditionalData, cached.PageId,
                                                  page.Group()};
}

Task<PurchasingResultDescription> PaymentsFacade::PurchaseShopProduct(PurchaseRequest request,
                                                                      CancellationToken token) {
  try {
    co_await TryInitializeStore(token);
    if (_use.Initializer->IsInited()) co_return co_await _use.Purchases->PurchaseShopProduct(request, token);
    co_return PurchasingResultDescription::Failed(PurchasingErrorResult::StoreIsNotPurchasable, request.Product);
  } catch (const OperationCanceled&) {
    co_return PurchasingResultDescription::Failed(PurchasingErrorResult::Undefined, request.Product);
  }
}

}  // namespace Features::Payments
