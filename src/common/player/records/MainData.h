/*
 * Collects general player state in one flat record of versions, counters, flags and two id lists,
 * without any logic of its own.
 */
#pragma once
#include "common/data/JsonData.h"

namespace Common {

struct MainData : JsonData {
  std::string AppVersion, VerificationCode, TestGroupValue;
  // The factor starts at 0 and not at the neutral 1, so a new record's factor must not be
  // multiplied in unchecked.
  double FirstStartTimestamp = 0, Timestamp = 0, CreditsMultiplierFactor = 0;
  std::int64_t Version = 0, LootModeIndex = 0, ZavAndBonesGroup = 0, SupportVipExtraPoints = 0, AdditionalVipPoints = 0,
               NumberOfAdditional5Cards = 0, WhatsNewVipPoints = 0, GDPRVersionAccepted = 0, LuckyWheelsToShow = 0,
               BoosterEnableThreshold = 0, EventStreamThreshold = 0, CreditsMultiplierRounds = 0,
               EasierLevelCounter = 0;
  bool ShowWhatsNewPopup = false, AreBoostersEnabled = false, ShowNewShopBadge = false, LastLevelLost = false;
  std::vector<std::string> ActiveMissionIdentifiers;
  std::vector<std::int64_t> UsedFreeCreditsLinkIds;
  static void Describe(Fields<MainData>& f);
};

}  // namespace Common
