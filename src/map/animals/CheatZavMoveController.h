#pragma once
#include "base/Cancellation.h"
#include "base/Container.h"
#include "base/Need.h"
#include "framework/controllers/Controller.h"
#include "map/scene/field/MapScrollControllers.h"
#include "map/scene/field/MapViewHolder.h"

namespace Features::AnimalsOnMap {

/// For checking a map's spots: the left and right arrow keys move the dog from one to the next, and the map follows.
/// Takes the index of the dog's spot. A release build never runs it.
class CheatZavMoveController : public Controller<size_t> {
 public:
  CheatZavMoveController(Ref<Map::Views::MapViewHolder> mapObject, Factory<Map::MapScrollToPositionController> scroll)
      : _mapViewHolder(std::move(mapObject)), _scroll(std::move(scroll)) {}

 private:
  Task<> OnInitialize(size_t spot, CancellationToken token) override;
  Task<> Running(CancellationToken token) override;
  void Move(int step);

  Ref<Map::Views::MapViewHolder> _mapViewHolder;
  Factory<Map::MapScrollToPositionController> _scroll;
  int _currentHolderIndex = 0;
};

}  // namespace Features::AnimalsOnMap
