/*
 * Maps wheels to JSON, from the innermost bonus out to the player's wheel state. Wedges hold
 * bonuses, a segmentation holds wedges, and the super wheel record keeps such a segmentation
 * beside a V2 config of another type.
 */
#include "common/player/records/WheelRecords.h"

namespace Common {

void WheelPackageData::Describe(Fields<WheelPackageData>& f) { f("available", &WheelPackageData::Available); }
void WheelBonusData::Describe(Fields<WheelBonusData>& f) {
  f("bonusTypeCode", &WheelBonusData::BonusTypeCode, Write::NotNull);
  f("bonusValue", &WheelBonusData::BonusValue);
}
void WheelWedgeData::Describe(Fields<WheelWedgeData>& f) {
  // The index is stored as a value of its own and need not equal the wedge's position in the list.
  f("wedgeIndex", &WheelWedgeData::WedgeIndex);
  f("probability", &WheelWedgeData::Probability);
  f("bonuses", &WheelWedgeData::Bonuses, Write::NotNull);
}
void WheelSegmentationDataData::Describe(Fields<WheelSegmentationDataData>& f) {
  f("wedges", &WheelSegmentationDataData::Wedges, Write::NotNull);
  f("promoImageUrl", &WheelSegmentationDataData::PromoImageUrl, Write::NotNull);
}
void SuperLuckyWheelData::Describe(Fields<SuperLuckyWheelData>& f) {
  // Uses FieldTypes::ByName for this enum, where the other enum fields of these records take the
  // default. The Common:: prefix is needed: inside this method the bare name finds the data member
  // of the same name, which can't be a template argument for a type.
  f("SuperLuckyWheelRestoreState", &SuperLuckyWheelData::SuperLuckyWheelRestoreState)
      .As(FieldTypes::ByName<Common::SuperLuckyWheelRestoreState>());
  f("SuperLuckyWheelPurchaseTransactionTicket", &SuperLuckyWheelData::SuperLuckyWheelPurchaseTransactionTicket,
    Write::NotNull);
  f("SuperLuckyWheelPurchaseId", &SuperLuckyWheelData::SuperLuckyWheelPurchaseId, Write::NotNull);
  f("SuperLuckyWheelLastValidConfig", &SuperLuckyWheelData::SuperLuckyWheelLastValidConfig, Write::NotNull);
  f("SuperLuckyWheelLastValidConfigV2", &SuperLuckyWheelData::SuperLuckyWheelLastValidConfigV2, Write::NotNull);
  f("SuperLuckyWheelRespinWinIndex", &SuperLuckyWheelData::SuperLuckyWheelRespinWinIndex);
  f("SuperLuckyWheelEstimatedCostInUsd", &SuperLuckyWheelData::SuperLuckyWheelEstimatedCostInUsd);
}
void LuckyWheelData::Describe(Fields<LuckyWheelData>& f) {
  f("LuckyWheelsToShow", &LuckyWheelData::LuckyWheelsToShow);
  f("SuperLuckyWheelRestoreData", &LuckyWheelData::SuperLuckyWheelRestoreData, Write::NotNull);
}

}  // namespace Common
