/*
 * Keeps the lists of paid and free purchases without duplicates, and tells whether a purchase
 * began in a level. Both adders ask IsItemInCollection first and silently drop an entry that is
 * already listed. A paid entry is removed by its Ref, a free one by its ticket.
 */
#include "common/player/queries/LocalPurchaseQueries.h"

namespace Common {

bool IsItemInCollection(const LocalPurchaseDataEntry& entry, const std::vector<Ref<LocalPurchaseDataEntry>>& items) {
  // A missing product counts like one with an empty name.
  auto nameOf = [](auto& item) { return item.Product ? std::string_view(item.Product->ProductName) : ""; };
  auto name = nameOf(entry);
  return std::ranges::any_of(items, [&](auto& item) {
    // Empty names must not match each other, or the list could hold only one nameless product. The
    // ticket is compared for named products too.
    return (!name.empty() && nameOf(*item) == name) ||
           item->ZebPaymentsTransactionTicket == entry.ZebPaymentsTransactionTicket;
  });
}
void AddItem(LocalPurchaseData& data, Ref<LocalPurchaseDataEntry> entry) {
  if (!IsItemInCollection(*entry, data.Items)) data.Items.push_back(std::move(entry));
}
void AddFreeItem(LocalPurchaseData& data, Ref<LocalPurchaseDataEntry> entry) {
  if (!IsItemInCollection(*entry, data.FreeItems)) data.FreeItems.push_back(std::move(entry));
}
void RemoveItem(LocalPurchaseData& data, const Ref<LocalPurchaseDataEntry>& entry) { std::erase(data.Items, entry); }
void RemoveFreeItem(LocalPurchaseData& data, std::string_view ticketId) {
  // Removing one entry is enough, since AddFreeItem lets a ticket in only once. An unknown ticket
  // changes nothing.
  auto found =
      std::ranges::find_if(data.FreeItems, [&](auto& item) { return item->ZebPaymentsTransactionTicket == ticketId; });
  if (found != data.FreeItems.end()) data.FreeItems.erase(found);
}
bool IsRequestedFromPlayfield(PurchaseSourceType source) {
  switch (source) {
    case PurchaseSourceType::SHOP_BUTTON_OF_CREDITS_METER_IN_PROGRESSION_LEVEL:
    case PurchaseSourceType::SHOP_BUTTON_OF_MENU_IN_PROGRESSION_LEVEL:
    case PurchaseSourceType::OUT_OF_CREDITS_WHEN_PURCHASING_WILD_IN_PROGRESSION_LEVEL:
    case PurchaseSourceType::OUT_OF_CREDITS_WHEN_PURCHASING_UNDO_IN_PROGRESSION_LEVEL:
    case PurchaseSourceType::OUT_OF_CREDITS_WHEN_PURCHASING_PLUS_5_IN_PROGRESSION_LEVEL: return true;
    default: return false;
  }
}

}  // namespace Common
