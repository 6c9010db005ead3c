/*
 * Opens the store and lets the caller wait for the answer. InitializeStore makes one Init request
 * and sleeps until SetStoreResponseResult raises a flag, so that method must be given the answer
 * to Init. After a success it also asks for the products of paid purchases.
 */
#include "store/purchase/store/PaymentsInitializeStoreController.h"

#include "base/FrameLoop.h"
#include "common/player/purchases/PaymentConstants.h"

namespace Features::Payments {

Task<> PaymentsInitializeStoreController::InitializeStore(CancellationToken token) {
  StoreRequest request{StoreRequestType::Init};
  for (auto index : Common::PaymentConstants::GetKnownShopProducts()) {
    request.Products.push_back(StoreRequest::Named(Common::PaymentConstants::GetShopProductAppStoreId(index)));
  }
  // Cleared before the request goes out, because an executor may answer inside MakeRequest;
  // clearing it afterwards would lose that answer.
  _isInitStateReceived = false;
  _executor->MakeRequest(std::move(request));
  co_await WaitUntil([this] { return _isInitStateReceived; }, token);
}

void PaymentsInitializeStoreController::SetStoreResponseResult(const StoreResponse& response) {
  _isInited = response.IsSuccess();
  // Raised on failure too, so that the wait ends either way.
  _isInitStateReceived = true;
  if (!_isInited) return _analytics->LogInitializeStoreProductFailed(response.Error);
  // The later steps of unfinished purchases need their prices.
  StoreRequest request{StoreRequestType::FetchProducts};
  for (auto& entry : _purchases->Paid()) request.Products.push_back(entry->Product);
  if (!request.Products.empty()) _executor->MakeRequest(std::move(request));
}

}  // namespace Features::Payments
