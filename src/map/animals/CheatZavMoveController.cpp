#include "map/animals/CheatZavMoveController.h"

#include "base/FrameLoop.h"
#include "engine/input/Input.h"
#include "map/animals/ZavMapView.h"

namespace Features::AnimalsOnMap {

Task<> CheatZavMoveController::OnInitialize(size_t spot, CancellationToken) {
  _currentHolderIndex = int(spot);
  return {};
}

Task<> CheatZavMoveController::Running(CancellationToken) {
  Subscriptions().Attach(FrameLoop::Main().Attach(FramePoint::Update, [this] {
    auto& input = Engine::Input::Current();
    if (int step = input.WentDown(Engine::Key::Right) - input.WentDown(Engine::Key::Left)) Move(step);
  }));
  return {};
}

void CheatZavMoveController::Move(int step) {
  auto& holders = _mapViewHolder->ZavOnTheMapHolders;
  auto* zav = holders[size_t(_currentHolderIndex)]->Owner().GetBelow<ZavMapView>();
  if (!zav) return;
  int count = int(holders.size());
  _currentHolderIndex = (_currentHolderIndex + step + count) % count;
  auto& spot = holders[size_t(_currentHolderIndex)]->Owner();
  zav->Owner().SetParent(spot, Engine::Keep::LocalPlace);
  Children().RunToDispose(_scroll, {Engine::vec2(spot.WorldPosition()), 0.2f}).Forget();
}

}  // namespace Features::AnimalsOnMap
