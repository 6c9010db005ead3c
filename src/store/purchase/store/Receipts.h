#pragma once
#include "net/payments/TransactionRecords.h"
#include "store/purchase/store/StoreRequestExecutor.h"

namespace Features::Payments {

/// How the receipts of one store are read, and which service checks them. One of the three is bound.
struct StoreKind {
  Zeb::Payments::PaymentMethod Method;
  const char* UpdateServicePath;
  /// Both texts are empty for an empty receipt. Fails with JsonError for one that can't be read.
  Zeb::Payments::StoreProof (*ParseReceipt)(const StoreResponse& response);

  /// One that can't be read counts as empty: it proves nothing, and its purchase is to end.
  Zeb::Payments::StoreProof ProofOf(const StoreResponse& response) const;

  static StoreKind Google();
  static StoreKind Apple();
  static StoreKind Amazon();
};

/// The public key of the game's listing in the store, as Base64; empty where there is none.
struct StoreKey {
  std::function<std::string()> Get;
};

/// Judges receipts on the device.
class ReceiptInspector : public Object {
 public:
  ReceiptInspector(Ref<StoreKind> kind, Ref<StoreKey> key) : _kind(std::move(kind)), _key(std::move(key)) {}

  Zeb::Payments::StoreProof ProofOf(const StoreResponse& response) const { return _kind->ProofOf(response); }
  /// Names one payment. It is taken from the signed part of the receipt where there is one.
  std::string PaymentIdOf(const StoreResponse& response) const;
  /// The store has signed the receipt, and for this product.
  bool IsGenuine(const StoreResponse& response) const;
  std::string PublicKey() const { return _key->Get(); }

 private:
  Ref<StoreKind> _kind;
  Ref<StoreKey> _key;
};

}  // namespace Features::Payments
