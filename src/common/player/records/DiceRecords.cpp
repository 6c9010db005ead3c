/*
 * Ties the members of the dice state to their JSON keys in one flat object, without write
 * conditions, so zero balances are treated like others.
 */
#include "common/player/records/DiceRecords.h"

namespace Common {

void UserDiceState::Describe(Fields<UserDiceState>& f) {
  f("eventStatus", &UserDiceState::EventStatus);
  f("taskId", &UserDiceState::TaskId);
  f("lapId", &UserDiceState::LapId);
  f("tileId", &UserDiceState::TileId);
  f("diceBalance", &UserDiceState::DiceBalance);
  f("jpKeysBalance", &UserDiceState::JpKeysBalance);
  f("jpBalance", &UserDiceState::JpBalance);
  f("nextThrowResult", &UserDiceState::NextThrowResult);
}

}  // namespace Common
