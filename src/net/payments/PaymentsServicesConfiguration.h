#pragma once
#include "net/http/Uri.h"

/// Where the payment services are, below the base address of all services.
namespace Zeb::Payments::PaymentsServicesConfiguration {

inline constexpr auto PaymentPageApiServicePath = "payment-page-service/public";
inline constexpr auto TransactionsApiServicePath = "transaction-service/public/transaction";
inline constexpr auto GoogleUpdateTransactionApiServicePath = "android-api/transaction";
inline constexpr auto AppleUpdateTransactionApiServicePath = "ios/transaction";
inline constexpr auto AmazonUpdateTransactionApiServicePath = "amazon-api/public/transaction";
inline constexpr auto VodraUpdateTransactionApiServicePath = "epayments-api/public/transaction";
inline constexpr auto FacebookTransactionApiServicePath = "facebook-payments/public/transaction";

/// The "apiVersion" of every call about a transaction.
inline constexpr auto ApiVersion = "3.0";

}  // namespace Zeb::Payments::PaymentsServicesConfiguration
