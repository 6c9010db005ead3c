#pragma once
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
#include "common/player/world/MainMapLevelNumber.h"

// Balances by their kind, and power-ups.

namespace Common {

enum class ItemType {
  Credits = 1,
  VipPoints = 2,
  RemoveCardsAtStart = 1001,
  ClearPlayables,
  WildDrop,
  RemoveValueChanger,
  RemoveCodeBreaker,
  RemoveSuicide,
  FreeUndo = 2001,
  FreeRounds,
  FreePlus5,
  FreeWild,
};
/// A power-up's number is the level after which it opens.
enum class PowerUpsType {
  Undefined = 0,
  RemoveCardsAtStart = 20,
  ClearPlayables = 29,
  WildDrop = 40,
  RemoveValueChanger = 53,
  RemoveCodeBreaker = 73,
  RemoveSuicide = 93,
};
enum class BoostersType { FreeUndo = 1, FreeRounds, FreePlus5, FreeWild };

// ---- the wallet; another kind fails with ArgumentOutOfRange
std::int64_t GetCurencyAmount(const IWalletDataPart& wallet, ItemType itemType);
std::int64_t GetBoosterAmount(const IWalletDataPart& wallet, ItemType itemType);
std::int32_t GetPowerUpAmount(const IWalletDataPart& wallet, PowerUpsType type);
void SetCurencyAmount(IRepository<IWalletDataPart>& wallet, ItemType itemType, std::int64_t amount);
void SetBoosterAmount(IRepository<IWalletDataPart>& wallet, ItemType itemType, std::int64_t amount);

// ---- power-ups
constexpr MainMapLevelNumber GetOpeningLevel(PowerUpsType type) {
  return MainMapLevelNumber(static_cast<int>(type) + 1);
}
bool IsPowerUpOpened(const IUnmappedPlayerDataPart& playerData, const ICropDataPart& cropData, PowerUpsType type);
bool IsFirstPowerUpOpened(const IUnmappedPlayerDataPart& playerData, const ICropDataPart& cropData);
/// Fails with ArgumentOutOfRange for no power-up.
bool IsPowerUpTutorialShown(const ITutorialDataPart& tutorialData, PowerUpsType type);

}  // namespace Common
