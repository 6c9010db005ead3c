#include "session/bonuses/api/Receipts.h"

#include <algorithm>

#include "common/data/AdditionalField.h"
#include "common/player/records/PlayerData.h"

namespace Common {

/// One of the record's additional members, which every version of the game carries along.
static constexpr auto kReceiptsMember = "PaidReceipts";

static std::vector<std::string> ReceiptsOf(const PlayerData& player) {
  return GetAdditionalField<std::vector<std::string>>(player, kReceiptsMember);
}

bool HasReceipt(const PlayerData& player, const std::string& receipt) {
  return std::ranges::count(ReceiptsOf(player), receipt) > 0;
}

void AddReceipt(PlayerData& player, std::string receipt) {
  constexpr size_t kMostReceipts = 32;
  auto receipts = ReceiptsOf(player);
  receipts.push_back(std::move(receipt));
  if (receipts.size() > kMostReceipts) receipts.erase(receipts.begin(), receipts.end() - kMostReceipts);
  player.AdditionalFields[kReceiptsMember] = ToJson(receipts);
}

void RemoveReceipt(PlayerData& player, const std::string& receipt) {
  auto receipts = ReceiptsOf(player);
  if (std::erase(receipts, receipt)) player.AdditionalFields[kReceiptsMember] = ToJson(receipts);
}

}  // namespace Common
