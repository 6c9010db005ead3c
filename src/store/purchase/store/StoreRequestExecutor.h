#pragma once
#include <deque>

#include "engine/device/AppStore.h"
#include "store/purchase/api/PaymentRecords.h"

namespace Features::Payments {

enum class StoreRequestType { Init, PurchaseProduct, FetchProducts, ConsumeProduct };

struct StoreRequest {
  StoreRequestType Type;
  ShopProducts Products;  ///< a fetch fills in their titles and prices
  std::string Id = {};    ///< comes back with the answer

  /// Serves the requests that need only a product's name.
  static Ref<ShopProduct> Named(std::string productName);
};

struct StoreResponse {
  StoreRequestType Type;
  std::string Error = {};  ///< the name of the store's reason; empty: success
  std::string Id = {}, ProductId = {}, TransactionId = {}, Receipt = {};

  bool IsSuccess() const { return Error.empty(); }
};

/// The purchase flow's only contact with the store. It sends one request at a time; any answer lets the next one go.
class BaseStoreRequestExecutor : public Object {
 public:
  /// Also without a request: for purchases that a former run has left unconfirmed.
  Event<const StoreResponse&> Responded;

  void MakeRequest(StoreRequest request);
  virtual StoreProductInfo GetProductInfo(const std::string& productId) const = 0;
  /// The player has paid for the product, and the game hasn't confirmed that yet.
  virtual bool HasPendingPurchase(const std::string& productId) const = 0;

 protected:
  virtual void Send(const StoreRequest& request) = 0;
  void Respond(const StoreResponse& response);

 private:
  void ProcessQueue();

  std::deque<StoreRequest> _requestQueue;
  bool _isBusy = false;
};

class TarnuIapStoreRequestExecutor : public BaseStoreRequestExecutor {
 public:
  explicit TarnuIapStoreRequestExecutor(Ref<Engine::IAppStore> store);
  StoreProductInfo GetProductInfo(const std::string& productId) const override;
  bool HasPendingPurchase(const std::string& productId) const override { return _store->HasPendingPurchase(productId); }

 private:
  void Send(const StoreRequest& request) override;
  Task<> FetchProducts(StoreRequest request);
  /// Gives the products what the store says of them; returns the names that the store doesn't know.
  std::vector<std::string> FillStoreTexts(const ShopProducts& products) const;
  void ConsumeProduct(const std::string& productId);

  Ref<Engine::IAppStore> _store;
  Subscription _initialized, _purchased, _purchaseFailed;
};

/// Answers every request at once, for work on screens without a store.
class EditorStoreRequestExecutor : public BaseStoreRequestExecutor {
 public:
  StoreProductInfo GetProductInfo(const std::string&) const override { return {true}; }
  bool HasPendingPurchase(const std::string&) const override { return false; }

 private:
  void Send(const StoreRequest& request) override;
};

}  // namespace Features::Payments
