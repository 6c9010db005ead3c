/*
 * Brings the lucky wheels of the map data into the entity world and onto the field. The entities
 * come first, with number, position and state flags; those without a view then get a node made
 * from a loaded template. Groups of entities that have both a view and a given flag decide what is
 * displayed. Updates of the player's data or crops renew the flags, and the removal of a view
 * component destroys its node.
 */
#include "store/wheel/map/LuckyWheelSystems.h"

#include "ecs/components/Map.h"
#include "engine/scene/Link.h"

namespace Features::Map {

using Common::WheelState;
using M = MapMatcher;

// All three flags are written, so a change from Opening to Opened also clears the former one.
void WheelStateNeeds::UpdateState(MapEntity& wheel) const {
  auto state = GetWheelState(*Player->Get(), *Crops->Get(), wheel.luckyWheel().Number);
  wheel.isClosed(state == WheelState::Closed);
  wheel.isOpening(state == WheelState::Opening);
  wheel.isOpened(state == WheelState::Opened);
}

void InitializeLuckyWheelsSystem::Initialize() {
  for (auto& spot : _view->Wheels) {
    auto& wheel = _use.Map->CreateEntity();
    wheel.AddLevelPosition(Engine::vec2(spot.PosX, spot.PosY));
    wheel.AddLuckyWheel(spot.WheelNumber);
    _use.UpdateState(wheel);
  }
}

Task<> CreateLuckyWheelsViewSystem::OnInitialize(CancellationToken token) {
  _template = co_await OrWithout(Assets().LoadAsync<Views::LuckyWheel::LuckyWheelView>("Wheel", token));
}

void CreateLuckyWheelsViewSystem::Initialize() {
  // Without a loaded template the wheels keep their entities but get no views.
  if (!_template) return;
  // NoneOf keeps a wheel that already has a view from getting a second one.
  for (auto& wheel : _map->GetGroup(M::AllOf(M::LuckyWheel).NoneOf(M::LuckyWheelView))) {
    auto& view = _template.MakeUnder(*_field->Crops);
    view.Owner().SetName("Wheel_" + std::to_string(wheel.luckyWheel().Number));
    Resources().AttachGameObject(view.Owner());
    _field->AddLuckyWheelView(wheel.luckyWheel().Number, view);
    wheel.AddLuckyWheelView(Engine::Link(view));
  }
}

void UpdateLuckyWheelsViewSystem::Initialize() {
  // The reason is not looked at: GetWheelState reads both repositories, so an update of either one
  // renews the flags of all wheels with a view.
  auto update = [this](const Common::RepositoryUpdateReason&) {
    for (auto& wheel : _use.Map->GetGroup(M::LuckyWheelView)) _use.UpdateState(wheel);
  };
  Listen(_use.Player->OnUpdated, update);
  Listen(_use.Crops->OnUpdated, update);
}

CloseLuckyWheelsViewSystem::CloseLuckyWheelsViewSystem(Ref<MapContext> map)
    : WheelStateViewSystem(map, M::AllOf(M::LuckyWheelView, M::Closed), WheelState::Closed) {}

OpenLuckyWheelsViewSystem::OpenLuckyWheelsViewSystem(Ref<MapContext> map)
    : WheelStateViewSystem(map, M::AllOf(M::LuckyWheelView, M::Opened), WheelState::Opened) {}

OpeningLuckyWheelsViewSystem::OpeningLuckyWheelsViewSystem(Ref<MapContext> map)
    : WheelStateViewSystem(map, M::AllOf(M::LuckyWheelView, M::Opening), WheelState::Opening) {}

PositionLuckyWheelsViewSystem::PositionLuckyWheelsViewSystem(Ref<MapContext> map)
    : MapGroupViewSystem(map, M::AllOf(M::LuckyWheelView, M::LevelPosition)) {}

void PositionLuckyWheelsViewSystem::Show(MapEntity& wheel) {
  auto& node = wheel.luckyWheelView().View->Owner();
  node.SetPosition({wheel.levelPosition().Position, 0});
  node.SetActive(true);
}

void CleanupLuckyWheelsViewSystem::Initialize() {
  Subscriptions().Attach(
      _map->GetGroup(M::LuckyWheelView).OnRemoved([](MapEntity&, const Common::Ecs::GroupChange& change) {
        // The view is read from the removed component in the change, and the link may be empty by
        // then.
        if (auto view = change.As<::Ecs::Components::Map::Visual::LuckyWheelViewComponent>().View)
          view->Owner().Destroy();
      }));
}

}  // namespace Features::Map
