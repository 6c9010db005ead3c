#include "common/player/queries/GoodsQueries.h"

#include "base/Errors.h"
#include "common/localization/Localization.h"
#include "common/player/queries/CropQueries.h"
#include "common/player/records/TutorialRecords.h"

namespace Common {
namespace {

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

constexpr std::pair<VideoAdPlacement, std::string_view> kPlacements[] = {{VideoAdPlacement::Cheat, "cheat"},
                                                                         {VideoAdPlacement::Harvest, "harvest"},
                                                                         {VideoAdPlacement::LevelStart, "level_start"},
                                                                         {VideoAdPlacement::CropMaster, "crop_master"},
                                                                         {VideoAdPlacement::Store, "store"}};
}  // namespace

std::int64_t GetCurencyAmount(const IWalletDataPart& wallet, ItemType itemType) { return CurrencyOf(wallet, itemType); }
std::int64_t GetBoosterAmount(const IWalletDataPart& wallet, ItemType itemType) { return BoosterOf(wallet, itemType); }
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

bool IsPowerUpOpened(const IUnmappedPlayerDataPart& playerData, const ICropDataPart& cropData, PowerUpsType type) {
  return GetLatestLevel(cropData, playerData) >= GetOpeningLevel(type);
}
bool IsFirstPowerUpOpened(const IUnmappedPlayerDataPart& playerData, const ICropDataPart& cropData) {
  return IsPowerUpOpened(playerData, cropData, PowerUpsType::RemoveCardsAtStart);
}
bool IsPowerUpTutorialShown(const ITutorialDataPart& data, PowerUpsType type) {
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

Task<std::string> GetUserIDFromUnsyncedData(Ref<const UnsyncedData> data) {
  if (IsUserIdValid(data->UserID)) co_return data->UserID;
  co_return co_await GetTranslation("UserIdField", "SettingsPopup");
}

bool IsItemInCollection(const LocalPurchaseDataEntry& entry, const std::vector<Ref<LocalPurchaseDataEntry>>& items) {
  auto nameOf = [](auto& item) { return item.Product ? std::string_view(item.Product->ProductName) : ""; };
  auto name = nameOf(entry);
  return std::ranges::any_of(items, [&](auto& item) {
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

std::string_view GetName(VideoAdPlacement placement) {
  for (auto& [each, name] : kPlacements) {
    if (each == placement) return name;
  }
  return {};
}
VideoAdPlacement ToVideoAdPlacement(std::string_view name) {
  for (auto& [placement, each] : kPlacements) {
    if (each == name) return placement;
  }
  return VideoAdPlacement::None;
}
int GetPlacementCapAmount(const VideoAdPlayerData& data, VideoAdPlacement placement) {
  auto found = data.VideoPerDayAmounts.find(std::string(GetName(placement)));
  return found == data.VideoPerDayAmounts.end() ? 0 : found->second;
}
void SaveStartedPlacement(VideoAdPlayerData& data, VideoAdPlacement placement, const ITimeService& time) {
  data.StartedPlacement = placement;
  data.StartedPlacementTimestamp = std::int64_t(time.GetCurrentTime());
}
void ResetStartedPlacement(VideoAdPlayerData& data) {
  data.StartedPlacement = VideoAdPlacement::None;
  data.StartedPlacementTimestamp = 0;
}

}  // namespace Common
