#pragma once
#include "map/scene/canvas/MapCanvas.h"
#include "map/scene/field/MapViewHolder.h"
#include "store/piggy/map/PiggyOnMap.h"

namespace Features::Piggy {

/// For developers, who start it by hand: Left and Right take the piggy from spot to spot, Home makes it fat, End slim.
class CheatPiggyMoveController : public Controller<Ref<Map::Views::MapViewHolder>> {
 public:
  CheatPiggyMoveController(Ref<Map::Views::MapCanvas> canvas, Ref<PiggyOnMapViewModel> figure)
      : _canvas(std::move(canvas)), _figure(std::move(figure)) {}

 private:
  Task<> OnInitialize(Ref<Map::Views::MapViewHolder> map, CancellationToken token) override;
  Task<> Running(CancellationToken token) override;
  void Move(int steps);

  Ref<Map::Views::MapCanvas> _canvas;
  Ref<PiggyOnMapViewModel> _figure;
  std::vector<Engine::Link<Map::Views::BaseOnTheMapHolder>> _spots;
};

}  // namespace Features::Piggy
