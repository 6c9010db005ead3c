#include "farm/season/scene/FarmMapController.h"

#include "engine/scene/Scene.h"
#include "farm/season/api/FarmAddressablesNames.h"

namespace Features::Farm {

Task<> FarmMapController::OnInitialize(Ref<const SeasonProgress> progress, CancellationToken token) {
  token = GetCancellationToken(token);
  _progressData = progress;
  int season = progress->SeasonId;
  auto map = co_await OpenView<FarmMapView>(FarmAddressablesNames::GetSeasonPrefabKey(season),
                                            Engine::Scene::Current().Root(), token);
  Resources().Attach(_use.Decorations->SetView(*map));
  Resources().Attach(_use.Chapters->SetView(*map));

  auto aim = _use.Chapters->GetCurrentChapterAimRequest();
  using Common::CameraId;
  co_await Children().InitAndRun(
      _use.Camera, {_use.CameraModel, CameraId::Farm, CameraId::FarmUI, aim, map->CameraBounds, map->NearestSize},
      token);
  token.ThrowIfCancelled();

  auto keyOfArea = [season](int area) { return FarmAddressablesNames::GetAreaSpineAssetName(season, area); };
  co_await Children().InitAndRun(_use.Spawn, {map->Areas, _use.CameraModel, aim.Move.TargetPosition, keyOfArea}, token);
  token.ThrowIfCancelled();

  if (int areas = int(_use.Chapters->Chapters().size()); areas != progress->ChaptersCount) {
    _use.Alerts->SendFarmProgressChaptersCountMismatchAssetsAlert(progress->ChaptersCount, areas);
  }
  for (auto& area : _use.Chapters->Chapters()) InitChapter(area, token).Forget();
  for (auto& area : _use.Decorations->DecoAreas()) InitDecorations(area, token).Forget();
  Children().Run(_use.Culling, {map->Areas, _use.CameraModel}, {.Token = token}).Forget();
}

Task<> FarmMapController::InitChapter(Engine::Link<FarmChapterAreaView> area, CancellationToken token) {
  co_await area->WaitForItems(token);
  auto& chapter = *_progressData->CurrentChapter;
  if (area->Id() < chapter.ChapterId) {
    area->SetAllStagesCompleted();
  } else if (area->Id() > chapter.ChapterId) {
    area->SetInitialState();
  } else {
    int stage = 0;
    for (auto& task : chapter.Tasks) {
      if (IsBuilt(task)) stage = task.TaskId;
    }
    area->SetStageCompleted(stage);
    if (int tasks = int(chapter.Tasks.size()); tasks != area->StagesCount() - 1) {
      _use.Alerts->SendFarmProgressTasksInChapterMismatchAssetsAlert(chapter.ChapterId, tasks, area->StagesCount() - 1);
    }
  }
  area->SetDefaultSkins();
  for (auto& skin : _progressData->ChapterTaskSkins) {
    if (skin.ChapterId == area->Id()) area->SetStageSkin(skin.TaskId, skin.SkinId);
  }
}

Task<> FarmMapController::InitDecorations(Engine::Link<FarmDecoAreaView> area, CancellationToken token) {
  co_await area->WaitForItems(token);
  area->SetInitialState();
  for (auto& decoration : _progressData->Decorations) {
    if (decoration.State == Common::DecorationState::Placed) area->SetStageCompleted(decoration.DecorationId);
  }
}

}  // namespace Features::Farm
