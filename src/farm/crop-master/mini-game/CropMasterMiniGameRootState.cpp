#include "farm/crop-master/mini-game/CropMasterMiniGameRootState.h"

#include "common/data/GameModes.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"
#include "farm/crop-master/mini-game/CropMasterExitFromMapToMiniGameState.h"
#include "map/scene/loading/MapAssets.h"
#include "playfield/presentation/background/LoadPlayfieldBackgroundController.h"
#include "presentation/flows/CommonRequests.h"

namespace Features::CropMaster {

using Common::CameraId;
using Common::GoToMapFlowType;
using Common::RootMapStatePayload;

Task<> CropMasterMiniGameRootState::OnInitialize(CancellationToken token) {
  try {
    co_await OpenScreen(token);
    _machine = Children().Create(_use.Machine);
    co_await _machine->Initialize(
        {GoTo(_use.Collecting).WithoutPayload(), GoTo(_use.CollectOrOneMore).WithoutPayload(),
         GoTo(_use.Play).WithoutPayload(), GoTo(_use.Intro).WithoutPayload()});
  } catch (const OperationCanceled&) {
    throw;
  } catch (...) {
    _failure = std::current_exception();
  }
}

Task<> CropMasterMiniGameRootState::OpenScreen(CancellationToken token) {
  auto game = _use.Facade->MiniGameData();
  auto& scene = Engine::Scene::Current().Root();
  auto& camera = _use.Cameras->Get(CameraId::CropMasterMiniGame);
  _use.Cameras->SwitchCameraTo({CameraId::CropMasterMiniGame});

  auto view = co_await OpenView<CropMasterMiniGameView>(CropMasterMiniGameAddressableKeys::MiniGame, scene, token);
  view->Owner().Get<Engine::Canvas>()->SetCamera(camera);
  view->SetCrateType(game.Crate);
  auto fruit = co_await Features::Map::LoadCropFruitSprite(Assets(), game.CropType, token);
  view->SetFruitImage(fruit);
  auto background = Playfield::Controllers::ChooseBackground({.LevelType = Common::GameLevelType::MainMap,
                                                              .PlayerMap = _use.Facade->MiniGameMap(),
                                                              .PlayerCrop = int(game.CropType)});
  auto land = co_await Assets().LoadAsync<Engine::Sprite>(background.Key, token);
  view->SetBackground(land);
  Resources().Attach(_use.View->GetDisposableFromBindObject(view));

  auto ui = co_await OpenView<CropMasterMiniGameUIView>(CropMasterMiniGameAddressableKeys::MiniGameUI, scene, token);
  ui->Owner().Get<Engine::Canvas>()->SetCamera(camera);
  co_await ui->SetPicksLeft(game.GetPicksLeft());
  Resources().Attach(_use.UIView->GetDisposableFromBindObject(ui));
  Resources().Attach(_use.CreditsMeterView->SetCreditsMeterView(ui->CreditsMeter()));
  co_await Children().Run(_use.CreditsMeter, {}, {.Token = token});
}

Task<StackInstruction> CropMasterMiniGameRootState::RunningForResult(CancellationToken token) {
  token = GetCancellationToken(token);
  try {
    if (!_failure) co_await _machine->Execute(token);
  } catch (...) {
    _failure = std::current_exception();
  }
  if (Answer.IsDone()) co_return co_await Answer;
  if (token.IsCancelled()) co_return Exit();
  StackEntry next = !_failure && _machine->Result().Value ? _machine->Result().Value->Entry : nullptr;
  if (next && !next->IsGoBack) co_return next;
  Logger().Error("The prizes are given without picking them", _failure);
  _use.Facade->CollectWithoutMiniGame();
  co_return ToMap(GoToMapFlowType::Default);
}

StackEntry CropMasterMiniGameRootState::ToMap(GoToMapFlowType flow) {
  return GoTo(_use.Map).WithPayload(std::make_shared<RootMapStatePayload>(RootMapStatePayload::Entering(flow)));
}

// The record of another account is taken over on the map.
bool CropMasterMiniGameRootState::HandleEvent(const ControllerEvent& event) {
  if (!event.As<Common::MainGameSessionRestartEvent>()) return RootState::HandleEvent(event);
  Complete(ToMap(GoToMapFlowType::SignIn));
  if (_machine) TryStop(_machine, true).Forget();
  return true;
}

Task<> CropMasterMiniGameRootState::OnStop(bool isForced) {
  if (_machine) co_await TryStop(_machine, isForced);
}

}  // namespace Features::CropMaster
