/*
 * Moves the player on to the next level. The check lets this happen when the next index is valid,
 * isn't enabled yet and no lock holds it back.
 */
#include "playfield/flow/LevelUpControllers.h"

#include "common/player/queries/CropQueries.h"

namespace Common {

Task<> LevelUpController::Running(CancellationToken) {
  Update(*_crops, [this](ICropDataPart& crops) { EnableNextLevelIndex(crops, *_player->Get(), Payload()); });
  // Must follow the update of the crops: the latest level is read from them and would otherwise
  // still be the old one.
  Update(*_player, [this](IUnmappedPlayerDataPart& player) {
    player.LevelIndex = GetCropLevelIndex(GetLatestLevel(*_crops->Get(), player));
  });
  return {};
}

Task<> CheckLevelUpOnWinController::Running(CancellationToken token) {
  bool isLocked = std::ranges::any_of(_use.Locks, [](auto& lock) { return lock->IsNextLevelLocked(); });
  if (!IsNextLevelValidAndNotEnabled() || isLocked) co_return;
  co_await Children().Run(_use.LevelUp, Payload(), {.Token = token});
}
bool CheckLevelUpOnWinController::IsNextLevelValidAndNotEnabled() const {
  auto next = GetNextIndex(*_use.Player->Get(), Payload());
  return next.IsValid() && !IsLevelEnabled(*_use.Crops->Get(), next);
}

}  // namespace Common
