/*
 * Builds what a level shows and ties it to the life of the controller. OnInitialize loads three
 * canvas prefabs, makes them under the root of the current scene, gives two of them the playfield
 * camera, and passes them on to the view models and holders through which other code reaches them.
 * Then it hides the views that this level has no use for. SpawnViews sets _canvas, so whatever
 * reads that field has to come after it.
 */
#include "playfield/flow/LevelSceneController.h"

#include "engine/scene/Scene.h"
#include "playfield/finish/presentation/LevelStatsController.h"
#include "playfield/views/boosters/ExtraWildCardHolderView.h"
#include "playfield/views/canvas/CanvasParts.h"
#include "playfield/views/finish/LeaveViews.h"
#include "playfield/views/finish/WinWindow.h"
#include "presentation/windows/info/InfoViews.h"

namespace Features::Playfield {

Task<> LevelSceneController::OnInitialize(LevelRequest request, CancellationToken token) {
  Resources().Attach(_use.Assets);
  _use.Cameras->SwitchCameraTo({Common::CameraId::Playfield});
  // Called before the canvases are loaded and awaited last, so that the two loads can overlap.
  auto endWindows = LoadEndWindows(request->StartLevelConfig.LevelType, token);
  co_await SpawnViews(token);
  DisableUnusedViews(*request->LevelProperty);
  // Has to follow SpawnViews, which gives the meter's view model its view. It isn't awaited, so
  // the meter runs beside the level.
  Children().InitAndRun(_use.CreditsMeterController, {}, token).Forget();
  co_await std::move(endWindows);
}

/// They stay loaded with the level, so that its end doesn't wait for them.
Task<> LevelSceneController::LoadEndWindows(Common::GameLevelType level, CancellationToken token) {
  auto win = _use.Assets->LoadAsync<Views::FinishLevel::FinishLevelWithWinView>(
      Finish::GetFinishLevelWithWinPrefabKey(level), token);
  // Both loads are requested before the first await, so the second needn't wait for the first.
  auto loss = _use.Assets->LoadAsync<Views::FinishLevel::FinishLevelWithLooseView>(
      Finish::GetFinishLevelWithLosePrefabKey(level), token);
  co_await std::move(win);
  co_await std::move(loss);
}

template <class T>
Ref<T> LevelSceneController::Spawn(const Common::ViewTemplate<T>& view) {
  auto made = Self(&view.MakeUnder(Engine::Scene::Current().Root()));
  // Makes the new object one of the controller's resources, so callers of Spawn needn't clean it
  // up.
  Resources().AttachGameObject(made->Owner());
  return made;
}

Task<> LevelSceneController::SpawnViews(CancellationToken token) {
  auto canvas = _use.Assets->LoadAsync<Views::PlayfieldCanvas>(PlayfieldCanvasKey, token);
  auto background = _use.Assets->LoadAsync<Common::BackgroundCanvas>(PlayfieldBackgroundCanvasKey, token);
  auto cameraBackground =
      _use.Assets->LoadAsync<Views::PlayfieldCameraBackgroundCanvas>(PlayfieldCameraBackgroundCanvasKey, token);
  auto canvasTemplate = co_await std::move(canvas);
  auto backgroundTemplate = co_await std::move(background);
  auto cameraBackgroundTemplate = co_await std::move(cameraBackground);
  // A cancellation seen here ends the method before a canvas is made in the scene.
  token.ThrowIfCancelled();

  _canvas = Spawn(canvasTemplate);
  auto backgroundCanvas = Spawn(backgroundTemplate);
  auto cameraBackgroundCanvas = Spawn(cameraBackgroundTemplate);
  auto& camera = _use.Cameras->Get(Common::CameraId::Playfield);
  _canvas->SetCameraToPlayfieldCanvas(camera);
  cameraBackgroundCanvas->SetCameraToPlayfieldCanvas(camera);
  Resources().Attach(_use.Background->SetBackgroundCanvasView(*backgroundCanvas));
  Resources().Attach(_use.CreditsMeter->SetCreditsMeterView(_canvas->CreditsMeter()));
  Resources().Attach(_use.CanvasHolder->GetDisposableFromBindObject(_canvas));
  Resources().Attach(_use.CameraBackgroundHolder->GetDisposableFromBindObject(cameraBackgroundCanvas));
}

// Views are switched off here but never on, so a feature the level does have keeps the state its
// view came with.
void LevelSceneController::DisableUnusedViews(const Data::LevelPropertyBase& stored) {
  if (!stored.HasCornerWildCard) _canvas->ExtraWildCardHolder().Owner().SetActive(false);
  if (!stored.HasUndo) {
    _canvas->MenuButtonView().SetActive(false);
    _canvas->UndoPriceView().Owner().SetActive(false);
  }
  if (!stored.HasPlus5) _canvas->Plus5().Owner().SetActive(false);
  // With 0 or 1 entries in the stack the click area goes; from 2 on it stays.
  if (stored.Stack.size() <= 1) _canvas->StackClickArea().Owner().SetActive(false);
}

Task<> LevelSceneController::OnStop(bool) {
  // Needs the canvas to be still alive, since the meter to remove is read from it.
  _use.Transactions->RemoveTransactionMeter(_canvas->CreditsMeter());
  return {};
}

}  // namespace Features::Playfield
