#pragma once
#include "base/Cancellation.h"
#include "base/Log.h"
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
#include "ecs/Map.h"
#include "ecs/components/Infrastructure.h"
#include "ecs/components/Map.h"
#include "framework/systems/ReactiveEcsSystemController.h"

// What all systems of the map's world are written with.

namespace Features::Map {

using Common::Ecs::ICleanupSystem, Common::Ecs::IExecuteSystem, Common::Ecs::IInitializeSystem,
    Common::Ecs::ITearDownSystem;
using MapSystem = Common::Ecs::Systems::Infrastructure::EcsSystemController;
using ReactiveMapSystem = Common::Ecs::Systems::Infrastructure::ReactiveEcsSystemController<MapEntity>;
using MapEntities = Common::Ecs::EntitySpan<MapEntity>;

/// What comes of loading something that the map can do without: none after a failure, which is logged.
template <class T>
Task<T> OrWithout(Task<T> loading) {
  try {
    co_return co_await std::move(loading);
  } catch (const OperationCanceled&) {
    throw;
  } catch (...) {
    GetLogger("Map")->Error("The map is shown without a part", std::current_exception());
  }
  co_return T();
}

/// Shows each entity of a group: all that are there at the start, and later those that join.
class MapGroupViewSystem : public ReactiveMapSystem, public IInitializeSystem {
 public:
  void Initialize() override {
    for (auto& entity : Group) Show(entity);
  }

 protected:
  MapGroupViewSystem(Ref<MapContext> map, const Common::Ecs::Matcher& matcher)
      : ReactiveMapSystem(map, {matcher.Added()}), Group(map->GetGroup(matcher)) {}
  virtual void Show(MapEntity& entity) = 0;

  bool Filter(MapEntity& entity) override { return Group.Contains(entity); }
  void Execute(MapEntities entities) override {
    for (auto& entity : entities) Show(entity);
  }

  MapGroup Group;
};

}  // namespace Features::Map
