#pragma once
#include "common/player/records/PurchaseRecords.h"

// Purchases in progress: a list has one entry for each product and ticket. Free products have no name, so that only
// their tickets tell them apart.

namespace Common {

bool IsItemInCollection(const LocalPurchaseDataEntry& entry, const std::vector<Ref<LocalPurchaseDataEntry>>& items);
void AddItem(LocalPurchaseData& data, Ref<LocalPurchaseDataEntry> entry);
void AddFreeItem(LocalPurchaseData& data, Ref<LocalPurchaseDataEntry> entry);
void RemoveItem(LocalPurchaseData& data, const Ref<LocalPurchaseDataEntry>& entry);
void RemoveFreeItem(LocalPurchaseData& data, std::string_view ticketId);
/// It was started inside of a level.
bool IsRequestedFromPlayfield(PurchaseSourceType source);

}  // namespace Common
