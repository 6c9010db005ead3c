/*
 * Turns a level number into a started level: it gathers the deal and the cost, then leaves for the
 * playfield with both in the payload, or goes back if either is missing. The record of the level's
 * end is reset only when the start is certain.
 */
#include "map/hub/ChangeLevelState.h"

#include "common/player/queries/CropQueries.h"
#include "map/level-start/api/LevelCostUtils.h"
#include "map/scene/loading/MapConfigControllers.h"

namespace Features::Hub {

Task<> ChangeLevelState::OnInitialize(Common::RequestChangeLevelStateEvent request, CancellationToken token) {
  auto level = Common::GetCropLevelIndex(request.LevelNumber);
  Playfield::RequestPlayfieldStatePayload payload;
  std::optional<Map::Data::LevelCost::LevelCostByMode> costs;
  // A number without a map leaves both values empty, and so ends in the check below that goes
  // back.
  if (auto map = Common::TryGetMapIndex(request.LevelNumber)) {
    payload.LevelProperty = co_await GetLevelProperty(*map, level, token);
    payload.ProgressLevelCostData = co_await UpdateProgressLevelCost(Children(), _use.Costs, *map, token);
  }
  token.ThrowIfCancelled();
  if (auto& tables = payload.ProgressLevelCostData) {
    costs = TryGetLevelCost(tables->ProgressLevelCost, request.LevelNumber, Common::GamePriceMode::Mode1, false);
  }
  if (!payload.LevelProperty || !costs) {
    Logger().Warning("Level data is missing");
    co_return GoToPreviousState();
  }

  *_use.LevelEnded = {};
  // Written after the reset, which would otherwise wipe it. The record is overwritten in place, so
  // that other holders of the same object see the new values.
  _use.LevelEnded->BalanceStart = _use.Wallet->Get()->Credits;
  payload.LevelCostByMode = *costs;
  payload.TutorialLevelData = _use.ShownMap.Tutorials;
  payload.PlayfieldExitStates = _use.ExitStates;
  payload.LevelIndex = std::make_shared<Common::CropLevelIndex>(level);
  Complete(ExitTo(_use.Level).WithPayload(std::move(payload)));
}

Task<Ref<Map::Data::Deal>> ChangeLevelState::GetLevelProperty(int map, Common::CropLevelIndex level,
                                                              CancellationToken token) {
  auto config = co_await Children().RunForResult(_use.Deals, map + 1, {.Token = token});
  if (!config.Value || !*config.Value) co_return nullptr;
  // A copy, so that the requested map's levels replace the shown map's for this lookup only.
  auto levels = _use.ShownMap;
  levels.Levels = *config.Value;
  auto crops = _use.Crops->Get();
  auto deal = TryGetOriginalLevelProperty(levels, {*_use.Player->Get(), *crops, *_use.Tutorials->Get()},
                                          Common::TryGetPlayerLevelProperty(*crops, level).get(), false, level);
  co_return deal ? std::make_shared<Map::Data::Deal>(*deal) : nullptr;  // a level adds cards to its deal
}

}  // namespace Features::Hub
