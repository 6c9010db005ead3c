/*
 * Builds the mini-game's screen before its states run. It turns to the game's camera, opens the
 * plot with its crate, fruit and background, then opens the UI with the picks left and the credits
 * meter. Both views are shared through holders in the needs, and the bindings are attached to this
 * state's resources.
 */
#include "farm/crop-master/mini-game/CropMasterMiniGameRootState.h"

#include "common/data/GameModes.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"
#include "farm/crop-master/mini-game/CropMasterExitFromMapToMiniGameState.h"
#include "map/scene/loading/MapAssets.h"
#include "playfield/presentation/background/LoadPlayfieldBackgroundController.h"

namespace Features::CropMaster {

using Common::CameraId;

Task<std::vector<StackEntry>> CropMasterMiniGameRootState::OpenScreen(CancellationToken token) {
  _use.Cameras->SwitchCameraTo({CameraId::CropMasterMiniGame});
  // Read once, so the plot and the UI are built from the same data.
  auto game = _use.Facade->MiniGameData();
  co_await OpenPlot(game, token);
  co_await OpenUI(game, token);
  // All the steps of the game are handed over together, listed from the collecting at the end of
  // the game back to its intro.
  co_return std::vector{GoTo(_use.Collecting).WithoutPayload(), GoTo(_use.CollectOrOneMore).WithoutPayload(),
                        GoTo(_use.Play).WithoutPayload(), GoTo(_use.Intro).WithoutPayload()};
}

Task<> CropMasterMiniGameRootState::OpenPlot(MiniGameData game, CancellationToken token) {
  auto view = co_await OpenView<CropMasterMiniGameView>(CropMasterMiniGameAddressableKeys::MiniGame,
                                                        Engine::Scene::Current().Root(), token);
  // The canvas takes the camera that OpenScreen has just switched to, the same one that the UI
  // gets.
  view->Owner().Get<Engine::Canvas>()->SetCamera(_use.Cameras->Get(CameraId::CropMasterMiniGame));
  view->SetCrateType(game.Crate);
  auto fruit = co_await Features::Map::LoadCropFruitSprite(Assets(), game.CropType, token);
  view->SetFruitImage(fruit);
  // The map and crop are those of the mini-game, which need not be where the player stands now.
  auto background = Playfield::Controllers::ChooseBackground({.LevelType = Common::GameLevelType::MainMap,
                                                              .PlayerMap = _use.Facade->MiniGameMap(),
                                                              .PlayerCrop = int(game.CropType)});
  auto land = co_await Assets().LoadAsync<Engine::Sprite>(background.Key, token);
  view->SetBackground(land);
  // Bound last, so whoever reads the view through the holder finds it with its pictures set.
  // Attaching the binding ties it to this state's resources.
  Resources().Attach(_use.View->GetDisposableFromBindObject(view));
}

Task<> CropMasterMiniGameRootState::OpenUI(MiniGameData game, CancellationToken token) {
  auto ui = co_await OpenView<CropMasterMiniGameUIView>(CropMasterMiniGameAddressableKeys::MiniGameUI,
                                                        Engine::Scene::Current().Root(), token);
  ui->Owner().Get<Engine::Canvas>()->SetCamera(_use.Cameras->Get(CameraId::CropMasterMiniGame));
  Resources().Attach(_use.UIView->GetDisposableFromBindObject(ui));
  // The meter's view has to be known before the meter's controller runs below.
  Resources().Attach(_use.CreditsMeterView->SetCreditsMeterView(ui->CreditsMeter()));
  // Awaited, so the picks are shown before the meter starts.
  co_await ui->SetPicksLeft(game.GetPicksLeft());
  co_await Children().Run(_use.CreditsMeter, {}, {.Token = token});
}

}  // namespace Features::CropMaster
