#pragma once
#include "common/session/Session.h"
#include "net/payments/TransactionServices.h"
#include "store/purchase/flow/TransactionResults.h"
#include "store/purchase/store/Receipts.h"

namespace Features::Payments {

/// The server's side of a purchase. A request that fails is tried again and is no exception.
class IPurchaseValidator {
 public:
  virtual ~IPurchaseValidator() = default;
  /// The ticket; none where no transaction was opened.
  virtual Task<std::optional<std::int64_t>> CreateTransaction(std::int64_t pageAttributeId,
                                                              CancellationToken token) = 0;
  /// Sends the receipt. With kNoTicket the server looks for the transaction by the receipt.
  virtual Task<UpdateTransactionResult> UpdateTransaction(StoreResponse response, std::int64_t ticket,
                                                          CancellationToken token) = 0;
  virtual Task<UpdateTransactionResult> GetTransactionStatus(std::int64_t ticket, CancellationToken token) = 0;
};

class PurchaseValidator : public Object, public IPurchaseValidator {
 public:
  PurchaseValidator(Http::AuthorizedHttpService http, Ref<Common::ServerSideInfo> server, Ref<StoreKind> store);

  Task<std::optional<std::int64_t>> CreateTransaction(std::int64_t pageAttributeId, CancellationToken token) override;
  Task<UpdateTransactionResult> UpdateTransaction(StoreResponse response, std::int64_t ticket,
                                                  CancellationToken token) override;
  Task<UpdateTransactionResult> GetTransactionStatus(std::int64_t ticket, CancellationToken token) override;

 private:
  Ref<StoreKind> _store;
  Ref<Zeb::Payments::TransactionsApiService> _transactions;
  Ref<Zeb::Payments::UpdateTransactionApiService> _updates;
};

/// Finishes the transactions of products that cost nothing.
class FreePurchaseValidator : public Object {
 public:
  FreePurchaseValidator(Http::AuthorizedHttpService http, Ref<Common::ServerSideInfo> server)
      : _service(std::make_shared<Zeb::Payments::InternalPurchaseApiService>(server->SelectedBaseUrl, http)) {}

  Task<UpdateTransactionResult> GetTransactionStatus(std::int64_t ticket, CancellationToken token);

 private:
  Ref<Zeb::Payments::InternalPurchaseApiService> _service;
};

/// Accepts everything, for work on screens without a server.
class EditorPurchaseValidator : public Object, public IPurchaseValidator {
 public:
  Task<std::optional<std::int64_t>> CreateTransaction(std::int64_t pageAttributeId, CancellationToken) override {
    co_return pageAttributeId;
  }
  Task<UpdateTransactionResult> UpdateTransaction(StoreResponse, std::int64_t, CancellationToken) override {
    co_return UpdateTransactionResult{true, ZebTransactionStatus::IN_PROCESS, 0};
  }
  Task<UpdateTransactionResult> GetTransactionStatus(std::int64_t, CancellationToken) override {
    co_return UpdateTransactionResult{true, ZebTransactionStatus::OK, 0};
  }
};

}  // namespace Features::Payments
