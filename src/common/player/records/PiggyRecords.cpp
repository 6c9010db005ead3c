/*
 * Ties the fields of the piggy records to their JSON keys. Each Describe lists one record, and the
 * nested ones hang below their parent: PiggyPlayerData leads to the cached config, the cached
 * promo and the purchases, and the config leads on to its multipliers and scopes. Texts, lists and
 * Refs are passed with Write::NotNull, numbers and flags with no rule. A C++ field can be renamed
 * freely, but a changed key no longer matches data stored under the old one.
 */
#include "common/player/records/PiggyRecords.h"

namespace Common {

void PiggyMultiplierData::Describe(Fields<PiggyMultiplierData>& f) {
  f("multiplier", &PiggyMultiplierData::Multiplier);
  f("threshold", &PiggyMultiplierData::Threshold);
}
void PiggyScopeData::Describe(Fields<PiggyScopeData>& f) {
  f("map", &PiggyScopeData::Map);
  f("glade", &PiggyScopeData::Glade);
  f("vip", &PiggyScopeData::Vip);
  // One lowercase word, not "mastersLeague"; keep the spelling exactly.
  f("mastersleague", &PiggyScopeData::Mastersleague);
}
void PiggyConfigData::Describe(Fields<PiggyConfigData>& f) {
  f("active", &PiggyConfigData::Active);
  // The one key in these records that isn't just its field's name with a small first letter, so a
  // search for "uniqueName" won't lead to the uses of Name.
  f("uniqueName", &PiggyConfigData::Name, Write::NotNull);
  f("startTimestamp", &PiggyConfigData::StartTimestamp);
  f("endTimestamp", &PiggyConfigData::EndTimestamp);
  f("seed", &PiggyConfigData::Seed);
  f("cap", &PiggyConfigData::Cap);
  // The steps are passed on in the order they have; nothing here sorts them by threshold.
  f("multipliers", &PiggyConfigData::Multipliers, Write::NotNull);
  f("scopes", &PiggyConfigData::Scopes, Write::NotNull);
  f("comparePackage", &PiggyConfigData::ComparePackage, Write::NotNull);
  f("version", &PiggyConfigData::Version);
  f("segmentId", &PiggyConfigData::SegmentId);
}
void PiggyPromoConfigData::Describe(Fields<PiggyPromoConfigData>& f) {
  f("active", &PiggyPromoConfigData::Active);
  f("startTimestamp", &PiggyPromoConfigData::StartTimestamp);
  f("endTimestamp", &PiggyPromoConfigData::EndTimestamp);
  f("additionalRewards", &PiggyPromoConfigData::AdditionalRewards, Write::NotNull);
  f("piggyMultiplier", &PiggyPromoConfigData::PiggyMultiplier);
  f("bannerUrl", &PiggyPromoConfigData::BannerUrl, Write::NotNull);
  f("version", &PiggyPromoConfigData::Version);
  f("segmentId", &PiggyPromoConfigData::SegmentId);
}
void PiggyPurchaseData::Describe(Fields<PiggyPurchaseData>& f) {
  f("multiplier", &PiggyPurchaseData::Multiplier);
  f("rewards", &PiggyPurchaseData::Rewards, Write::NotNull);
  f("isCapReached", &PiggyPurchaseData::IsCapReached);
  f("transactionTicket", &PiggyPurchaseData::TransactionTicket, Write::NotNull);
  f("purchaseId", &PiggyPurchaseData::PurchaseId, Write::NotNull);
  f("appearanceId", &PiggyPurchaseData::AppearanceId, Write::NotNull);
  f("savings", &PiggyPurchaseData::Savings);
  f("multipliedSavings", &PiggyPurchaseData::MultipliedSavings);
  // Cap and seed are the purchase's own numbers, so a later change of the cached config leaves
  // them as they were.
  f("cap", &PiggyPurchaseData::Cap);
  f("seed", &PiggyPurchaseData::Seed);
  // Two ids, because the promo and the config each have a SegmentId of their own.
  f("promoSegmentId", &PiggyPurchaseData::PromoSegmentId);
  f("configSegmentId", &PiggyPurchaseData::ConfigSegmentId);
}
void PiggyPlayerData::Describe(Fields<PiggyPlayerData>& f) {
  f("active", &PiggyPlayerData::Active);
  f("purchased", &PiggyPlayerData::Purchased);
  f("credits", &PiggyPlayerData::Credits);
  f("appearanceId", &PiggyPlayerData::AppearanceId, Write::NotNull);
  f("cachedConfig", &PiggyPlayerData::CachedConfig, Write::NotNull);
  f("cachedPromoConfig", &PiggyPlayerData::CachedPromoConfig, Write::NotNull);
  f("cachedPrice", &PiggyPlayerData::CachedPrice, Write::NotNull);
  f("isShowProgressSavedPopup", &PiggyPlayerData::IsShowProgressSavedPopup);
  f("playerLastSeeFatPiggy", &PiggyPlayerData::PlayerLastSeeFatPiggy);
  f("isFirstTimeImpression", &PiggyPlayerData::IsFirstTimeImpression);
  f("playerHadActivePiggy", &PiggyPlayerData::PlayerHadActivePiggy);
  f("purchases", &PiggyPlayerData::Purchases, Write::NotNull);
  f("cachedCredits", &PiggyPlayerData::CachedCredits);
  f("lastFreemiumPickedTime", &PiggyPlayerData::LastFreemiumPickedTime);
}

}  // namespace Common
