/*
 * Translates the older RewardType numbering into RewardSkuId with one switch, in which the names
 * of a pair can differ: FREE_LVL becomes FreeRoundsMode1 and BOOSTER_WINDMILL becomes
 * PowerUpClearPlayables.
 */
#include "common/rewards/RewardKinds.h"

namespace Common {

RewardSkuId ToRewardSkuId(RewardType type) {
  switch (type) {
    case RewardType::UNDO: return RewardSkuId::FreeUndo;
    case RewardType::WILD: return RewardSkuId::FreeWild;
    case RewardType::FREE_LVL: return RewardSkuId::FreeRoundsMode1;
    case RewardType::PLUS_5: return RewardSkuId::FreePlus5;
    case RewardType::COINS: return RewardSkuId::Credits;
    case RewardType::BOOSTER_WILD_DROP: return RewardSkuId::PowerUpWildDrop;
    case RewardType::BOOSTER_REMOVE_CARDS: return RewardSkuId::PowerUpRemoveCards;
    case RewardType::BOOSTER_WINDMILL: return RewardSkuId::PowerUpClearPlayables;
    case RewardType::BOOSTER_REMOVE_CODEBREAKER: return RewardSkuId::PowerUpRemoveCodeBreakers;
    case RewardType::BOOSTER_REMOVE_BOMB: return RewardSkuId::PowerUpRemoveBombs;
    case RewardType::BOOSTER_REMOVE_VALUE_CHANGER: return RewardSkuId::PowerUpRemoveValueChangers;
    case RewardType::DOUBLE_CREDITS: return RewardSkuId::DoubleCredits;
    // NONE, the dice quest types, VIP_COINS and CREDITS_FACTOR end here, and so does a type newly
    // added to the enum until it gets a case.
    default: return RewardSkuId::Undefined;
  }
}

}  // namespace Common
