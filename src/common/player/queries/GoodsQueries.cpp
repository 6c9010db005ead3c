/*
 * Reads and writes balances in the wallet by their kind, and tells which power-ups the player has
 * reached and been taught. Two templates turn a kind into a reference to its wallet field, so that
 * a getter and its setter share one switch and can't drift apart. The setters go through Update
 * with a reason, while the getters read the part directly. Whether a power-up is open isn't
 * stored: it follows from the latest level of the crop records.
 */
#include "common/player/queries/GoodsQueries.h"

#include "base/Errors.h"
#include "common/player/queries/CropQueries.h"
#include "common/player/records/TutorialRecords.h"

namespace Common {
namespace {

// Wallet is deduced with its constness: the getter gets a reference that it can only read, the
// change inside Update one that it can assign to. Boosters and power-ups throw here.
template <class Wallet>
auto& CurrencyOf(Wallet& wallet, ItemType itemType) {
  switch (itemType) {
    case ItemType::Credits: return wallet.Credits;
    case ItemType::VipPoints: return wallet.VipPoints;
    default: throw ArgumentOutOfRange("itemType", std::to_string(static_cast<int>(itemType)));
  }
}
template <class Wallet>
auto& BoosterOf(Wallet& wallet, ItemType itemType) {
  switch (itemType) {
    case ItemType::FreeUndo: return wallet.FreeUndo;
    case ItemType::FreeRounds: return wallet.FreeRounds;
    case ItemType::FreePlus5: return wallet.FreePlus5;
    case ItemType::FreeWild: return wallet.FreeWild;
    default: throw ArgumentOutOfRange("itemType", std::to_string(static_cast<int>(itemType)));
  }
}
}  // namespace

std::int64_t GetCurencyAmount(const IWalletDataPart& wallet, ItemType itemType) { return CurrencyOf(wallet, itemType); }
std::int64_t GetBoosterAmount(const IWalletDataPart& wallet, ItemType itemType) { return BoosterOf(wallet, itemType); }
// The amount replaces the balance and isn't added to it, so the caller works out the new total
// first. A kind that isn't a currency throws from inside the change.
void SetCurencyAmount(IRepository<IWalletDataPart>& wallet, ItemType itemType, std::int64_t amount) {
  Update(wallet, [&](auto& data) { CurrencyOf(data, itemType) = amount; }, UpdateReasonType::Common);
}
void SetBoosterAmount(IRepository<IWalletDataPart>& wallet, ItemType itemType, std::int64_t amount) {
  Update(wallet, [&](auto& data) { BoosterOf(data, itemType) = amount; }, UpdateReasonType::Common);
}
std::int32_t GetPowerUpAmount(const IWalletDataPart& wallet, PowerUpsType type) {
  switch (type) {
    case PowerUpsType::RemoveCardsAtStart: return wallet.PowerUpRemoveCardsAtStart;
    case PowerUpsType::ClearPlayables: return wallet.PowerUpClearPlayables;
    case PowerUpsType::WildDrop: return wallet.PowerUpWildDrop;
    case PowerUpsType::RemoveValueChanger: return wallet.PowerUpRemoveValueChanger;
    case PowerUpsType::RemoveCodeBreaker: return wallet.PowerUpRemoveCodeBreaker;
    case PowerUpsType::RemoveSuicide: return wallet.PowerUpRemoveSuicide;
    default: throw ArgumentOutOfRange("itemType", ToText(type));
  }
}

// The opening level itself counts: WildDrop has the number 40 and opens at level 41, so that a
// latest level of 40 gives false and 41 true.
bool IsPowerUpOpened(const IUnmappedPlayerDataPart& playerData, const ICropDataPart& cropData, PowerUpsType type) {
  return GetLatestLevel(cropData, playerData) >= GetOpeningLevel(type);
}
// RemoveCardsAtStart has the lowest number, 20, so no other power-up opens before it.
bool IsFirstPowerUpOpened(const IUnmappedPlayerDataPart& playerData, const ICropDataPart& cropData) {
  return IsPowerUpOpened(playerData, cropData, PowerUpsType::RemoveCardsAtStart);
}
bool IsPowerUpTutorialShown(const ITutorialDataPart& data, PowerUpsType type) {
  // Three of the flags lie in a separate record that may be null. Without it, their tutorials
  // count as not shown.
  auto* flags = data.TutorialFlags.get();
  switch (type) {
    case PowerUpsType::RemoveCardsAtStart: return data.TutorialPowerUpRemoveCardsAtStartShown;
    case PowerUpsType::ClearPlayables: return data.TutorialPowerUpClearPlayablesShown;
    case PowerUpsType::WildDrop: return data.TutorialPowerUpWildDropShown;
    case PowerUpsType::RemoveValueChanger: return flags && flags->TutorialPowerUpRemoveValueChangerShown;
    case PowerUpsType::RemoveCodeBreaker: return flags && flags->TutorialPowerUpRemoveCodeBreakerShown;
    case PowerUpsType::RemoveSuicide: return flags && flags->TutorialPowerUpRemoveSuicideShown;
    default: throw ArgumentOutOfRange("type", ToText(type));
  }
}

}  // namespace Common
