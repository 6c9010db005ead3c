#pragma once
#include <set>

#include "assets/pools/AssetPrefabsPool.h"
#include "map/levels/MapWorld.h"
#include "map/scene/stones/LevelStoneView.h"

namespace Features::Map {

using Views::LevelStone::LevelStoneView;

/// One kind of part that a system gives to stones. A part goes back to its pool when its stone loses its view, and
/// with the system.
template <class T>
class StoneParts {
 public:
  using Element = Views::LevelStone::LevelStoneElement<T> LevelStoneView::*;
  using Pool = Ref<Common::AssetPrefabsPool<T>>;

  StoneParts(Pool pool, Element element) : _pool(std::move(pool)), _element(element) {}

  /// The system's OnInitialize calls it. Stones do without a kind that can't be loaded.
  Task<> Load(ControllerBase& system, MapContext& map, std::string key, int size, CancellationToken token) {
    _reference = co_await OrWithout(_pool->GetReference(std::move(key), size, token));
    if (!_reference) co_return;
    system.Resources().Attach(_reference);
    system.Subscriptions().Attach(
        map.GetGroup(MapMatcher::LevelView).OnRemoved([this](MapEntity&, const Common::Ecs::GroupChange& change) {
          if (auto stone = change.As<::Ecs::Components::Map::Visual::LevelViewComponent>().View) Detach(*stone);
        }));
  }

  /// The stone's part; a new one when it has none. None when the kind isn't loaded.
  T* Attach(LevelStoneView& stone) {
    auto& element = stone.*_element;
    if (!element.View && _reference) {
      element.View = _reference->Get(*element.Root);
      _stones.insert(&stone);
    }
    return element.View.Get();
  }
  void Detach(LevelStoneView& stone) {
    if (!_stones.erase(&stone)) return;  // another system gave the part, and takes it back
    if (auto part = std::exchange((stone.*_element).View, nullptr)) _reference->Return(part);
  }

 private:
  Pool _pool;
  Element _element;
  Ref<typename Common::AssetPrefabsPool<T>::Reference> _reference;
  std::set<const LevelStoneView*> _stones;  // that have a part from here
};

}  // namespace Features::Map
