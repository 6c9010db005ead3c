#include "farm/hall/scene/HallOfFarmsScene.h"

#include "base/WhenAll.h"
#include "engine/scene/Scene.h"
#include "farm/hall/data/HallOfFarmsNames.h"
#include "presentation/animation/VellochAnimation.h"

namespace Features::HallOfFarms {

namespace Names = HallOfFarmsAssetNames;

Task<> HallOfFarmsUiController::OnInitialize(HallOfFarmsSeasonInfo seasonInfo, CancellationToken token) {
  token = GetCancellationToken(token);
  co_await Children().Run(_canvasController, seasonInfo, {.Token = token});
  token.ThrowIfCancelled();
  co_await Children().Run(_mainSceneController, seasonInfo, {.Token = token});
}

// ---- the canvas

Task<> HallOfFarmsCanvasController::OnInitialize(HallOfFarmsSeasonInfo seasonInfo, CancellationToken token) {
  token = GetCancellationToken(token);
  auto canvas = co_await OpenView<HallOfFarmsCanvas>(Names::Canvas, Engine::Scene::Current().Root(), token);
  _canvas = canvas;
  _canvasViewModel->SetView(*canvas);
  Subscriptions().Attach([model = _canvasViewModel] { model->Dispose(); });
  canvas->SetUICamera(&_cameras->Get(Common::CameraId::HallOfFarmsUI));
  co_await canvas->HidePages(token);
  for (auto& book : canvas->NavigationBooks()) {
    if (!seasonInfo.IsKnown(book->SeasonId())) book->SetShown(false);
  }
}

// What it holds is kept until the next root state, which must not show it.
Task<> HallOfFarmsCanvasController::OnStop(bool) {
  if (_canvas) _canvas->Owner().SetActive(false);
  return {};
}

// ---- the world

Task<> HallOfFarmsMainSceneController::OnInitialize(HallOfFarmsSeasonInfo seasonInfo, CancellationToken token) {
  token = GetCancellationToken(token);
  auto& root = Engine::Scene::Current().Root();
  auto background = co_await OpenView<Engine::Node>(Names::Background, root, token);
  auto place = _cameras->Get(Common::CameraId::HallOfFarms).Owner().WorldPosition();
  background->SetWorldPosition({place.x, place.y, 0});
  background->SetScale({1, 1, 1});

  auto* view = background->GetBelow<HallOfFarmsBookView>();
  if (!view) throw InvalidOperation("The Hall of Farms has no place for a book.");
  _mainSceneViewModel->SetBook(*view);
  Subscriptions().Attach([model = _mainSceneViewModel] { model->Dispose(); });

  int season = seasonInfo.SelectedSeasonId;
  auto book = co_await OpenView<Common::VellochAnimation>(Names::GetSeasonBookKey(season), view->BookParent, token);
  _mainSceneViewModel->AddBook(season, book->Owner());
  _mainSceneViewModel->TrySetBook(season);
  auto* history = seasonInfo.CurrentSeasonInfo();
  view->SetRecompletionCount(history ? std::optional(history->CompletionCount) : std::nullopt);
  view->PlayClosingRecompletionCountTextAnimation();
}

// ---- downloads

Task<> HallOfFarmsDownloadSeasonResourcesController::OnInitialize(HallOfFarmsSeasonInfo seasonInfo,
                                                                  CancellationToken token) {
  _seasonInfo = seasonInfo;
  token = GetCancellationToken(token);
  Resources().Attach([snapshots = _use.Snapshots] { snapshots->Clear(); });
  for (auto& book : _use.Canvas->View().NavigationBooks())
    book->SetLoading(book->SeasonId() != seasonInfo.SelectedSeasonId);
  for (int season : seasonInfo.GetOtherSeasonIds()) LoadSeason(season, token).Forget();
  return {};
}

// Without its large book a small one goes on saying that it loads.
Task<> HallOfFarmsDownloadSeasonResourcesController::LoadSeason(int seasonId, CancellationToken token) {
  auto label = Names::GetSeasonLabel(seasonId);
  std::exception_ptr failure;
  try {
    co_await PreloadAssetsByLabel(label, token);
    token.ThrowIfCancelled();
    auto book = co_await OpenView<Common::VellochAnimation>(Names::GetSeasonBookKey(seasonId),
                                                            _use.Scene->Book().BookParent, token);
    token.ThrowIfCancelled();
    book->Owner().SetActive(false);
    _use.Scene->AddBook(seasonId, book->Owner());
    if (auto* small = _use.Canvas->GetNavigationBook(seasonId)) small->SetLoading(false);
    co_return;
  } catch (const OperationCanceled&) {
    throw;
  } catch (...) {
    failure = std::current_exception();
  }
  _logger->Error("Hall of Farms (HoF): Error while loading assets for label - " + label, failure);
}

Task<> HallOfFarmsDownloadSeasonResourcesController::PreloadAssetsByLabel(std::string label, CancellationToken token) {
  if (!co_await _use.Preloader->NeedToPreloadAsset(label, token)) co_return;
  _logger->Information("Hall of Farms (HoF): Loading assets by label - " + label);
  co_await _use.Preloader->PreloadAsset(label, token);
  if (co_await _use.Preloader->NeedToPreloadAsset(label, token)) throw Error("Some of them are still missing.");
}

Task<> HallOfFarmsDownloadSeasonResourcesController::Running(CancellationToken token) {
  token = GetCancellationToken(token);
  co_await LoadSnapshots(_seasonInfo->SelectedSeasonId, token);
  auto loadOthers = [self = Self(this), token](this auto) -> Task<> {
    for (int season : self->_seasonInfo->GetOtherSeasonIds()) co_await self->LoadSnapshots(season, token);
  };
  loadOthers().Forget();
}

Task<> HallOfFarmsDownloadSeasonResourcesController::LoadSnapshots(int seasonId, CancellationToken token) {
  int chapters = _seasonInfo->GetChaptersCount(seasonId);
  _logger->Information(
      fmt::format("Hall of Farms (HoF): Loading assets for Farm season {} with {} chapters", seasonId, chapters));
  std::vector<Task<>> loads;
  for (int chapter = 1; chapter <= chapters; ++chapter) loads.push_back(LoadSnapshot(seasonId, chapter, token));
  co_await WhenAll(std::move(loads));
  _logger->Information(
      fmt::format("Hall of Farms (HoF): Assets for Farm season {} with {} chapters loaded", seasonId, chapters));
}

// A page without its picture is still worth reading.
Task<> HallOfFarmsDownloadSeasonResourcesController::LoadSnapshot(int seasonId, int chapterId,
                                                                  CancellationToken token) {
  auto key = Names::GetChapterSnapshotKey(seasonId, chapterId);
  std::exception_ptr failure;
  try {
    auto picture = co_await Assets().LoadAsync<Common::TileTexture>(key, token);
    token.ThrowIfCancelled();
    co_return _use.Snapshots->Add(seasonId, chapterId, picture);
  } catch (const OperationCanceled&) {
    throw;
  } catch (...) {
    failure = std::current_exception();
  }
  _logger->Warning("Hall of Farms (HoF): Object " + key + " prewarm error: ", failure);
}

}  // namespace Features::HallOfFarms
