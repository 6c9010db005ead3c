/*
 * Compares the wallet with the start cost of the latest level and sends one event when it falls
 * short. Without known costs it does nothing, and a later call tries again.
 */
#include "map/hub/api/OutOfCreditsEvent.h"

#include "common/player/queries/CropQueries.h"
#include "map/data/MapEvents.h"
#include "map/level-start/api/LevelCostUtils.h"

namespace Features::Hub {

void OutOfCreditsEvent::TrySendEvent() {
  using namespace Map::Data::Events;
  auto player = _use.Player->Get();
  if (player->OutOfCreditsFirstEvent || !_use.Costs->HasValue()) return;
  auto level = Common::GetLatestLevel(*_use.Crops->Get(), *player);
  auto costs =
      TryGetLevelCost(_use.Costs->CurrentValue()->ProgressLevelCost, level, Common::GamePriceMode::Mode1, false);
  // Credits equal to the cost are enough: at 900, a wallet of 899 reports and one of 900 doesn't.
  if (!costs || _use.Wallet->Get()->Credits >= costs->LevelStartCost) return;
  _use.Analytics->SendAuthorized(
      _use.Events->Create(MapEventNames::OutOfCreditsFirstEvent).With(MapEventFields::Level, level.Number()));
  Update(*_use.Player, [](auto& record) { record.OutOfCreditsFirstEvent = true; });
}

}  // namespace Features::Hub
