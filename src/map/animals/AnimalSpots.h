#pragma once
#include <optional>
#include <span>
#include <vector>

#include "base/Random.h"
#include "engine/scene/Node.h"

namespace Features::AnimalsOnMap {

enum class AnimalLocationStrategy { ClosestToPlayer, Random, FirstOnMap };

/// Hands out the map's spots so that an animal covers neither a stone nor the other animal. Positions are the map's.
class AnimalSpots {
 public:
  static constexpr float HolderSafeDistance = 175, HolderUnderLevelStoneSafeDistance = 155, BusyRadius = 75;

  /// The first so many spots of every list are the dog's, which are clear of all stones.
  AnimalSpots(Engine::vec2 playerStone, size_t safeHoldersLength, IRandom& random)
      : _playerStone(playerStone), _safeHoldersLength(safeHoldersLength), _random(random) {}

  void AddBusyPoint(Engine::vec2 point) { _busyPointsList.push_back(point); }
  /// The index of the chosen spot, which is busy from now on. None when a random one is asked for and all are busy.
  std::optional<size_t> GetAnimalHolder(std::span<const Engine::vec2> spots, AnimalLocationStrategy strategy);

 private:
  bool IsBusy(Engine::vec2 spot) const;
  bool IsSafe(Engine::vec2 spot) const;
  size_t GetClosestToPlayer(std::span<const Engine::vec2> spots) const;
  std::optional<size_t> GetRandom(std::span<const Engine::vec2> spots) const;

  Engine::vec2 _playerStone;
  size_t _safeHoldersLength;
  IRandom& _random;
  std::vector<Engine::vec2> _busyPointsList;
};

}  // namespace Features::AnimalsOnMap
