#include "store/purchase/flow/LocalPurchases.h"

#include "common/player/purchases/ShopProducts.h"
#include "common/player/queries/GoodsQueries.h"

namespace Features::Payments {

// The ids stand among the record's undeclared members, which every version of the client and the servers carry along.
static constexpr auto kGrantedPurchasesKey = "GrantedPurchases";
static constexpr size_t kGrantedPurchasesKept = 100;

Common::LocalPurchaseData& LocalPurchases::Data() const {
  auto& data = _use.Device->Get()->LocalPurchaseData;
  if (!data) data = std::make_shared<Common::LocalPurchaseData>();
  for (auto* entries : {&data->Items, &data->FreeItems}) {
    std::erase_if(*entries, [](auto& entry) { return !entry || !entry->Product; });
  }
  return *data;
}

PurchaseEntry LocalPurchases::FindPaid(const std::string& productName) const {
  auto& items = Data().Items;
  auto found = std::ranges::find(items, productName, [](auto& entry) { return entry->Product->ProductName; });
  return found == items.end() ? nullptr : *found;
}

void LocalPurchases::AddPaid(PurchaseEntry entry) {
  auto& items = Data().Items;
  auto& ticket = entry->ZebPaymentsTransactionTicket;
  std::erase_if(items, [&](auto& older) {
    return older->Product->ProductName == entry->Product->ProductName ||
           (!ticket.empty() && older->ZebPaymentsTransactionTicket == ticket);
  });
  items.push_back(std::move(entry));
  Save();
}

void LocalPurchases::AddFree(PurchaseEntry entry) {
  Common::AddFreeItem(Data(), std::move(entry));
  Save();
}

void LocalPurchases::RemovePaid(const PurchaseEntry& entry) {
  if (!entry) return;
  Common::RemoveItem(Data(), entry);
  Save();
}

void LocalPurchases::RemoveFree(const std::string& ticket) {
  Common::RemoveFreeItem(Data(), ticket);
  Save();
}

void LocalPurchases::SaveStatus(Common::LocalPurchaseDataEntry& entry, Common::PaymentTransactionStatus status,
                                Common::ZebTransactionStatus serverStatus) {
  Common::UpdateTransactionStatus(entry, status, serverStatus, _use.Time->GetCurrentTime());
  Save();
}

void LocalPurchases::Save() {
  _use.Device->Update(_use.Device->Get());
  _use.Save->RequestSave(true);
}

std::vector<std::string> LocalPurchases::GrantedIds() const {
  auto& members = _use.Player->Get()->AdditionalFields;
  auto found = members.find(kGrantedPurchasesKey);
  try {
    if (found != members.end()) return ParseJson<std::vector<std::string>>(found->second);
  } catch (const JsonError&) {  // the next grant writes it anew
  }
  return {};
}

bool LocalPurchases::WasGranted(const std::string& paymentId) const {
  return !paymentId.empty() && std::ranges::count(GrantedIds(), paymentId) > 0;
}

void LocalPurchases::GrantOnce(const std::string& paymentId, const std::function<void()>& grant) {
  grant();
  auto ids = GrantedIds();
  if (ids.size() >= kGrantedPurchasesKept) ids.erase(ids.begin());
  ids.push_back(paymentId);
  Common::Update(*_use.Player, [&](auto& player) { player.AdditionalFields[kGrantedPurchasesKey] = ToJson(ids); });
  _use.Save->RequestSave(true);
}

}  // namespace Features::Payments
