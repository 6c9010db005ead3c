#pragma once
#include "base/Fields.h"
#include "common/data/OrderedMap.h"

// What the services say of the transaction behind a purchase.
namespace Zeb::Payments {

/// A transaction that was just opened.
struct Transaction {
  std::string Status;  ///< "OK", "TRANSACTION_REJECTED" or "PURCHASE_UNAVAILABLE"
  std::optional<std::int64_t> TransactionTicket;
  static void Describe(Fields<Transaction>& f);
};

struct TransactionBundleInfo {
  std::int64_t Quantity = 0, QuantityWithoutDiscount = 0;
  double PaymentMultiplier = 0, SaleDiscount = 0;
  bool Rewarded = false;
  JsonText AdditionalData, RewardResult;
  static void Describe(Fields<TransactionBundleInfo>& f);
};

struct TransactionDetails {
  std::int32_t TransactionSourceTypeId = 0, PaymentPageId = 0, PaymentOptionId = 0, PaymentPageTypeId = 0;
  std::int64_t PaymentPageAttributeId = 0, UserId = 0, SrPoints = 0;
  double Cost = 0, TotalRewards = 0;
  bool Offer = false;
  Common::OrderedMap<std::int32_t, TransactionBundleInfo> BundleDetails;  ///< by SKU
  static void Describe(Fields<TransactionDetails>& f);
};

struct TransactionInfo {
  std::int64_t TransactionTicket = 0;
  std::optional<TransactionDetails> Details;
  static void Describe(Fields<TransactionInfo>& f);
};

struct TransactionStatus {
  std::string Status;  ///< mostly the name of a ZebTransactionStatus
  std::optional<TransactionInfo> Info;
  static void Describe(Fields<TransactionStatus>& f);
};

/// The envelope of most answers.
template <class T>
struct TransactionResponseModel {
  std::int32_t ResultCode = 0;
  std::optional<T> Result;
  static void Describe(Fields<TransactionResponseModel>& f) {
    f("resultCode", &TransactionResponseModel::ResultCode);
    f("result", &TransactionResponseModel::Result);
  }
};

enum class PaymentMethod {
  Facebook = 1,
  PayPal,
  FbCreditGift,
  Offer,
  Apple,
  AppleIPad,
  GooglePlus,
  Android,
  Mobage,
  Odnoklassniki,
  Flurry,
  AmazonAppStore,
  Spil,
  MM,
  Votes,
  YahooGames,
  TrialPay,
  MicrosoftAppStore,
  Optimal,
  Stripe,
  Appland = 22,
  Vodra = 22,
};

/// The two texts by which a store proves a purchase, each with the name of its argument.
struct StoreProof {
  std::pair<const char*, std::string> First, Second;

  static StoreProof Google(std::string signedData, std::string signature) {
    return {{"signedData", std::move(signedData)}, {"signature", std::move(signature)}};
  }
  static StoreProof Apple(std::string nativeTransactionId, std::string receiptData) {
    return {{"nativeTransactionId", std::move(nativeTransactionId)}, {"receiptData", std::move(receiptData)}};
  }
  static StoreProof Amazon(std::string amazonUserId, std::string token) {
    return {{"amazonUserId", std::move(amazonUserId)}, {"token", std::move(token)}};
  }
  static StoreProof Facebook(std::string signedRequest, std::string subscriptionId) {
    return {{"signedRequest", std::move(signedRequest)}, {"subscriptionId", std::move(subscriptionId)}};
  }
  static StoreProof Vodra(std::string signedData, std::string signature) {
    return Google(std::move(signedData), std::move(signature));
  }
};

struct UpdateTransactionParameters {
  Payments::PaymentMethod PaymentMethod;
  StoreProof Proof;
  std::optional<std::int32_t> PaymentTypeId = {};
  std::optional<std::int64_t> TransactionTicket = {};
  bool Recovery = false;  ///< the ticket is lost: the service finds the transaction by the proof
};

}  // namespace Zeb::Payments
