/*
 * Builds the keys under which the deco store's assets are loaded. Fixed keys serve every
 * collection, while the functions put the number of a collection, an item or both into a pattern.
 * The patterns must match the names in the content exactly, since a wrong key shows up only when
 * the asset is loaded.
 */
#pragma once
#include <fmt/format.h>

#include <string>

/// The keys of the deco store's assets.
namespace Features::Deco::DecoAddressableNames {

inline constexpr auto DecoStorePrizeCollectionPopupKey = "DecoStore_PrizeCollectionPopup";
inline constexpr auto DecoStoreFinalPrizeCollectionPopupKey = "DecoStore_FinalPrizeCollectionPopup";
inline constexpr auto DecoStoreInfoPopupKey = "DecoCollectionInfoPopup";
// The default icon and the default preview carry no number, so they don't depend on a collection
// or an item.
inline constexpr auto DecoItemDefaultIconKey = "DecoItemDefaultIcon[deco_item_default]";
inline constexpr auto DecoStoreStarterKitPopupKey = "IntroducingDecoPopup";
inline constexpr auto DecoItemDefaultPreviewKey = "DecoStore_Default_Preview";
inline constexpr auto DecoExchangePopupKey = "DecoStore_ExchangePopup";

// ---- of one collection

inline std::string GetDecoCurrencyIconKey(int collectionId) {
  // The number in brackets is the collection's here, not an item's: collection 7 gives
  // DecoCurrency_7[deco_icon_7].
  return fmt::format("DecoCurrency_{0}[deco_icon_{0}]", collectionId);
}
inline std::string GetDecoStorePopupKey(int collectionId) { return fmt::format("DecoStore_{}_Popup", collectionId); }
inline std::string GetDecoStoreItemKey(int collectionId) { return fmt::format("DecoStore_{}_Item", collectionId); }
inline std::string GetDecoStoreCollectionPreviewPopupKey(int collectionId) {
  return fmt::format("DecoStore_{}_CollectionPreviewPopup", collectionId);
}
inline std::string GetDecoStoreConfirmationPopupKey(int collectionId) {
  return fmt::format("DecoStore_{}_ConfirmationPopup", collectionId);
}
inline std::string GetLowOnCurrencyPopupKey(int collectionId) {
  return fmt::format("DecoStore_{}_LowOnCurrencyPopup", collectionId);
}
inline std::string GetDecoStoreBadgeKey(int collectionId) {
  // The badge's key starts differently from the other keys of a collection, which begin with
  // DecoStore_.
  return fmt::format("DecoCollectionBadge_{}", collectionId);
}
inline std::string GetItemIconKey(int collectionId, int decoId) {
  // The item's number appears twice, so the places are numbered; fmt doesn't allow numbered and
  // plain places in one pattern.
  return fmt::format("DecoStore_{0}_Icon_{1}[deco_icon_{1}]", collectionId, decoId);
}
inline std::string GetItemPreviewKey(int collectionId, int decoId) {
  return fmt::format("DecoStore_{}_Preview_{}", collectionId, decoId);
}

// ---- of an item outside its collection

inline std::string GetStandaloneItemIconKey(int decoId) {
  return fmt::format("DecoStandalone_Icon_{0}[deco_icon_{0}]", decoId);
}

}  // namespace Features::Deco::DecoAddressableNames
