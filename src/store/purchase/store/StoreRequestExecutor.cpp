/*
 * Queues requests to the store and sends them one by one. MakeRequest appends, ProcessQueue marks
 * the executor busy and calls Send, and Respond tells the listeners, clears the mark and starts
 * the next request. A sent request therefore needs a Respond, at once or later, or the queue
 * stands still. In TarnuIapStoreRequestExecutor the answers to Init and to purchases arrive as
 * store events, while fetching and consuming answer from their own methods.
 */
#include "store/purchase/store/StoreRequestExecutor.h"

#include <fmt/format.h>

#include "base/EnumNames.h"
#include "base/Log.h"

namespace Features::Payments {

static Ref<ILogger> ExecutorLog() { return GetLogger<BaseStoreRequestExecutor>(); }

Ref<ShopProduct> StoreRequest::Named(std::string productName) {
  auto product = std::make_shared<ShopProduct>();
  product->ProductName = std::move(productName);
  return product;
}

void BaseStoreRequestExecutor::MakeRequest(StoreRequest request) {
  _requestQueue.push_back(std::move(request));
  ProcessQueue();
}

void BaseStoreRequestExecutor::ProcessQueue() {
  if (_isBusy || _requestQueue.empty()) return;
  auto request = std::move(_requestQueue.front());
  _requestQueue.pop_front();
  // Set before Send, which may answer before it returns, as the editor's does; set afterwards, the
  // mark would stay on with nothing under way.
  _isBusy = true;
  Send(request);
}

void BaseStoreRequestExecutor::Respond(const StoreResponse& response) {
  // Listeners run while the executor still counts as busy, so a request made by one of them only
  // joins the queue and is sent from below.
  Responded.SafeInvoke(response);
  _isBusy = false;
  ProcessQueue();
}

TarnuIapStoreRequestExecutor::TarnuIapStoreRequestExecutor(Ref<Engine::IAppStore> store) : _store(std::move(store)) {
  using enum StoreRequestType;
  // No failure becomes an empty error text, which IsSuccess reads as success.
  _initialized = _store->Initialized.Subscribe([this](std::optional<Engine::InitializationFailureReason> failure) {
    Respond({Init, failure ? ToText(*failure) : ""});
  });
  _purchased = _store->Purchased.Subscribe([this](const Engine::StorePurchase& purchase) {
    ExecutorLog()->Debug("Native purchase success " + purchase.ProductId);
    Respond({.Type = PurchaseProduct,
             .ProductId = purchase.ProductId,
             .TransactionId = purchase.TransactionId,
             .Receipt = purchase.Receipt});
  });
  _purchaseFailed = _store->PurchaseFailed.Subscribe([this](const std::string& id, Engine::PurchaseFailureReason why) {
    ExecutorLog()->Warning("Native purchase failed " + id);
    Respond({.Type = PurchaseProduct, .Error = ToText(why), .ProductId = id});
  });
}

StoreProductInfo TarnuIapStoreRequestExecutor::GetProductInfo(const std::string& productId) const {
  auto* product = _store->Find(productId);
  return product ? StoreProductInfo{true, product->Price, product->Currency} : StoreProductInfo{};
}

void TarnuIapStoreRequestExecutor::Send(const StoreRequest& request) {
  std::vector<std::string> names;
  for (auto& product : request.Products) names.push_back(product->ProductName);
  switch (request.Type) {
    case StoreRequestType::Init:
      ExecutorLog()->Debug(fmt::format("Initialize native purchase module with {}", fmt::join(names, ", ")));
      return _store->Initialize(names);
    case StoreRequestType::PurchaseProduct:
      ExecutorLog()->Debug("Start native purchase " + names.at(0));
      // The answer comes later, through one of the two purchase events.
      return _store->Purchase(names.at(0));
    case StoreRequestType::FetchProducts: return FetchProducts(request).Forget();
    case StoreRequestType::ConsumeProduct: return ConsumeProduct(names.at(0));
  }
}

std::vector<std::string> TarnuIapStoreRequestExecutor::FillStoreTexts(const ShopProducts& products) const {
  std::vector<std::string> unknown;
  for (auto& product : products) {
    if (auto* known = _store->Find(product->ProductName)) {
      // The products are shared with whoever made the request, so these texts reach it without
      // being part of the response.
      product->StoreTitle = known->Title;
      product->StoreCost = known->PriceText;
    } else if (!product->ProductName.empty()) {
      // A product with an empty name is neither filled in nor reported.
      unknown.push_back(product->ProductName);
    }
  }
  return unknown;
}

// Takes its own copy of the request: the local one in ProcessQueue is gone once Send returns,
// while this coroutine may still be waiting for the store.
Task<> TarnuIapStoreRequestExecutor::FetchProducts(StoreRequest request) {
  StoreResponse response{.Type = request.Type, .Id = request.Id};
  // An empty list has nothing missing either, so it skips the fetch and goes straight to the
  // answer with this error.
  if (request.Products.empty()) response.Error = ToText(Engine::InitializationFailureReason::NoProductsAvailable);
  if (auto missing = FillStoreTexts(request.Products); !missing.empty()) {
    ExecutorLog()->Debug(fmt::format("Fetching additional products. {}", fmt::join(missing, ", ")));
    if (auto failure = co_await _store->FetchProducts(missing)) {
      response.Error = ToText(*failure);
      response.ProductId = missing.front();
    } else if (missing = FillStoreTexts(request.Products); !missing.empty()) {
      ExecutorLog()->Warning(
          fmt::format("Not fetched products after additional fetching {}", fmt::join(missing, ", ")));
    }
  }
  Respond(response);
}

void TarnuIapStoreRequestExecutor::ConsumeProduct(const std::string& productId) {
  StoreResponse response{StoreRequestType::ConsumeProduct};
  if (_store->Find(productId)) {
    _store->ConfirmPendingPurchase(productId);
  } else {
    response.Error = ToText(Engine::PurchaseFailureReason::ProductUnavailable);
  }
  // No store event is subscribed for a confirmation, so the method answers by itself.
  Respond(response);
}

void EditorStoreRequestExecutor::Send(const StoreRequest& request) {
  bool isPurchase = request.Type == StoreRequestType::PurchaseProduct;
  Respond({.Type = request.Type, .Id = request.Id, .ProductId = isPurchase ? request.Products.at(0)->ProductName : ""});
}

}  // namespace Features::Payments
