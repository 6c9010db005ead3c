/*
 * Keeps unfinished purchases in the device's record and the ids of granted and counted payments in
 * the player's. Entries are edited in place through Data() and then written by Save(). Granting
 * and counting share DoAndNote, which runs the change, notes the payment's id and asks for one
 * save of both.
 */
#include "store/purchase/flow/LocalPurchases.h"

#include "common/data/AdditionalField.h"
#include "common/player/purchases/ShopProducts.h"
#include "common/player/queries/LocalPurchaseQueries.h"
#include "common/player/repositories/PlayerRepository.h"

namespace Features::Payments {

// The ids stand among the record's undeclared members, which every version of the client and the servers carry along.
static constexpr auto kGrantedPurchasesKey = "GrantedPurchases", kCountedPurchasesKey = "CountedPurchases";
// An id that has dropped off the list is no longer recognised, so the checks reach back 100
// payments.
static constexpr size_t kPurchasesKept = 100;

Common::LocalPurchaseData& LocalPurchases::Data() const {
  auto& data = _use.Device->Get()->LocalPurchaseData;
  if (!data) data = std::make_shared<Common::LocalPurchaseData>();
  // Drops entries without a product on each access, which lets the other methods use
  // entry->Product unchecked.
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
  // An empty ticket matches nothing: two products without tickets keep an entry each, while a
  // second entry with ticket "7" replaces the first.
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
  // Callers may pass the result of FindPaid directly, also when it found nothing.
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

std::vector<std::string> LocalPurchases::IdsIn(const char* member) const {
  return Common::GetAdditionalField<std::vector<std::string>>(*_use.Player->Get(), member);
}

void LocalPurchases::DoAndNote(const char* member, const std::string& paymentId, const std::function<void()>& change) {
  // Comes first, so that a change that throws leaves no id behind and the payment isn't taken for
  // done.
  change();
  auto ids = IdsIn(member);
  // At 100 ids the oldest, at the front, makes room, and the list stays at 100.
  if (ids.size() >= kPurchasesKept) ids.erase(ids.begin());
  ids.push_back(paymentId);
  Common::Update(*_use.Player, [&](auto& player) { player.AdditionalFields[member] = ToJson(ids); });
  _use.Save->RequestSave(true);
}

bool LocalPurchases::WasGranted(const std::string& paymentId) const {
  // An empty id identifies no payment and so never counts as granted.
  return !paymentId.empty() && std::ranges::count(IdsIn(kGrantedPurchasesKey), paymentId) > 0;
}

bool LocalPurchases::AreGrantsSaved() const { return !_use.Store->FailureOf(Common::PlayerRepository::Key); }

void LocalPurchases::GrantOnce(const std::string& paymentId, const std::function<void()>& grant) {
  // Doesn't look whether the id is already noted; the caller has to ask WasGranted first.
  DoAndNote(kGrantedPurchasesKey, paymentId, grant);
}

void LocalPurchases::CountOnce(const std::string& paymentId, const std::function<void()>& count) {
  // Without an id a repetition can't be recognised, so the count runs on every call.
  if (paymentId.empty() || !std::ranges::count(IdsIn(kCountedPurchasesKey), paymentId)) {
    DoAndNote(kCountedPurchasesKey, paymentId, count);
  }
}

}  // namespace Features::Payments
