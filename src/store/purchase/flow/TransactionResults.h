#pragma once
#include "net/payments/TransactionRecords.h"
#include "store/purchase/api/PaymentRecords.h"

// What the server's word on a transaction means for the purchase.
namespace Features::Payments {

using Common::PaymentTransactionStatus;
using Common::ZebTransactionStatus;
using TransactionAnswer = std::optional<Zeb::Payments::TransactionStatus>;  ///< none: no answer came

/// Stands for the ticket of a purchase that the device knows nothing of.
inline constexpr std::int64_t kNoTicket = -1;

struct UpdateTransactionResult {
  bool IsSuccessful = false;  ///< the answer names a status
  ZebTransactionStatus Status = ZebTransactionStatus::UNDEFINED;
  std::int64_t TicketId = kNoTicket;
  /// What the transaction holds, in the group of its payment page; none where the answer doesn't say.
  Ref<Common::ShopProduct> ShopProduct = {};
};

UpdateTransactionResult GetUpdateTransactionResult(const TransactionAnswer& answer, std::int64_t ticketId);

/// What the status means after the receipt was sent.
PaymentTransactionStatus GetPaymentTransactionUpdateStatus(ZebTransactionStatus status);
/// What the status means after it was asked for.
PaymentTransactionStatus GetPaymentTransactionGetStatus(ZebTransactionStatus status);

/// None for a text that is no number.
std::optional<std::int64_t> ParseTicket(std::string_view text);

namespace TransactionRequestTools {

inline constexpr double RequestDelayInSeconds = 1;
inline constexpr int MaximumAttemptIfInProcess = 3;
enum class TransactionRequestType { Update, GetStatus };

bool IsShouldRetry(const TransactionAnswer& last, int attempt, TransactionRequestType requestType);

}  // namespace TransactionRequestTools

}  // namespace Features::Payments
