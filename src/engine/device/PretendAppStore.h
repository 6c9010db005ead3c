#pragma once
#include <filesystem>
#include <map>

#include "base/Cancellation.h"
#include "engine/device/AppStore.h"

namespace Engine {

/// A store that charges nothing: it asks through an alert, and keeps and signs purchases as a real one does.
class PretendAppStore : public Object, public IAppStore {
 public:
  static inline bool DeclinesPayments = false;  ///< a tester's

  /// The folder takes "purchases.json", "private.key" and "public.key". The catalogue is a JSON file that gives each
  /// product id a "title" and a "price".
  PretendAppStore(std::filesystem::path folder, std::filesystem::path catalogue, std::string packageId);

  void Initialize(const std::vector<std::string>& productIds) override;
  Task<std::optional<InitializationFailureReason>> FetchProducts(std::vector<std::string> productIds) override;
  const StoreProduct* Find(const std::string& productId) const override;
  void Purchase(const std::string& productId) override { Ask(productId).Forget(); }
  bool HasPendingPurchase(const std::string& productId) const override { return _pending.contains(productId); }
  void ConfirmPendingPurchase(const std::string& productId) override;

  /// The key with which its receipts are checked. It is made at first use.
  std::string PublicKey() { return KeyText("public.key"); }

 private:
  using Receipts = std::map<std::string, std::string>;  // by product

  void Load();
  void Describe(const std::string& productId);
  Task<> Ask(std::string productId);
  std::string MakeReceipt(const std::string& productId);
  void Keep(Receipts pending);
  void Deliver(const std::string& productId, const std::string& receipt);
  std::string KeyText(const char* file);

  std::filesystem::path _folder, _catalogueFile;
  std::string _packageId;
  std::map<std::string, StoreProduct> _catalogue, _described;
  Receipts _pending;
  CancellationSource _quit;
  Subscription _quitting;
};

}  // namespace Engine
