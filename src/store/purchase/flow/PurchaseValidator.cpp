/*
 * Asks the payment server about transactions and reduces its answers to UpdateTransactionResult. A
 * failed call becomes an empty answer in AnswerOrNone, and the calls that send a receipt or ask
 * for a status are repeated as long as IsShouldRetry says so. When the attempts run out, the last
 * answer is converted as it is, so callers have to look at IsSuccessful and the status.
 */
#include "store/purchase/flow/PurchaseValidator.h"

#include "base/FrameLoop.h"
#include "base/Log.h"

namespace Features::Payments {

using TransactionRequestTools::IsShouldRetry;
using TransactionRequestTools::RequestDelayInSeconds;
using TransactionRequestTools::TransactionRequestType;

/// None however the call fails.
template <class T>
static Task<std::optional<T>> AnswerOrNone(Task<std::optional<T>> call) {
  // Only the call itself is guarded. The delays between attempts lie outside, so an exception from
  // one of them does end the loop.
  try {
    co_return co_await std::move(call);
  } catch (const std::exception& failure) {
    GetLogger<IPurchaseValidator>()->Debug(std::string("A call about a transaction failed: ") + failure.what());
    co_return std::nullopt;
  }
}

PurchaseValidator::PurchaseValidator(Http::AuthorizedHttpService http, Ref<Common::ServerSideInfo> server,
                                     Ref<StoreKind> store)
    : _store(std::move(store)),
      _transactions(std::make_shared<Zeb::Payments::TransactionsApiService>(server->SelectedBaseUrl, http)),
      _updates(std::make_shared<Zeb::Payments::UpdateTransactionApiService>(server->SelectedBaseUrl,
                                                                            _store->UpdateServicePath, http)) {}

Task<std::optional<std::int64_t>> PurchaseValidator::CreateTransaction(std::int64_t pageAttributeId,
                                                                       CancellationToken token) {
  auto transaction = co_await AnswerOrNone(_transactions->CreateTransactionAsync(pageAttributeId, {}, token));
  if (!transaction || transaction->Status != "OK") co_return std::nullopt;
  // Zero marks a transaction that was opened without a ticket in the answer, as distinct from
  // none, which means that it wasn't opened.
  co_return transaction->TransactionTicket.value_or(0);
}

Task<UpdateTransactionResult> PurchaseValidator::UpdateTransaction(StoreResponse response, std::int64_t ticket,
                                                                   CancellationToken token) {
  Zeb::Payments::UpdateTransactionParameters parameters{_store->Method, _store->ProofOf(response), 1};
  // kNoTicket is only a mark on the device, so it is left out of the request, and the recovery
  // flag is set instead.
  parameters.Recovery = ticket == kNoTicket;
  if (!parameters.Recovery) parameters.TransactionTicket = ticket;
  TransactionAnswer answer;
  // The empty answer counts as UNDEFINED, which lets the first request through. Attempts 0 to 3
  // make at most four requests, with a second before each but the first.
  for (int attempt = 0; IsShouldRetry(answer, attempt, TransactionRequestType::Update); ++attempt) {
    if (attempt > 0) co_await Delay(RequestDelayInSeconds, token);
    answer = co_await AnswerOrNone(_updates->UpdateTransactionAsync(parameters, token));
  }
  co_return GetUpdateTransactionResult(answer, ticket);
}

Task<UpdateTransactionResult> PurchaseValidator::GetTransactionStatus(std::int64_t ticket, CancellationToken token) {
  TransactionAnswer answer;
  for (int attempt = 0; IsShouldRetry(answer, attempt, TransactionRequestType::GetStatus); ++attempt) {
    // Waits before the first request too, unlike UpdateTransaction, so four attempts take at least
    // four seconds.
    co_await Delay(RequestDelayInSeconds, token);
    answer = co_await AnswerOrNone(_transactions->GetTransactionStatusAsync(ticket, token));
  }
  co_return GetUpdateTransactionResult(answer, ticket);
}

Task<UpdateTransactionResult> FreePurchaseValidator::GetTransactionStatus(std::int64_t ticket,
                                                                          CancellationToken token) {
  // The first request goes out at once and isn't counted by the loop, so there can be five in all.
  auto answer = co_await AnswerOrNone(_service->UpdateTransactionAsync(ticket, token));
  for (int attempt = 0; IsShouldRetry(answer, attempt, TransactionRequestType::GetStatus); ++attempt) {
    co_await Delay(RequestDelayInSeconds, token);
    answer = co_await AnswerOrNone(_service->UpdateTransactionAsync(ticket, token));
  }
  co_return GetUpdateTransactionResult(answer, ticket);
}

}  // namespace Features::Payments
