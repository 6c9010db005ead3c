#include "map/animals/AnimalSpots.h"

#include <algorithm>
#include <glm/geometric.hpp>

namespace Features::AnimalsOnMap {

std::optional<size_t> AnimalSpots::GetAnimalHolder(std::span<const Engine::vec2> spots,
                                                   AnimalLocationStrategy strategy) {
  std::optional<size_t> chosen = 0;
  if (strategy == AnimalLocationStrategy::ClosestToPlayer) chosen = GetClosestToPlayer(spots);
  if (strategy == AnimalLocationStrategy::Random) chosen = GetRandom(spots);
  if (chosen) AddBusyPoint(spots[*chosen]);
  return chosen;
}

bool AnimalSpots::IsBusy(Engine::vec2 spot) const {
  return std::ranges::any_of(_busyPointsList, [&](auto point) { return glm::distance(point, spot) < BusyRadius; });
}

bool AnimalSpots::IsSafe(Engine::vec2 spot) const {
  return glm::distance(spot, _playerStone) >= HolderSafeDistance &&
         spot.x - _playerStone.x > HolderUnderLevelStoneSafeDistance;
}

size_t AnimalSpots::GetClosestToPlayer(std::span<const Engine::vec2> spots) const {
  auto distanceOf = [&](size_t index) { return glm::distance(spots[index], _playerStone); };
  std::optional<size_t> closest;
  for (size_t index = 0; index < spots.size(); ++index) {
    if (IsBusy(spots[index]) || (index >= _safeHoldersLength && !IsSafe(spots[index]))) continue;
    if (!closest || distanceOf(index) < distanceOf(*closest)) closest = index;
  }
  return closest.value_or(0);
}

std::optional<size_t> AnimalSpots::GetRandom(std::span<const Engine::vec2> spots) const {
  std::vector<size_t> free;
  for (size_t index = 0; index < spots.size(); ++index) {
    if (!IsBusy(spots[index])) free.push_back(index);
  }
  if (free.empty()) return std::nullopt;
  return free[size_t(_random.Next(0, int(free.size())))];
}

}  // namespace Features::AnimalsOnMap
