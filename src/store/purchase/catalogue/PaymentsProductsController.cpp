/*
 * Collects a screen's products in stages. The page comes from the payment service or, where that
 * gives none for a group, from the cache and then from the client's own packs. Next the store is
 * asked to fetch the products; its answer arrives separately through SetStoreResponseResult, and
 * _finishedFetches matches it by id to the coroutine that waits. A failing service or store ends
 * in a result code, while cancellation is thrown to the caller.
 */
#include "store/purchase/catalogue/PaymentsProductsController.h"

#include "base/FrameLoop.h"
#include "base/Guid.h"
#include "base/Timeout.h"
#include "common/player/purchases/ShopProducts.h"
#include "store/purchase/api/ShopProductExtensions.h"

namespace Features::Payments {

PaymentsProductsController::PaymentsProductsController(Needs needs)
    : _use(std::move(needs)),
      _pages(std::make_shared<Zeb::Payments::PaymentPageApiService>(
          Http::UriUtil::Combine(_use.Server->SelectedBaseUrl, BrmPaymentPageApiServicePath), _use.Http)) {}

static PaymentPageDescription DescriptionOf(const Zeb::Payments::PaymentPage& page) {
  PaymentPageDescription description{.PageId = page.PageId, .GroupType = ShopProductsGroupType(page.PageTypeId)};
  for (auto& option : page.Options) {
    description.ShopProducts.push_back(ConvertToProduct(option, description.GroupType));
    // The conversion gets only the option and the group, so the page's id has to be added here.
    description.ShopProducts.back()->PaymentPageId = page.PageId;
  }
  description.AdditionalData = GetAdditionalData(page);
  return description;
}

Task<PaymentPageDescription> PaymentsProductsController::GetPaymentPageDescription(PageRequest request,
                                                                                   CancellationToken token) {
  try {
    auto call = request.GroupType ? _pages->GetPaymentPageByTypeAsync(std::int32_t(*request.GroupType), token)
                                  : _pages->GetPaymentPageByIdAsync(request.PageId, false, token);
    // The page is also converted inside the try, so one option that can't be read costs the whole
    // page.
    co_return DescriptionOf(co_await WithTimeout(std::move(call)));
  } catch (const std::exception&) {
    // A caller that has cancelled gets the cancellation, not an empty page that would set off the
    // fallbacks.
    token.ThrowIfCancelled();
    _logger->Warning(std::string("Error received in GetPaymentPageDescription by ") +
                         (request.GroupType ? "ShopProductsGroupType" : "PaymentPageId"),
                     std::current_exception());
    // Keeps what was asked for, because GetShopProducts takes the group for its fallbacks from
    // here.
    co_return PaymentPageDescription{.PageId = request.PageId, .GroupType = request.Group()};
  }
}

Task<ShopProductsReceivedResultDescription> PaymentsProductsController::GetShopProducts(PageRequest request,
                                                                                        CancellationToken token) {
  using enum ShopProductsReceivedResult;
  auto page = co_await GetPaymentPageDescription(request, token);
  ShopProductsReceivedResultDescription answer{.PageId = page.PageId};
  // Kept before the page is replaced, since an empty page from the cache has the group UNDEFINED.
  auto group = page.GroupType;
  bool isFromCache = false;
  // A page asked for by id has no fallback and ends in the error below.
  if (page.ShopProducts.empty() && request.GroupType) {
    page = _use.Cache->GetPaymentPageFromCache(group);
    isFromCache = !page.ShopProducts.empty();
    if (!isFromCache) page = _use.Cache->GetLocalProducts(group);
  }
  if (page.ShopProducts.empty()) {
    answer.Result = WhenOnline(ZebPaymentsError);
    co_return answer;
  }

  _logger->Debug("Updating products from payment page " + std::to_string(answer.PageId));
  answer.Type = group;
  bool hasStoreAnswered = co_await UpdateShopProductsFromStore(page.ShopProducts, token);
  for (auto& product : page.ShopProducts) {
    if (Common::IsProductFetched(*product)) {
      answer.ShopProducts.push_back(product);
    } else {
      _use.Analytics->LogProductNotRegistered(product->ProductName);
    }
  }
  if (!hasStoreAnswered || answer.ShopProducts.empty()) {
    answer.Result = WhenOnline(ShopError);
    // Beside the error the caller gets the whole list, including products that the store hasn't
    // fetched.
    answer.ShopProducts = page.ShopProducts;
    co_return answer;
  }
  // A page that was read from the cache isn't written back, and one asked for by id is never
  // stored.
  if (request.GroupType && !isFromCache) _use.Cache->Update(group, page);
  answer.Result = Ok;
  answer.AdditionalData = page.AdditionalData;
  co_return answer;
}

Task<bool> PaymentsProductsController::UpdateShopProductsFromStore(ShopProducts products, CancellationToken token) {
  // Works on a copy of the list, so free products stay in the caller's page though the store isn't
  // asked for them.
  std::erase_if(products, [](auto& product) { return Common::IsFree(*product); });
  if (products.empty()) co_return true;
  auto id = NewGuid();
  _use.Executor->MakeRequest({StoreRequestType::FetchProducts, std::move(products), id});
  Deadline limit(kLongestWait, Clock::Real);
  co_await WaitUntil([&] { return _finishedFetches.contains(id) || limit.IsOver(); }, token);
  // Takes the answer out of the map. If the limit passed first there is none, and the result is
  // false.
  auto answer = _finishedFetches.extract(id);
  co_return !answer.empty() && answer.mapped();
}

void PaymentsProductsController::SetStoreResponseResult(const StoreResponse& response) {
  if (!response.Id.empty()) _finishedFetches[response.Id] = response.IsSuccess();
  if (!response.IsSuccess()) _use.Analytics->LogInitializeStoreProductCommandError(response.Error, response.ProductId);
}

ShopProductsReceivedResult PaymentsProductsController::WhenOnline(ShopProductsReceivedResult failure) const {
  return _use.Online->IsOnline() ? failure : ShopProductsReceivedResult::NoInternetError;
}

}  // namespace Features::Payments
