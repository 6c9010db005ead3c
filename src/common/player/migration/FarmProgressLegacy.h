#pragma once

namespace Common {

struct MyFarmProgressLegacy;
struct PlayerData;

/// Takes over the farm of a save of the former client.
void ConvertFarmProgress(const MyFarmProgressLegacy& legacy, PlayerData& playerData);

}  // namespace Common
