/*
 * Keeps the lucky wheels still to be shown and the progress of a super wheel. That progress is one
 * state value, and the Has methods of LuckyWheelData turn it into yes or no answers that also work
 * when no super wheel record exists.
 */
#pragma once
#include "common/player/configs/LuckyWheelConfig.h"

namespace Common {

enum class SuperLuckyWheelRestoreState { NONE = -1, TRIGGERED, PURCHASED, SPINNED };

struct WheelPackageData : JsonData {
  bool Available = false;
  static void Describe(Fields<WheelPackageData>& f);
};
struct WheelBonusData : JsonData {
  std::string BonusTypeCode;
  std::int64_t BonusValue = 0;
  static void Describe(Fields<WheelBonusData>& f);
};
struct WheelWedgeData : JsonData {
  std::int64_t WedgeIndex = 0;
  double Probability = 0;
  std::vector<WheelBonusData> Bonuses;
  static void Describe(Fields<WheelWedgeData>& f);
};
/// The wheel of older versions.
struct WheelSegmentationDataData : JsonData {
  std::vector<WheelWedgeData> Wedges;
  std::string PromoImageUrl;
  static void Describe(Fields<WheelSegmentationDataData>& f);
};
/// A paid wheel that waits for its spin, also across a restart.
struct SuperLuckyWheelData : JsonData {
  // The initializer still reaches the enum although the member has the same name, since lookup
  // before "::" skips names that aren't types or namespaces.
  SuperLuckyWheelRestoreState SuperLuckyWheelRestoreState = SuperLuckyWheelRestoreState::NONE;
  std::string SuperLuckyWheelPurchaseTransactionTicket, SuperLuckyWheelPurchaseId;
  Ref<WheelSegmentationDataData> SuperLuckyWheelLastValidConfig;
  Ref<SuperLuckyWheelConfigData> SuperLuckyWheelLastValidConfigV2;
  // 0 is the default and also a valid first index, so it can't signal that no win is stored.
  std::int32_t SuperLuckyWheelRespinWinIndex = 0;
  double SuperLuckyWheelEstimatedCostInUsd = 0;
  static void Describe(Fields<SuperLuckyWheelData>& f);
};
struct LuckyWheelData : JsonData {
  std::int64_t LuckyWheelsToShow = 0;
  Ref<SuperLuckyWheelData> SuperLuckyWheelRestoreData;
  bool HasLuckyWheelToShow() const { return LuckyWheelsToShow > 0; }
  // The test of the Ref is essential: without a record Has(NONE) is false, so !Has(NONE) alone
  // would report a wheel that isn't there.
  bool HasAnySuperLuckyWheel() const { return SuperLuckyWheelRestoreData && !Has(SuperLuckyWheelRestoreState::NONE); }
  bool HasTriggeredSuperLuckyWheel() const { return Has(SuperLuckyWheelRestoreState::TRIGGERED); }
  bool HasPurchasedSuperLuckyWheel() const { return Has(SuperLuckyWheelRestoreState::PURCHASED); }
  bool HasSpinnedSuperLuckyWheel() const { return Has(SuperLuckyWheelRestoreState::SPINNED); }
  // An empty Ref gives false for each state, NONE included, and the && keeps it from being
  // followed. With PURCHASED stored, Has(PURCHASED) is true and Has(TRIGGERED) false, so a wheel
  // that was bought no longer counts as triggered.
  bool Has(SuperLuckyWheelRestoreState state) const {
    return SuperLuckyWheelRestoreData && SuperLuckyWheelRestoreData->SuperLuckyWheelRestoreState == state;
  }
  static void Describe(Fields<LuckyWheelData>& f);
};

}  // namespace Common
