#pragma once
#include "map/levels/StoneParts.h"
#include "map/scene/api/MapQuestions.h"
#include "map/scene/field/MapFieldView.h"

// Every stone gets its view, and the view its place, colour, number and stars.

namespace Features::Map {

class CreateLevelViewSystem : public MapSystem, public IInitializeSystem {
 public:
  using Pool = Common::AssetPrefabsPool<LevelStoneView>;
  CreateLevelViewSystem(Ref<MapContext> map, Ref<Pool> pool, Ref<Views::MapFieldView> field)
      : _map(std::move(map)), _pool(std::move(pool)), _field(std::move(field)) {}
  void Initialize() override;

 protected:
  Task<> OnInitialize(CancellationToken token) override;

 private:
  Ref<MapContext> _map;
  Ref<Pool> _pool;
  Ref<Views::MapFieldView> _field;
  Ref<Pool::Reference> _stones;
};

/// Writes the level's number, and hands taps on to the stone's entity.
class SetupLevelSimpleViewSystem : public MapSystem, public IInitializeSystem {
 public:
  using Numbers = StoneParts<Views::LevelStone::LevelStoneNumberTextView>;
  using Thousands = StoneParts<Views::LevelStone::LevelStoneNumberMillenniumTextView>;
  SetupLevelSimpleViewSystem(Ref<MapContext> map, Numbers::Pool numbers, Thousands::Pool thousands)
      : _map(std::move(map)),
        _numbers(std::move(numbers), &LevelStoneView::Number),
        _thousands(std::move(thousands), &LevelStoneView::Millennium) {}
  void Initialize() override;

 protected:
  Task<> OnInitialize(CancellationToken token) override;

 private:
  Ref<MapContext> _map;
  Numbers _numbers;
  Thousands _thousands;
};

class SetupLevelComingSoonViewSystem : public MapSystem, public IInitializeSystem {
 public:
  using Texts = StoneParts<Views::LevelStone::LevelStoneComingSoonTextView>;
  SetupLevelComingSoonViewSystem(Ref<MapContext> map, Texts::Pool texts)
      : _map(std::move(map)), _texts(std::move(texts), &LevelStoneView::ComingSoon) {}
  void Initialize() override;

 protected:
  Task<> OnInitialize(CancellationToken token) override;

 private:
  Ref<MapContext> _map;
  Texts _texts;
};

class PositionLevelViewSystem : public MapGroupViewSystem {
 public:
  explicit PositionLevelViewSystem(Ref<MapContext> map)
      : MapGroupViewSystem(map, MapMatcher::AllOf(MapMatcher::LevelPosition, MapMatcher::LevelView)) {}
  void Initialize() override;

 protected:
  void Show(MapEntity& stone) override;
};

/// The stones of neighbouring crops differ in colour.
class StoneLevelViewSystem : public MapGroupViewSystem {
 public:
  explicit StoneLevelViewSystem(Ref<MapContext> map)
      : MapGroupViewSystem(map, MapMatcher::AllOf(MapMatcher::LevelStone, MapMatcher::LevelView, MapMatcher::Crop)) {}
  static Data::StoneViewType ColorOf(const MapEntity& stone);

 protected:
  void Show(MapEntity& stone) override { stone.levelView().View->SetLevelStoneView(ColorOf(stone)); }
};

class CloseLevelViewSystem : public MapGroupViewSystem {
 public:
  explicit CloseLevelViewSystem(Ref<MapContext> map)
      : MapGroupViewSystem(map, MapMatcher::AllOf(MapMatcher::LevelView, MapMatcher::Closed, MapMatcher::Crop)) {}

 protected:
  void Show(MapEntity& stone) override { stone.levelView().View->SetDisabled(*stone.crop().CropLevelIndex); }
};

/// Gives the stones of its group their stars.
class StoneStarsViewSystem : public MapGroupViewSystem {
 protected:
  using Stars = StoneParts<Views::LevelStone::LevelStoneStarContainerView>;
  StoneStarsViewSystem(Ref<MapContext> map, Stars::Pool stars, const Common::Ecs::Matcher& matcher)
      : MapGroupViewSystem(map, matcher), _map(map), _stars(std::move(stars), &LevelStoneView::Stars) {}
  Task<> OnInitialize(CancellationToken token) override;
  LevelStoneView& WithStars(MapEntity& stone);

 private:
  Ref<MapContext> _map;
  Stars _stars;
};

class SetProgressLevelViewSystem : public StoneStarsViewSystem {
 public:
  SetProgressLevelViewSystem(Ref<MapContext> map, Stars::Pool stars);

 protected:
  void Show(MapEntity& stone) override { WithStars(stone).SetOpen(stone.levelProgress().CountStars); }
};

/// The stone of the level just played shows the stars it had, then lights the new ones.
class SetOldProgressLevelViewSystem : public StoneStarsViewSystem {
 public:
  SetOldProgressLevelViewSystem(Ref<MapContext> map, Stars::Pool stars);

 protected:
  void Show(MapEntity& stone) override { WithStars(stone).SetOpen(stone.oldLevelProgress().CountStars); }
  void Execute(MapEntities stones) override;
};

/// Hides the stone on which the Crop Master's crate stands.
class CropMasterCrateAboveLevelStoneViewSystem : public MapSystem, public IInitializeSystem {
 public:
  CropMasterCrateAboveLevelStoneViewSystem(Ref<MapContext> map, Optional<ICrateOnMapView> crate)
      : _stones(map->GetGroup(MapMatcher::AllOf(MapMatcher::Level, MapMatcher::LevelView, MapMatcher::LevelPosition))),
        _crate(std::move(crate)) {}
  void Initialize() override;

 private:
  void UpdateAll();
  void UpdateStone(MapEntity& stone);

  MapGroup _stones;
  Ref<ICrateOnMapView> _crate;
};

}  // namespace Features::Map
