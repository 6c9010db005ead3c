/*
 * Translates the server's words on a transaction into what the purchase has to do next. An answer
 * first becomes an UpdateTransactionResult, and its status is then mapped to a
 * PaymentTransactionStatus, differently after sending a receipt than after asking for the status.
 * The retry rule reads the raw answer instead, since it has to judge a missing one as well.
 */
#include "store/purchase/flow/TransactionResults.h"

#include <charconv>

#include "base/Log.h"
#include "store/purchase/api/ShopProductExtensions.h"

namespace Features::Payments {

UpdateTransactionResult GetUpdateTransactionResult(const TransactionAnswer& answer, std::int64_t ticketId) {
  // Without transaction details the caller's ticket is kept, so a failed call doesn't lose it.
  UpdateTransactionResult result{.TicketId = answer && answer->Info ? answer->Info->TransactionTicket : ticketId};
  auto status = answer ? FromText<ZebTransactionStatus>(answer->Status) : std::nullopt;
  // A missing answer and an unknown status text end alike: IsSuccessful stays false and the status
  // UNDEFINED.
  if (!status) return result;
  result.IsSuccessful = true;
  result.Status = *status;
  if (answer->Info && answer->Info->Details) {
    result.ShopProduct = ConvertToProduct(*answer->Info);
    result.ShopProduct->GroupType = ShopProductsGroupType(answer->Info->Details->PaymentPageTypeId);
  }
  return result;
}

static PaymentTransactionStatus MeaningOf(ZebTransactionStatus status, PaymentTransactionStatus whileUndecided,
                                          const std::string& caller) {
  using enum ZebTransactionStatus;
  switch (status) {
    case UNDEFINED:
    case PENDING: return whileUndecided;
    case OK:
    // Goods that the server calls provided are still owed here; the payment ids saved on the
    // device prevent a second grant.
    case ALREADY_PROVIDED: return PaymentTransactionStatus::REWARD_IS_REQUIRED;
    case IN_PROCESS: return PaymentTransactionStatus::IN_PROCESS;
    case FULFILLED_EXTERNALLY:
    case TRANSACTION_NOT_FOUND:
    case INVALID_REQUEST:
    case REWARD_FAILED:
    case NATIVE_TRANSACTION_DUPLICATED:
    case RECEIPT_VALIDATION_FAILED:
    case TRANSACTION_REJECTED: return PaymentTransactionStatus::SHOULD_BE_CLOSED;
    case UNEXPECTED_ERROR: return PaymentTransactionStatus::UPDATE_IS_REQUIRED;
  }
  // Reached only by a value that no case names. It is treated as undecided, so the payment is
  // neither granted nor closed.
  GetLogger("Payments")->Error(caller + ". Unrecognized transaction status = %" + ToText(status));
  return PaymentTransactionStatus::UPDATE_IS_REQUIRED;
}

PaymentTransactionStatus GetPaymentTransactionUpdateStatus(ZebTransactionStatus status) {
  return MeaningOf(status, PaymentTransactionStatus::UPDATE_IS_REQUIRED, "GetPaymentTransactionUpdateStatus");
}

PaymentTransactionStatus GetPaymentTransactionGetStatus(ZebTransactionStatus status) {
  return MeaningOf(status, PaymentTransactionStatus::IN_PROCESS, "GetPaymentTransactionGetStatus");
}

std::optional<std::int64_t> ParseTicket(std::string_view text) {
  std::int64_t ticket = 0;
  auto [end, failure] = std::from_chars(text.begin(), text.end(), ticket);
  // The whole text has to be a number: "12" gives 12, but "12a" gives none because parsing stops
  // before its end.
  return failure == std::errc() && end == text.end() ? std::optional(ticket) : std::nullopt;
}

bool TransactionRequestTools::IsShouldRetry(const TransactionAnswer& last, int attempt,
                                            TransactionRequestType requestType) {
  using enum ZebTransactionStatus;
  if (attempt > MaximumAttemptIfInProcess) return false;
  auto status = last ? FromText<ZebTransactionStatus>(last->Status).value_or(UNDEFINED) : UNDEFINED;
  // After an update, IN_PROCESS is answer enough, as the server has the receipt; only a status
  // request waits for more.
  if (status == IN_PROCESS) return requestType == TransactionRequestType::GetStatus;
  return status == UNDEFINED || status == PENDING || status == UNEXPECTED_ERROR;
}

}  // namespace Features::Payments
