#include "map/levels/CropViewSystems.h"

#include "base/FrameLoop.h"
#include "common/player/queries/CropQueries.h"
#include "presentation/graphics/BoundBox.h"

namespace Features::Map {

void UpdateProgressingCropViewSystem::Show(MapEntity& crop) {
  auto played = TryGetPlayerCropProperty(*_crops->Get(), Common::CropLevelIndex(crop.cropIndex().Index, 0));
  if (!played) return;  // a farm that has come from the server ends before this crop: the map is about to begin anew
  crop.cropView().View->DisplaySprouts(true, int(played->LevelsPlayed.size()) - 1);
}

void UpdateCropsVisualStateViewSystem::Initialize() {
  for (auto& crop : Group) crop.cropView().View->DisplayCurrentCropState(crop.cropState().Value, true);
}

void VisibilityOfCropsSystem::Execute() {
  Common::BoundBoxPoints sight{_field->Sight().Min, _field->Sight().Max};
  for (auto& crop : _crops) {
    auto* box = crop.cropView().View->BoundBoxView();
    if (!box) continue;
    crop.isVisible(AABBTest(Common::GetExtremePoints(box->BoundBoxWorldPosition(), box->BoundBoxSize() / 2.f), sight));
  }
}

void UpdateObjectVisibilityStatusSystem::Execute(MapEntities crops) {
  for (auto& crop : crops) {
    auto* box = crop.cropView().View->BoundBoxView();
    if (box) crop.isVisible() ? box->BoundBoxBecomeVisible() : box->BoundBoxBecomeInvisible();
  }
}

Task<> PlayCropsGrowthAudioViewSystem::OnInitialize(CancellationToken token) {
  Resources().Attach(_assets);
  _sound = co_await OrWithout(_assets->LoadAsync<Common::AudioConfig>("CropGrowthAudioConfig", token));
}

void PlayCropsGrowthAudioViewSystem::Execute() {
  if (!_map->isRequirePlayCropGrowthAudio()) return;
  _map->isRequirePlayCropGrowthAudio(false);
  PlayGrowthAudio().Forget();
}

Task<> PlayCropsGrowthAudioViewSystem::PlayGrowthAudio() {
  constexpr float kCropGrowthAudioDelay = 0.5f;
  co_await Delay(kCropGrowthAudioDelay, DisposeCancellation());
  co_await _audio->PlayAudio(_sound, DisposeCancellation(), {.Channel = "CropGrowthChannel"});
}

}  // namespace Features::Map
