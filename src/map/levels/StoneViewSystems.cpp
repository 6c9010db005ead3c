#include "map/levels/StoneViewSystems.h"

#include "base/Log.h"

namespace Features::Map {

Task<> CreateLevelViewSystem::OnInitialize(CancellationToken token) {
  constexpr int kStonesReady = 200;
  _stones = co_await _pool->GetReference("LevelStone", kStonesReady, token);
  Resources().Attach(_stones);
}

void CreateLevelViewSystem::Initialize() {
  using M = MapMatcher;
  for (auto& stone : _map->GetGroup(M::AllOf(M::LevelStone).NoneOf(M::LevelView))) {
    auto& view = _stones->Get(*_field->Crops);
    if (stone.hasLevel()) view.Owner().SetName("LevelStone_" + std::to_string(stone.level().NumberLevel));
    stone.AddLevelView(Engine::Link(view));
  }
  Subscriptions().Attach(
      _map->GetGroup(M::LevelView).OnRemoved([this](MapEntity&, const Common::Ecs::GroupChange& change) {
        if (auto view = change.As<::Ecs::Components::Map::Visual::LevelViewComponent>().View) _stones->Return(view);
      }));
}

Task<> SetupLevelSimpleViewSystem::OnInitialize(CancellationToken token) {
  co_await _numbers.Load(*this, *_map, "LevelStoneNumber", 10, token);
  co_await _thousands.Load(*this, *_map, "LevelStoneMillennium", 0, token);
}

void SetupLevelSimpleViewSystem::Initialize() {
  using M = MapMatcher;
  for (auto& stone : _map->GetGroup(M::AllOf(M::Level, M::LevelView).NoneOf(M::LevelComingSoon))) {
    auto& view = *stone.levelView().View;
    int number = stone.level().NumberLevel;
    if (number > 0 && number % 1000 == 0) {
      _thousands.Attach(view);
      view.SetLevelStoneNumberMillennium(number);
    } else {
      _numbers.Attach(view);
      view.SetLevelStoneNumber(number);
    }
    Listen(view.OnClick, [entity = Common::Ecs::EntityRef<MapEntity>(stone)] {
      if (entity->IsEnabled()) entity->isTap(true);
    });
  }
}

Task<> SetupLevelComingSoonViewSystem::OnInitialize(CancellationToken token) {
  return _texts.Load(*this, *_map, "LevelStoneComingSoon", 0, std::move(token));
}

void SetupLevelComingSoonViewSystem::Initialize() {
  using M = MapMatcher;
  for (auto& stone : _map->GetGroup(M::AllOf(M::LevelComingSoon, M::LevelView).NoneOf(M::Level))) {
    _texts.Attach(*stone.levelView().View);
    stone.levelView().View->SetupComingSoonLevelView();
  }
}

void PositionLevelViewSystem::Initialize() {
  for (auto& stone : Group) {
    Show(stone);
    stone.levelView().View->SetHidden(false);
  }
}

void PositionLevelViewSystem::Show(MapEntity& stone) {
  stone.levelView().View->Owner().SetPosition({stone.levelPosition().Position, 0});
}

Data::StoneViewType StoneLevelViewSystem::ColorOf(const MapEntity& stone) {
  return stone.crop().CropLevelIndex->CropIndex % 2 ? Data::StoneViewType::Cerulean : Data::StoneViewType::Blue;
}

Task<> StoneStarsViewSystem::OnInitialize(CancellationToken token) {
  return _stars.Load(*this, *_map, "LevelStoneStars", 5, std::move(token));
}

LevelStoneView& StoneStarsViewSystem::WithStars(MapEntity& stone) {
  auto& view = *stone.levelView().View;
  _stars.Attach(view);
  return view;
}

SetProgressLevelViewSystem::SetProgressLevelViewSystem(Ref<MapContext> map, Stars::Pool stars)
    : StoneStarsViewSystem(
          map, std::move(stars),
          MapMatcher::AllOf(MapMatcher::LevelView, MapMatcher::LevelProgress).NoneOf(MapMatcher::OldLevelProgress)) {}

SetOldProgressLevelViewSystem::SetOldProgressLevelViewSystem(Ref<MapContext> map, Stars::Pool stars)
    : StoneStarsViewSystem(
          map, std::move(stars),
          MapMatcher::AllOf(MapMatcher::LevelView, MapMatcher::LevelProgress, MapMatcher::OldLevelProgress)) {}

void SetOldProgressLevelViewSystem::Execute(MapEntities stones) {
  for (auto& stone : stones) {
    WithStars(stone).AnimateStars(stone.oldLevelProgress().CountStars, stone.levelProgress().CountStars).Forget();
  }
}

void CropMasterCrateAboveLevelStoneViewSystem::Initialize() {
  if (!_crate) return;
  Listen(_crate->Updated, [this] { UpdateAll(); });
  Subscriptions().Attach(_stones.OnAdded([this](MapEntity& stone) { UpdateStone(stone); }));
  UpdateAll();
}

void CropMasterCrateAboveLevelStoneViewSystem::UpdateAll() {
  for (auto& stone : _stones) UpdateStone(stone);
}

void CropMasterCrateAboveLevelStoneViewSystem::UpdateStone(MapEntity& stone) {
  int number = stone.level().NumberLevel;
  auto& view = *stone.levelView().View;
  bool isCovered = number == _crate->LevelPlacement();
  if (isCovered != stone.isCoveredByCropMasterCrate()) {
    stone.isCoveredByCropMasterCrate(isCovered);
    view.SetHidden(isCovered);
  } else if (isCovered && !view.IsHidden()) {
    Logger().Warning("Entity " + std::to_string(number) + " should be hidden but not!");
  }
}

}  // namespace Features::Map
