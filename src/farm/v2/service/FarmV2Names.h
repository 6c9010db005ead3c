/*
 * Gives the fixed asset keys, two of which the preloader fetches, and builds numbered keys by
 * appending an id to a prefix.
 */
#pragma once
#include <string>

/// The keys of the second farm's assets.
namespace Features::FarmV2::FarmV2AddressablesNames {

inline constexpr auto FarmCanvasAssetsKey = "FarmV2Canvas", FarmV2PrefabKey = "FarmV2_Prefab",
                      FarmV2PermanentBadgeKey = "FarmV2PermanentBadge", FarmV2PermanentFarmKey = "FarmV2PermanentFarm",
                      TaskManagerBadgeKey = "TaskManagerBadge", HouseAreaPrefabKey = "FarmV2HouseAreaPrefab";

// Area 3 gives "FarmV2_Area_3"; the id is not checked.
inline std::string GetPermanentAreaKey(int areaId) { return "FarmV2_Area_" + std::to_string(areaId); }
inline std::string GetHouseAreaDecoItemKey(int decoId) { return "FarmV2HouseAreaDecoItem_" + std::to_string(decoId); }

}  // namespace Features::FarmV2::FarmV2AddressablesNames
