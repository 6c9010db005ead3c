#include "engine/device/PretendAppStore.h"

#include <cstdio>

#include "base/Fields.h"
#include "base/Files.h"
#include "base/Guid.h"
#include "base/Log.h"
#include "engine/app/Lifecycle.h"
#include "engine/device/Device.h"
#include "engine/device/Signatures.h"

namespace Engine {

namespace {

using StoreTexts = std::map<std::string, std::string>;

struct ListedProduct {
  std::string Title;
  double Price = 0;
  static void Describe(Fields<ListedProduct>& f) {
    f("title", &ListedProduct::Title);
    f("price", &ListedProduct::Price);
  }
};

}  // namespace

PretendAppStore::PretendAppStore(std::filesystem::path folder, std::filesystem::path catalogue, std::string packageId)
    : _folder(std::move(folder)),
      _catalogueFile(std::move(catalogue)),
      _packageId(std::move(packageId)),
      _quitting(Lifecycle::Current().Quitting.Subscribe([quit = _quit] { quit.Cancel(); })) {}

void PretendAppStore::Load() {
  auto listed = ParseJson<std::map<std::string, ListedProduct>>(Files::Read(_catalogueFile).value_or(""));
  for (auto& [id, product] : listed) {
    char price[32];
    std::snprintf(price, sizeof price, "$%.2f demo", product.Price);
    _catalogue[id] = {product.Title, price, "USD", product.Price};
  }
  auto file = _folder / "purchases.json";
  try {
    _pending = ParseJson<Receipts>(Files::Read(file).value_or("{}"));
  } catch (const JsonError&) {
    GetLogger<PretendAppStore>()->Warning("Damaged, and kept as " + Files::MoveAside(file));
  }
}

void PretendAppStore::Initialize(const std::vector<std::string>& productIds) {
  try {
    Load();
  } catch (const Error&) {
    GetLogger<PretendAppStore>()->Warning("The store can't open", std::current_exception());
    return Initialized(InitializationFailureReason::PurchasingUnavailable);
  }
  for (auto& id : productIds) Describe(id);
  for (auto& [id, receipt] : _pending) Describe(id);
  Initialized(std::nullopt);
  for (auto& [id, receipt] : Receipts(_pending)) Deliver(id, receipt);
}

void PretendAppStore::Describe(const std::string& productId) {
  if (auto found = _catalogue.find(productId); found != _catalogue.end()) _described.insert(*found);
}

Task<std::optional<InitializationFailureReason>> PretendAppStore::FetchProducts(std::vector<std::string> productIds) {
  for (auto& id : productIds) Describe(id);
  co_return std::nullopt;
}

const StoreProduct* PretendAppStore::Find(const std::string& productId) const {
  auto found = _described.find(productId);
  return found == _described.end() ? nullptr : &found->second;
}

Task<> PretendAppStore::Ask(std::string productId) {
  using enum PurchaseFailureReason;
  auto* product = Find(productId);
  if (!product) co_return PurchaseFailed(productId, ProductUnavailable);
  if (HasPendingPurchase(productId)) co_return PurchaseFailed(productId, ExistingPurchasePending);
  auto answer = co_await Device().Alerts->Show({.Title = product->Title + ", " + product->PriceText,
                                                .Message = "Pretend purchase. No money is charged.",
                                                .Positive = "Buy",
                                                .Neutral = "Cancel",
                                                .CanBeCancelled = true},
                                               _quit.Token());
  if (answer != AlertAnswer::Positive) co_return PurchaseFailed(productId, UserCancelled);
  if (DeclinesPayments) co_return PurchaseFailed(productId, PaymentDeclined);
  auto pending = _pending;
  try {
    pending[productId] = MakeReceipt(productId);
    Keep(pending);
  } catch (const Error&) {
    GetLogger<PretendAppStore>()->Warning("The purchase can't be kept", std::current_exception());
    co_return PurchaseFailed(productId, Unknown);
  }
  Deliver(productId, pending[productId]);
}

std::string PretendAppStore::MakeReceipt(const std::string& productId) {
  auto orderId = NewGuid();
  auto order = ToJson(StoreTexts{{"orderId", orderId}, {"packageName", _packageId}, {"productId", productId}});
  auto payload = ToJson(StoreTexts{{"json", order}, {"signature", Signatures::Sign(order, KeyText("private.key"))}});
  return ToJson(StoreTexts{{"Store", "Pretend"}, {"TransactionID", orderId}, {"Payload", payload}});
}

void PretendAppStore::Keep(Receipts pending) {
  Files::Replace(_folder / "purchases.json", ToJson(pending));
  _pending = std::move(pending);
}

void PretendAppStore::Deliver(const std::string& productId, const std::string& receipt) {
  StorePurchase purchase{productId, "", receipt};
  try {
    purchase.TransactionId = ParseJson<StoreTexts>(receipt)["TransactionID"];
  } catch (const JsonError&) {  // it is for the game to judge a receipt
  }
  Purchased(purchase);
}

void PretendAppStore::ConfirmPendingPurchase(const std::string& productId) {
  auto pending = _pending;
  if (!pending.erase(productId)) return;
  try {
    Keep(std::move(pending));
  } catch (const Error&) {
    GetLogger<PretendAppStore>()->Warning("The purchase stays unconfirmed", std::current_exception());
  }
}

std::string PretendAppStore::KeyText(const char* file) {
  // The public half is written last: where it stands, both do.
  if (!Files::Read(_folder / "public.key")) {
    auto keys = Signatures::MakeKeys();
    std::error_code ignored;
    std::filesystem::create_directories(_folder, ignored);
    std::filesystem::permissions(_folder, std::filesystem::perms::owner_all, ignored);
    Files::Replace(_folder / "private.key", keys.Private);
    Files::Replace(_folder / "public.key", keys.Public);
  }
  return Files::Read(_folder / file).value_or("");
}

}  // namespace Engine
