#pragma once

class Container;

namespace Common {

/// The finance processor with the goods of the player's record, the meters and the analytics. Needs what
/// InstallPlayerData needs, and an ILevelCostProvider.
void InstallFinance(Container& container);

/// Goods of live features, each needing the repositories that its feature binds.
void InstallFarmGoods(Container& container);
void InstallDecoStoreGoods(Container& container);
void InstallDiceQuestGoods(Container& container);
void InstallNarrativeGoods(Container& container);
void InstallDailyHarvestGoods(Container& container);

}  // namespace Common
