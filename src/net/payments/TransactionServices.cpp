/*
 * Builds the requests that open, query, cancel, acknowledge and update transactions, and hands
 * them to the base class to send. Calls about a transaction carry the API version through
 * Versioned, except the update of internal purchases. Where an answer comes in an envelope, Unwrap
 * takes the result out, so callers get the record or none. The ticket from CreateTransactionAsync
 * is what the later calls name the transaction by.
 */
#include "net/payments/TransactionServices.h"

#include "net/payments/PaymentsServicesConfiguration.h"

namespace Zeb::Payments {

using Http::HttpMethod;
using Http::UriQueryBuilder;

// With a URL it starts a query, without one the form of a POST.
static UriQueryBuilder Versioned(std::string url = {}) {
  return UriQueryBuilder(std::move(url)).AppendArgument("apiVersion", PaymentsServicesConfiguration::ApiVersion);
}

// Takes the task by value, so that the coroutine owns the call while it waits for it. The result
// code isn't passed on: a caller sees only whether there is a result.
template <class T>
static Task<std::optional<T>> Unwrap(Task<TransactionResponseModel<T>> call) {
  co_return (co_await std::move(call)).Result;
}

// The service's path becomes part of the base address, so the methods below name only what follows
// it.
TransactionsApiService::TransactionsApiService(const std::string& gatewayUrl, Ref<Http::IHttpService> http)
    : ApiServiceBase(Http::UriUtil::Combine(gatewayUrl, PaymentsServicesConfiguration::TransactionsApiServicePath),
                     std::move(http)) {}

// Ticket 42 and "status" give the path "42/status" below the service, with apiVersion=3.0 as its
// query.
std::string TransactionsApiService::UrlOf(std::int64_t ticket, const std::string& path) const {
  return Versioned(CompleteUrl(std::to_string(ticket) + "/" + path)).Build();
}

Task<std::optional<Transaction>> TransactionsApiService::CreateTransactionAsync(
    std::int64_t pageAttributeId, std::optional<std::int64_t> transactionSourceTypeId, CancellationToken token) {
  auto form = Versioned()
                  .AppendArgument("pageAttributeId", pageAttributeId)
                  .AppendArgument("transactionSourceTypeId", transactionSourceTypeId);
  return Unwrap(PostForm<TransactionResponseModel<Transaction>>(CompleteUrl("create"), form, std::move(token)));
}

Task<std::optional<TransactionStatus>> TransactionsApiService::GetTransactionStatusAsync(std::int64_t ticket,
                                                                                         CancellationToken token) {
  return Unwrap(Get<TransactionResponseModel<TransactionStatus>>(UrlOf(ticket, "status"), std::move(token)));
}

Task<> TransactionsApiService::CancelTransactionAsync(std::int64_t ticket, CancellationToken token) {
  // Unlike status and acknowledge, this call has the ticket in the form and not in the path. The
  // reason is the same for every cancellation.
  auto form = Versioned().AppendArgument("transactionTicket", ticket).AppendArgument("clientCancelReasonId", 1);
  return PostForm<void>(CompleteUrl("status/cancel"), form, std::move(token));
}

Task<> TransactionsApiService::AcknowledgeTransactionAsync(std::int64_t ticket, CancellationToken token) {
  // There is no form here: ticket and version are both in the address.
  return Send<void>({HttpMethod::Post, UrlOf(ticket, "client/acknowledge")}, std::move(token));
}

Task<std::optional<TransactionStatus>> UpdateTransactionApiService::UpdateTransactionAsync(
    const UpdateTransactionParameters& parameters, CancellationToken token) {
  // Each half of the proof is a pair of argument name and text, so one method serves every store.
  // For Google the form gets "signedData" and "signature", for Amazon "amazonUserId" and "token".
  auto& [first, second] = parameters.Proof;
  auto form = Versioned()
                  .AppendArgument("recovery", parameters.Recovery)
                  .AppendArgument("paymentMethodId", parameters.PaymentMethod)
                  .AppendArgument(first.first, first.second)
                  .AppendArgument(second.first, second.second)
                  .AppendArgument("paymentTypeId", parameters.PaymentTypeId)
                  .AppendArgument("transactionTicket", parameters.TransactionTicket);
  return Unwrap(PostForm<TransactionResponseModel<TransactionStatus>>(CompleteUrl("update"), form, std::move(token)));
}

Task<std::optional<TransactionStatus>> InternalPurchaseApiService::UpdateTransactionAsync(std::int64_t ticket,
                                                                                          CancellationToken token) {
  // The base address of this service is the gateway itself, hence the full path. The ticket goes
  // into the query and no apiVersion is added.
  auto url = UriQueryBuilder(CompleteUrl("ips-api/public/v2/transaction/update"))
                 .AppendArgument("transactionTicket", ticket)
                 .Build();
  return Unwrap(Send<TransactionResponseModel<TransactionStatus>>({HttpMethod::Post, url}, std::move(token)));
}

}  // namespace Zeb::Payments
