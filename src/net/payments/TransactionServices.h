#pragma once
#include "net/http/ApiServiceBase.h"
#include "net/payments/TransactionRecords.h"

// The clients of the services that open and finish transactions. Each takes the base address of all services. An
// answer is none where its envelope has no result.
namespace Zeb::Payments {

class TransactionsApiService : public Http::ApiServiceBase {
 public:
  TransactionsApiService(const std::string& gatewayUrl, Ref<Http::IHttpService> http);

  Task<std::optional<Transaction>> CreateTransactionAsync(std::int64_t pageAttributeId,
                                                          std::optional<std::int64_t> transactionSourceTypeId,
                                                          CancellationToken token);
  Task<std::optional<TransactionStatus>> GetTransactionStatusAsync(std::int64_t ticket, CancellationToken token);
  Task<> CancelTransactionAsync(std::int64_t ticket, CancellationToken token);
  Task<> AcknowledgeTransactionAsync(std::int64_t ticket, CancellationToken token);

 private:
  std::string UrlOf(std::int64_t ticket, const std::string& path) const;
};

/// Hands a store's proof of purchase to the service of that store.
class UpdateTransactionApiService : public Http::ApiServiceBase {
 public:
  /// The path is one of PaymentsServicesConfiguration.
  UpdateTransactionApiService(const std::string& gatewayUrl, std::string_view path, Ref<Http::IHttpService> http)
      : ApiServiceBase(Http::UriUtil::Combine(gatewayUrl, path), std::move(http)) {}

  Task<std::optional<TransactionStatus>> UpdateTransactionAsync(const UpdateTransactionParameters& parameters,
                                                                CancellationToken token);
};

/// Finishes transactions that cost nothing.
class InternalPurchaseApiService : public Http::ApiServiceBase {
 public:
  InternalPurchaseApiService(std::string gatewayUrl, Ref<Http::IHttpService> http)
      : ApiServiceBase(std::move(gatewayUrl), std::move(http)) {}

  Task<std::optional<TransactionStatus>> UpdateTransactionAsync(std::int64_t ticket, CancellationToken token);
};

}  // namespace Zeb::Payments
