#pragma once
#include "base/Task.h"
#include "common/player/records/PlayerData.h"
#include "common/player/records/UnsyncedData.h"
#include "common/player/records/VideoAdRecords.h"
#include "common/player/repositories/IRepository.h"
#include "common/player/world/MainMapLevelNumber.h"
#include "common/time/ITimeService.h"

// Balances by kind, power-ups, purchases in progress, videos for rewards and who is signed in.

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

// ---- who is signed in on this device
inline bool IsGuestUser(const UnsyncedData& data) { return data.CredentialType == "deviceId"; }
inline bool IsFacebookUser(const UnsyncedData& data) { return data.CredentialType == "facebookId"; }
inline bool IsAppleUser(const UnsyncedData& data) { return data.CredentialType == "appleId"; }
/// The stored player's record is the one of the account that is signed in.
inline bool IsPlayerDataRelatesToUser(const UnsyncedData& data) {
  return data.PlayerDataCredentialType == data.CredentialType;
}
inline bool IsUserIdExist(const UnsyncedData* data) { return data && !data->UserID.empty(); }
inline bool IsUserIdValid(std::string_view userId) { return !userId.empty() && userId != "0"; }
/// As it is shown; another text when there is none yet.
Task<std::string> GetUserIDFromUnsyncedData(Ref<const UnsyncedData> data);

// ---- purchases in progress: one for each product and ticket. Free products have no name, so only their tickets count
bool IsItemInCollection(const LocalPurchaseDataEntry& entry, const std::vector<Ref<LocalPurchaseDataEntry>>& items);
void AddItem(LocalPurchaseData& data, Ref<LocalPurchaseDataEntry> entry);
void AddFreeItem(LocalPurchaseData& data, Ref<LocalPurchaseDataEntry> entry);
void RemoveItem(LocalPurchaseData& data, const Ref<LocalPurchaseDataEntry>& entry);
void RemoveFreeItem(LocalPurchaseData& data, std::string_view ticketId);
/// It was started inside of a level.
bool IsRequestedFromPlayfield(PurchaseSourceType source);

// ---- videos for rewards
/// As records and the advertising SDK name it; empty for none.
std::string_view GetName(VideoAdPlacement placement);
VideoAdPlacement ToVideoAdPlacement(std::string_view name);
/// How many were watched today.
int GetPlacementCapAmount(const VideoAdPlayerData& data, VideoAdPlacement placement);
/// Below 0 when the cap was lowered meanwhile.
inline int GetAdsLeftForPlacement(const VideoAdPlayerData& data, VideoAdPlacement placement, int cap) {
  return cap - GetPlacementCapAmount(data, placement);
}
void SaveStartedPlacement(VideoAdPlayerData& data, VideoAdPlacement placement, const ITimeService& time);
void ResetStartedPlacement(VideoAdPlayerData& data);

}  // namespace Common
