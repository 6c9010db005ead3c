#include "store/piggy/map/CheatPiggyMoveController.h"

#include "engine/input/Input.h"
#include "map/scene/canvas/MapCanvasScrollView.h"

namespace Features::Piggy {

Task<> CheatPiggyMoveController::OnInitialize(Ref<Map::Views::MapViewHolder> map, CancellationToken) {
  _spots = map->ZavOnTheMapHolders;
  _spots.insert(_spots.end(), map->PiggyOnTheMapHolders.begin(), map->PiggyOnTheMapHolders.end());
  return {};
}

Task<> CheatPiggyMoveController::Running(CancellationToken) {
  Listen(Engine::Input::Current().KeyPressed, [this](Engine::Key key) {
    using enum Engine::Key;
    if (!_figure->HasView()) return;
    if (key == Left || key == Right) Move(key == Left ? -1 : 1);
    if (key == Home || key == End)
      _figure->Initialize(key == Home ? PiggyOnMapState::Fat : PiggyOnMapState::Slim, false);
  });
  return {};
}

void CheatPiggyMoveController::Move(int steps) {
  auto present = std::ranges::find(_spots, &_figure->HolderTransform(), [](auto& spot) { return &spot->Owner(); });
  if (present == _spots.end()) return;
  auto count = std::ssize(_spots);
  auto& next = _spots[size_t((present - _spots.begin() + steps + count) % count)]->Owner();
  _figure->SetHolderTransformAndSetupScale(next);
  _canvas->ScrollView->ScrollTo(next.WorldPosition().x + _canvas->ReferenceHalfWidth() - _canvas->ScreenHalfWidth(), 0);
}

}  // namespace Features::Piggy
