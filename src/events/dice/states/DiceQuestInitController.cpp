/*
 * Builds the dice screen in an order set by what each step uses: the skins are loaded before they
 * are applied, the cameras switched before the canvas gets its own, and the canvas opened before
 * the timer is drawn. What has to be undone is attached to the resources as it is made, so a stop
 * halfway releases just what exists. Music, meters, counter and error handling then run as
 * children.
 */
#include "events/dice/states/DiceQuestInitController.h"

#include "engine/scene/Scene.h"

namespace Features::DiceQuest {

using Common::CameraId;

Task<> DiceQuestInitController::OnInitialize(CancellationToken token) {
  token = GetCancellationToken(token);
  _use.Analytics->SendBoardEntered();
  Resources().Attach(_use.Sounds->Open());
  Resources().Attach(co_await _use.Skins->Load(token));
  token.ThrowIfCancelled();
  _use.Cameras->SwitchCameraTo({CameraId::DiceQuest, CameraId::DiceQuestUI});
  co_await OpenCanvas(token);
  co_await OpenBoard(token);
  _use.Sounds->Play(DiceQuestAudio::ScreenEntrance);

  // Awaited before the first UpdateTimer, so that the timer has its texts when it is drawn.
  co_await _canvas->Timer->LoadTimerTextsTranslation();
  UpdateTimer();
  Listen(_use.Ticker->TickElapsed, &DiceQuestInitController::UpdateTimer);
  if (_use.Device->Get()->IsMusicEnabled) Children().InitAndRun(_use.Music, {}, token).Forget();
  co_await Children().InitAndRun(_use.Counter, {}, token);
  // Comes after the canvas and the counter, as its popups hang on the canvas.
  Children().InitAndRun(_use.Errors, {}, token).Forget();
  ShowPicture(token).Forget();
}

Task<> DiceQuestInitController::OpenCanvas(CancellationToken token) {
  auto canvas = co_await OpenView<DiceQuestCanvasView>("DiceQuestCanvas", Engine::Scene::Current().Root(), token);
  _canvas = canvas;
  canvas->SetUICamera(&_use.Cameras->Get(CameraId::DiceQuestUI));
  canvas->TaskPanel->Construct(_use.Formats);
  _use.Skins->ApplyDynamicView(*canvas->RootDynamicView, &DiceQuestAssets::MainCanvasSkin);
  Resources().Attach(_use.Background->SetBackgroundCanvasView(*canvas->Owner().Get<Common::BackgroundCanvas>()));
  Resources().Attach(_use.CreditsMeter->SetCreditsMeterView(*canvas->CreditsMeterView));
  Resources().Attach(_use.Canvas->SetView(*canvas));
  Children().InitAndRun(_use.Credits, {}, token).Forget();
  Children().InitAndRun(_use.Gems, {false, true, canvas->GemsMeterRoot}, token).Forget();
}

Task<> DiceQuestInitController::OpenBoard(CancellationToken token) {
  auto board = co_await OpenView<DiceQuestBoardView>("DiceQuestBoardView", Engine::Scene::Current().Root(), token);
  // Each tile is awaited, so the loop goes over a copy that a change of the board's list in the
  // meantime can't upset.
  for (auto& place : std::vector(board->Places)) {
    auto tile = co_await OpenView<DiceQuestBoardTileView>("DiceQuestBoardTile", board->TilesRoot, token);
    tile->Owner().SetPosition({place.Position, 0});
    // The number grows down the board: y = -120 gives 120, y = 80 gives -80. The fraction is cut
    // off.
    tile->Initialize(int(-place.Position.y), place.Look);
    board->BoardTiles.push_back(*tile);
  }
  _use.Skins->ApplyDynamicView(*board->RootDynamicView, &DiceQuestAssets::MainFieldSkin);
  auto flying = co_await Assets().LoadAsync<DiceQuestTemporaryRewardView>("DiceQuestTemporaryReward", token);
  Resources().Attach(_use.Board->SetView(*board, flying));
}

Task<> DiceQuestInitController::ShowPicture(CancellationToken token) {
  if (!_use.Picture) co_return;
  auto show = [marker = _use.Board->View().PlayerMarkerView](const Ref<Engine::Texture>& picture) {
    if (marker) marker->SetFacebookPicture(picture);
  };
  // Listens before it asks, so an update that comes while the image loads isn't missed.
  Listen(_use.Picture->PictureUpdated, show);
  show(co_await _use.Picture->GetImage(token));
}

Task<> DiceQuestInitController::OnStop(bool) {
  // Null when the stop comes before the canvas was opened.
  if (_canvas) {
    _canvas->Owner().SetActive(false);
    _canvas->SetUICamera(nullptr);
  }
  return {};
}

}  // namespace Features::DiceQuest
