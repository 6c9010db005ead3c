#pragma once
#include "common/data/JsonData.h"

namespace Common {

/// The summary of a player's progress, from which the server decides which side wins.
struct PlayerMetaData : JsonData {
  std::string UUID;       ///< of the installation
  double Timestamp = -1;  ///< of the last save, in seconds since 1970
  std::int64_t Credits = -1, Gems = -1;
  std::int32_t Level = -1;  ///< the latest one, counted from 0
  std::int32_t Glade = -1, Vip = -1;
  std::int64_t BenefitPoints = 0, League = -1;
  std::int32_t GDPRVersionAccepted = -1;
  std::int64_t PurchaseCount = 0, DiceQuestCount = 0, MyFarmProgressSum = 0;
  static void Describe(Fields<PlayerMetaData>& f);
};

}  // namespace Common
