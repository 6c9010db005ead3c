/*
 * Declares the systems that carry the wheels from map data to scene nodes. Those with Initialize
 * do their work or set up their listeners there; those built on MapGroupViewSystem hand a matcher
 * to the base and act in Show. They do not call one another but meet through the components of the
 * entities, so a flag set by one decides which other shows the wheel. The entities must exist
 * before views are made for them.
 */
#pragma once
#include "assets/provider/ViewTemplate.h"
#include "base/Cancellation.h"
#include "common/player/queries/CropQueries.h"
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
#include "ecs/Map.h"
#include "framework/systems/SystemRoles.h"
#include "map/data/MapViewData.h"
#include "map/levels/MapWorld.h"
#include "map/scene/field/MapFieldView.h"
#include "presentation/windows/OpensViews.h"
#include "store/wheel/map/LuckyWheelView.h"

// The wheels in the map's world. Each entity has exactly one of the flags Closed, Opening and Opened.
namespace Features::Map {

// What the state of a wheel is computed from. The system that creates the entities and the one
// that updates them share it, so both apply the same rule.
struct WheelStateNeeds {
  Ref<MapContext> Map;
  Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
  Ref<Common::IRepository<Common::ICropDataPart>> Crops;

  /// Sets the flags from the player's record.
  void UpdateState(MapEntity& wheel) const;
};

class InitializeLuckyWheelsSystem : public MapSystem, public IInitializeSystem {
 public:
  InitializeLuckyWheelsSystem(WheelStateNeeds needs, Ref<Data::MapViewData> view)
      : _use(std::move(needs)), _view(std::move(view)) {}
  void Initialize() override;

 private:
  WheelStateNeeds _use;
  Ref<Data::MapViewData> _view;
};

// Loads in OnInitialize and builds in Initialize, which does nothing while the template is
// missing.
class CreateLuckyWheelsViewSystem : public MapSystem, public IInitializeSystem, public Common::OpensViews {
 public:
  CreateLuckyWheelsViewSystem(Ref<MapContext> map, Ref<Views::MapFieldView> field)
      : _map(std::move(map)), _field(std::move(field)) {}
  void Initialize() override;

 private:
  Task<> OnInitialize(CancellationToken token) override;

  Ref<MapContext> _map;
  Ref<Views::MapFieldView> _field;
  Common::ViewTemplate<Views::LuckyWheel::LuckyWheelView> _template;
};

class UpdateLuckyWheelsViewSystem : public MapSystem, public IInitializeSystem {
 public:
  explicit UpdateLuckyWheelsViewSystem(WheelStateNeeds needs) : _use(std::move(needs)) {}
  void Initialize() override;

 private:
  WheelStateNeeds _use;
};

/// Shows the wheels that have the flag of one state.
class WheelStateViewSystem : public MapGroupViewSystem {
 protected:
  WheelStateViewSystem(Ref<MapContext> map, const Common::Ecs::Matcher& wheels, Common::WheelState state)
      : MapGroupViewSystem(std::move(map), wheels), _state(state) {}

 private:
  void Show(MapEntity& wheel) override { wheel.luckyWheelView().View->SetState(_state); }
  // Must be the state whose flag the matcher asks for, or the wheel would show a look that its
  // flags deny.
  Common::WheelState _state;
};

struct CloseLuckyWheelsViewSystem : WheelStateViewSystem {
  explicit CloseLuckyWheelsViewSystem(Ref<MapContext> map);
};

struct OpenLuckyWheelsViewSystem : WheelStateViewSystem {
  explicit OpenLuckyWheelsViewSystem(Ref<MapContext> map);
};

struct OpeningLuckyWheelsViewSystem : WheelStateViewSystem {
  explicit OpeningLuckyWheelsViewSystem(Ref<MapContext> map);
};

// Its matcher names no state flag, so a wheel is placed and made visible whatever its state.
class PositionLuckyWheelsViewSystem : public MapGroupViewSystem {
 public:
  explicit PositionLuckyWheelsViewSystem(Ref<MapContext> map);

 private:
  void Show(MapEntity& wheel) override;
};

// Initialize only subscribes; the nodes are destroyed later, when the view component goes.
class CleanupLuckyWheelsViewSystem : public MapSystem, public IInitializeSystem {
 public:
  explicit CleanupLuckyWheelsViewSystem(Ref<MapContext> map) : _map(std::move(map)) {}
  void Initialize() override;

 private:
  Ref<MapContext> _map;
};

}  // namespace Features::Map
