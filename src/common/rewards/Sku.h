#pragma once
#include <cstdint>
#include <optional>

#include "base/EnumNames.h"

namespace Common {

/// What the game can grant and sell.
enum class RewardSkuId {
  Undefined,
  Container,
  Credits,
  FreeWild,
  VipPoints,
  FreeUndo,
  FreeRoundsMode1,
  FreePlus5,
  SuperLuckyWheel,
  PowerUpRemoveCards,
  PowerUpClearPlayables,
  PowerUpWildDrop,
  PowerUpRemoveValueChangers,
  PowerUpRemoveCodeBreakers,
  PowerUpRemoveBombs,
  TurboHarvest,
  DoubleCredits,
  CreditsFactor,
  FreeWildArray,
  FreeUndoArray,
  FreePlus5Array,
  FreeRoundArray,
  Gems,
  LuckyWheelSpin,
  Pinata,
  FreeRoundsMode2,
  FreeRoundsMode3,
  DynamicIconEnergy,
  Pack,
  DecoCurrency,
  MissionPoints,
  DiceQuestDice,
  NarrativeEnergy,
  DecoItem,
  CropMasterExtraPicks,
  DecoCoupon,
  FarmHarvestMultiplier,
  DoubleHarvest,
  WinStreakCarrot,
  GoldenTicket,
  DiceQuestEnergy,
  DiceQuestKey,
};

/// The same in the numbers of the services platform: in server records, purchases and analytics.
enum class SkuId {
  Credits = 0,
  FreeWild = 130,
  VipPoints = 131,
  FreeUndo = 132,
  FreeRound = 139,
  FreePlus5 = 140,
  SuperLuckyWheel = 145,
  PiggyBank = 243,
  PowerUpRemoveCards = 244,
  PowerUpClearPlayables = 245,
  PowerUpWildDrop = 246,
  PowerUpRemoveValueChangers = 247,
  PowerUpRemoveCodeBreakers = 248,
  PowerUpRemoveBombs = 249,
  Payback = 250,
  TurboHarvest = 251,
  DoubleCredits = 252,
  CreditsFactor = 253,
  CropMasterExtraPicks = 255,
  DiceQuestEnergy = 258,
  DiceQuestDice = 259,
  PromoCode = 260,
  FreeWildArray = 4200261,
  FreeUndoArray = 4200262,
  FreePlus5Array = 4200263,
  FreeRoundArray = 4200264,
  LevelDiscount = 4200265,
  MiniGame = 4200266,
  Gems = 4200267,
  LuckyWheelSpin = 4200268,
  Pinata = 4200269,
  DoubleHarvest = 4200270,
  HelpingHand = 4200272,
  DecoItem = 4200273,
  FreeRoundsMode2 = 4200274,
  FreeRoundsMode3 = 4200275,
  PromoCodeList = 4200276,
  DiceQuestKey = 4200277,
  DiceQuestJP = 4200278,
  BenefitPoints = 4200279,
  FarmHarvestMultiplier = 4200280,
  NarrativeEnergy = 4200282,
  MemoryEnergy = 4200283,
  MemoryExtraMoves = 4200284,
  MemoryHint = 4200285,
  WinStreakCarrot = 4200287,
  DecoCurrency = 4200288,
  DecoCoupon = 4200289,
  MissionPoints = 4200291,
  GoldenTicket = 4200294,
};

/// The picture of a kind. The member's name is the sprite's.
enum class SkuGraphicId {
  Undefined,
  Credits,
  FreeWild,
  VipPoints,
  FreeUndo,
  FreeRound,
  FreeRoundsMode2,
  FreeRoundsMode3,
  FreePlus5,
  PowerUpRemoveCards,
  PowerUpClearPlayables,
  PowerUpWildDrop,
  PowerUpRemoveValueChangers,
  PowerUpRemoveCodeBreakers,
  PowerUpRemoveBombs,
  TurboHarvest,
  DoubleCredits,
  CropMasterExtraPicks,
  DiceQuestEnergy,
  DiceQuestDice,
  Gems,
  MissionPoints,
  Cup1,
  Cup2,
  Cup3,
  FreeRound_Narrow,
  DecoCommon,
  DecoRare,
  PowerUpRemoveCards_Reward,
  PowerUpClearPlayables_Reward,
  PowerUpWildDrop_Reward,
  PowerUpRemoveValueChangers_Reward,
  PowerUpRemoveCodeBreakers_Reward,
  PowerUpRemoveBombs_Reward,
  CoinStack_Reward,
  HarvestCoinStack_Reward,
  FreeWild_Reward_3d,
  FreeWild_Reward_BoneBonus,
  SuperLuckyWheel,
  PiggyBank,
  Payback,
  CreditsFactor,
  PromoCode,
  FreeWildArray,
  FreeUndoArray,
  FreePlus5Array,
  FreeRoundArray,
  LevelDiscount,
  MiniGame,
  LuckyWheelSpin,
  Pinata,
  DoubleHarvest,
  HelpingHand,
  PromoCodeList,
  DiceQuestKey,
  DiceQuestJP,
  BenefitPoints,
  HarvestMultiplier,
  DynamicIconEnergy,
  NarrativeEnergy,
  MemoryEnergy,
  MemoryExtraMoves,
  MemoryHint,
  GoldenTicket,
  DecoCurrency,
  MyFarmDecoCoupon,
  WinStreakCarrot,
  AlbumGold,
  AlbumSilver,
  AlbumPurple,
  AlbumBlue,
  AlbumGreen,
};

/// Counted as an amount.
bool IsRewardWithAmount(RewardSkuId kind);
bool IsRewardWithMultiplier(RewardSkuId kind);

/// Undefined where the game has no such kind.
RewardSkuId ToRewardSkuId(SkuId sku);
/// None where the platform has no number.
std::optional<SkuId> ToSkuIdSafe(RewardSkuId kind);
/// Fails with ArgumentOutOfRange where the platform has no number.
SkuId ToSkuId(RewardSkuId kind);
bool IsDefined(SkuId sku);

/// Undefined where there is no picture.
SkuGraphicId ToItemViewSKU(RewardSkuId kind);
SkuGraphicId ToItemViewSKU(SkuId sku);

}  // namespace Common

template <>
const EnumTable& NamesOf<Common::SkuId>();
