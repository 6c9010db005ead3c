#include "common/player/repositories/FeatureRepositories.h"

namespace Common {

template <>
Ref<LuckyWheelData> CachedRepository<LuckyWheelData>::Read(const PlayerData& player) {
  auto data = std::make_shared<LuckyWheelData>();
  data->LuckyWheelsToShow = player.LuckyWheelsToShow;
  data->SuperLuckyWheelRestoreData = player.SuperLuckyWheelRestoreData;
  return data;
}
template <>
void CachedRepository<LuckyWheelData>::Write(const Ref<LuckyWheelData>& data, PlayerData& player) {
  player.SuperLuckyWheelRestoreData = data->SuperLuckyWheelRestoreData;
  player.LuckyWheelsToShow = data->LuckyWheelsToShow;
}

template <>
Ref<HarvestData> CachedRepository<HarvestData>::Read(const PlayerData& player) {
  auto data = std::make_shared<HarvestData>();
  data->HarvestMultiplier = player.HarvestMultiplier;
  data->HarvestMultiplierRounds = player.HarvestMultiplierRounds;
  return data;
}
template <>
void CachedRepository<HarvestData>::Write(const Ref<HarvestData>& data, PlayerData& player) {
  player.HarvestMultiplier = data->HarvestMultiplier;
  player.HarvestMultiplierRounds = data->HarvestMultiplierRounds;
}

template <>
Ref<WinStreakPlayerData> CachedRepository<WinStreakPlayerData>::Read(const PlayerData& player) {
  auto data = std::make_shared<WinStreakPlayerData>();
  if (auto& stored = player.WinStreak) {
    data->Active = stored->Active;
    data->AppearanceId = stored->AppearanceId;
    data->CurrentProgress = stored->CurrentProgress;
    data->ActiveState = stored->ActiveState;
    data->ActiveConfigHash = stored->ActiveConfigHash;
  }
  return data;
}
template <>
void CachedRepository<WinStreakPlayerData>::Write(const Ref<WinStreakPlayerData>& data, PlayerData& player) {
  player.WinStreak = data;
}

}  // namespace Common
