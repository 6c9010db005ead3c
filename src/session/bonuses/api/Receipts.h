#pragma once
#include <string>

namespace Common {

struct PlayerData;

// A receipt names a bonus or gift whose rewards are in the player's record. It stands in that record, so the disk and
// the server's copy get both or neither. Only the latest receipts are kept.

bool HasReceipt(const PlayerData& player, const std::string& receipt);
void AddReceipt(PlayerData& player, std::string receipt);
/// To be called once nobody can ask for it any more.
void RemoveReceipt(PlayerData& player, const std::string& receipt);

}  // namespace Common
