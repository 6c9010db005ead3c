#pragma once
#include "common/data/JsonData.h"

namespace Common {

enum class EventStatusType { INACTIVE, ACTIVE, LAST_CALL, GAME_FINISHED };

/// The player's place and dice in the dice quest.
struct UserDiceState : JsonData {
  EventStatusType EventStatus{};
  std::int32_t TaskId = 0, LapId = 0, TileId = 0, DiceBalance = 0, JpKeysBalance = 0, JpBalance = 0,
               NextThrowResult = 0;
  static void Describe(Fields<UserDiceState>& f);
};

}  // namespace Common
