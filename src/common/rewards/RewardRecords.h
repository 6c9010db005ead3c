#pragma once
#include "common/data/JsonData.h"
#include "common/data/OrderedMap.h"

// Rewards as the server and its configurations give them. The finance converters make game rewards of them.

namespace Common {

/// The values of one reward; which counts depends on its kind.
struct SkuRewardData : JsonData {
  std::int32_t Amount = 0;
  double Multiplier = 0;
  std::int32_t Rounds = 0;
  float DiscountPercent = 0;
  std::int32_t DecoId = 0;
  std::int32_t MissionPoints = 0;
  std::int64_t Duration = 0;  ///< milliseconds
  static void Describe(Fields<SkuRewardData>& f);
};
struct RewardData : JsonData {
  SkuRewardData SkuData;
  static void Describe(Fields<RewardData>& f);
};
struct RewardListData : JsonData {
  std::int32_t SkuId = 0;
  SkuRewardData SkuData;
  static void Describe(Fields<RewardListData>& f);
};

/// The keys are the platform's numbers of the kinds.
using RewardMap = OrderedMap<std::int32_t, RewardData>;
/// The same where the keys may also be names.
using NamedRewardMap = OrderedMap<std::string, RewardData>;

/// One kind of a bonus of the services platform, with values of any type by name.
struct SkuUnit {
  std::int32_t SkuId = 0;
  std::map<std::string, JsonText, std::less<>> SkuData;
  static void Describe(Fields<SkuUnit>& f);
};

struct RewardsDto {
  RewardsDto() = default;
  explicit RewardsDto(RewardMap rewards) : Rewards(std::move(rewards)) {}
  /// Fails with Error when a unit lacks its value.
  explicit RewardsDto(const std::vector<SkuUnit>& bonus);

  RewardMap Rewards;
  static void Describe(Fields<RewardsDto>& f);
};

/// Counts by kind, as configurations of levels and features give them.
struct RewardsData : JsonData {
  std::int64_t Credits = 0;
  double CreditsFactor = 0;  ///< credits as a multiple of the latest level's cost
  std::int32_t Wilds = 0, Undos = 0, Plus5 = 0, FreeRounds = 0;
  std::int32_t RemoveCardsAtStart = 0, ClearPlayables = 0, WildDrop = 0;
  std::int32_t SuicideRemover = 0, ValueChangerRemover = 0, CodeBreakRemover = 0;
  std::int32_t CropMasterExtraPicks = 0;
  std::int32_t DiceQuestDice = 0;
  std::int64_t TurboHarvest = 0;   ///< milliseconds
  std::int32_t DoubleCredits = 0;  ///< rounds
  std::int32_t FreeRoundsMode2 = 0, FreeRoundsMode3 = 0;
  static void Describe(Fields<RewardsData>& f);
};

/// The older numbering of reward kinds; views keep their pictures by it.
enum class RewardType : int {
  NONE = -1,
  UNDO,
  WILD,
  FREE_LVL,
  PLUS_5,
  COINS,
  BOOSTER_WILD_DROP,
  BOOSTER_REMOVE_CARDS,
  BOOSTER_WINDMILL,
  BOOSTER_REMOVE_CODEBREAKER,
  BOOSTER_REMOVE_BOMB,
  BOOSTER_REMOVE_VALUE_CHANGER,
  DOUBLE_CREDITS,
  DICE_QUEST_ENERGY,
  VIP_COINS,
  DICE_QUEST_DICE,
  CREDITS_FACTOR,
  NUMBER_OF_REWARD_TYPES,
};

}  // namespace Common
