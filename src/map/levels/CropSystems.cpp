#include "map/levels/CropSystems.h"

#include "common/player/queries/CropQueries.h"
#include "map/scene/crops/CropsView.h"

namespace Features::Map {

using Data::Crops::CropState;

void InitializeCropsSystem::Initialize() {
  auto player = _use.Player->Get();
  auto crops = _use.Crops->Get();
  int first = Common::GetStartCropIndex(Common::MapIndex(player->MapIndex));
  int current = GetLatestLevelIndex(*crops, *player).CropIndex;
  bool hasGlades = _use.Glade && _use.Glade->IsFeatureAvailable();
  if (auto* meter = _use.CreditsMeter->View()) _use.MapObject->SetParticleTarget(meter->ParticleTarget());

  for (auto& view : _use.MapObject->CropsViews) {
    int index = first + view->Index - 1;
    auto& crop = _use.Map->CreateEntity();
    crop.AddCropIndex(index);
    if (index == current - 1 && !crops->CropsPlayed.at(std::size_t(index))->CropUnlockedShown) {
      crop.isUnlockedCrop(AreCropLevelsFinished(*crops, index));
    } else {
      crop.isCompletedCrop(index < current);
      crop.isCurrentCrop(index == current);
      crop.isClosed(index > current);
    }
    view->SetGladeCropDecorations(hasGlades && AreCropGladeFinished(*crops, index));
    crop.AddCropView(view);
  }
}

static MapGroup WithoutState(MapContext& map, Common::Ecs::Kind role) {
  return map.GetGroup(MapMatcher::AllOf(MapMatcher::CropView, role).NoneOf(MapMatcher::CropState, MapMatcher::Closed));
}

SetupCropsStateViewSystem::SetupCropsStateViewSystem(Ref<MapContext> map)
    : _map(std::move(map)),
      _completed(WithoutState(*_map, MapMatcher::CompletedCrop)),
      _unlocked(WithoutState(*_map, MapMatcher::UnlockedCrop)) {}

void SetupCropsStateViewSystem::Execute() {
  if (_completed.IsEmpty() && _unlocked.IsEmpty()) return;
  bool isRipe = _map->isHarvestReady();
  if (isRipe && !_completed.IsEmpty()) _map->isRequirePlayCropGrowthAudio(true);
  for (auto& crop : _completed) crop.AddCropState(isRipe ? CropState::Full : CropState::Small);
  for (auto& crop : _unlocked) crop.AddCropState(CropState::Small);
}

void SetupUnlockedCropStateViewSystem::Execute(MapEntities crops) {
  for (auto& crop : crops) {
    if (_map->isHarvestReady()) {
      crop.ReplaceCropState(CropState::Full);
      _map->isRequirePlayCropGrowthAudio(true);
    }
    crop.isUnlockedCrop(false);
    crop.isCompletedCrop(true);
  }
}

void GrowCropsToHarvestViewSystem::Execute(MapEntities) {
  using M = MapMatcher;
  for (auto& crop : _map->GetGroup(M::AllOf(M::CropView, M::CropState, M::CompletedCrop).NoneOf(M::Closed))) {
    if (crop.cropState().Value != CropState::Full) crop.ReplaceCropState(CropState::Full);
  }
  _map->isRequirePlayCropGrowthAudio(true);
}

}  // namespace Features::Map
