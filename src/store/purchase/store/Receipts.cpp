/*
 * Turns a store's raw receipt into the proof for its payment service, and judges that proof on the
 * device. Each StoreKind pairs a service path with a function that digs the payload out of the
 * receipt's JSON. ReceiptInspector reads payment and product ids through ProofOf, so an unreadable
 * receipt reaches it as empty texts and not as an error.
 */
#include "store/purchase/store/Receipts.h"

#include "common/player/purchases/PaymentConstants.h"
#include "engine/device/Signatures.h"
#include "net/payments/PaymentsServicesConfiguration.h"

namespace Features::Payments {

namespace Paths = Zeb::Payments::PaymentsServicesConfiguration;
namespace ReceiptFields = Common::PaymentConstants;
using Zeb::Payments::PaymentMethod;
using Zeb::Payments::StoreProof;

/// Empty where the object lacks the member, and for an empty text.
static std::string MemberOf(const std::string& json, const char* name) {
  if (json.empty()) return "";
  // The first parse keeps each member as raw JSON text, the second undoes its quotes and escapes.
  // A payload that is itself JSON can thus be passed in again.
  return ParseJson<std::string>(ParseJson<std::map<std::string, JsonText>>(json)[name].Text);
}

static std::string PayloadOf(const StoreResponse& response) {
  return MemberOf(response.Receipt, ReceiptFields::Payload);
}

StoreKind StoreKind::Google() {
  return {PaymentMethod::Android, Paths::GoogleUpdateTransactionApiServicePath, [](const StoreResponse& response) {
            auto payload = PayloadOf(response);
            return StoreProof::Google(MemberOf(payload, ReceiptFields::Json),
                                      MemberOf(payload, ReceiptFields::Signature));
          }};
}

StoreKind StoreKind::Apple() {
  return {PaymentMethod::Apple, Paths::AppleUpdateTransactionApiServicePath, [](const StoreResponse& response) {
            auto payload = PayloadOf(response);
            // The transaction id comes from outside the receipt, so it is blanked together with
            // the payload to keep both texts empty for an empty receipt.
            return StoreProof::Apple(payload.empty() ? "" : response.TransactionId, payload);
          }};
}

StoreKind StoreKind::Amazon() {
  return {PaymentMethod::AmazonAppStore, Paths::AmazonUpdateTransactionApiServicePath,
          [](const StoreResponse& response) {
            auto payload = PayloadOf(response);
            return StoreProof::Amazon(MemberOf(payload, ReceiptFields::UserId),
                                      MemberOf(payload, ReceiptFields::ReceiptId));
          }};
}

StoreProof StoreKind::ProofOf(const StoreResponse& response) const {
  try {
    return ParseReceipt(response);
  } catch (const JsonError&) {
    // With only the type kept, the receipt is empty and MemberOf returns before it parses, so this
    // second try can't fail on the same JSON.
    return ParseReceipt({response.Type});
  }
}

static std::string SignedMemberOf(const StoreProof& proof, const char* name) {
  try {
    return MemberOf(proof.First.second, name);
  } catch (const JsonError&) {
    return "";
  }
}

std::string ReceiptInspector::PaymentIdOf(const StoreResponse& response) const {
  auto orderId = SignedMemberOf(ProofOf(response), "orderId");
  return orderId.empty() ? response.TransactionId : orderId;
}

bool ReceiptInspector::IsGenuine(const StoreResponse& response) const {
  auto proof = ProofOf(response);
  // A signature alone would also accept a receipt for another product, hence the comparison with
  // the product id in the signed text.
  return Engine::Signatures::IsSigned(proof.First.second, proof.Second.second, PublicKey()) &&
         SignedMemberOf(proof, ReceiptFields::ProductId) == response.ProductId;
}

}  // namespace Features::Payments
