#include "playfield/flow/RootPlayFieldState.h"

#include "playfield/flow/CorePlayfieldState.h"
#include "playfield/flow/PlayfieldStateMachine.h"
#include "playfield/flow/UserPlayfieldSystems.h"
#include "base/Errors.h"
#include "common/player/queries/LevelNumbers.h"
#include "engine/scene/Scene.h"
#include "playfield/finish/WinBehaviours.h"
#include "playfield/views/PlayfieldViews.h"
#include "playfield/views/canvas/CanvasParts.h"
#include "playfield/views/finish/LeaveViews.h"

namespace Features::Playfield {

using Common::GetTranslation;

/// A level that can't start must not take the game with it: the player is told, and goes back to where he came from.
Task<> RootPlayFieldState::OnInitialize(RequestPlayfieldStatePayload payload, CancellationToken token) {
  _exitStates = payload.PlayfieldExitStates;
  try {
    co_await Start(std::move(payload), token);
  } catch (const OperationCanceled&) {
    throw;
  } catch (...) {
    _hasFailed = true;
    Logger().Error("The level could not start", std::current_exception());
  }
}

Task<> RootPlayFieldState::Start(RequestPlayfieldStatePayload payload, CancellationToken token) {
  Resources().Attach(_assetProvider);
  _cameras->SwitchCameraTo({Common::CameraId::Playfield});
  _financeAnalytics->DisableSendingAnalytics();  // until the end of the level
  PublishLevel(payload);
  for (auto& listener : _listeners) listener->OnLevelStarting(payload);
  if (payload.StartLevelConfig.IsProgressLevel()) {
    Update(
        *_player, [](auto& player) { player.LastPlayedLevelIndex = player.LevelIndex; },
        Common::UpdateReasonType::Common);
  }
  _saveNotifier->RequestSave();

  AddNewStackCards(*payload.LevelProperty);
  auto generating = GenerateLevelProperty(payload.LevelProperty);  // on a worker, while the views load
  co_await SpawnViews(token);
  auto deal = co_await std::move(generating);
  Children().InitAndRun(_creditsMeterFactory, {}, token).Forget();
  DisableUnusedViews(*payload.LevelProperty);
  Subscriptions().Attach(_holders->Deal->GetDisposableFromBindObject(deal));
  *_helpingHandSettings = Data::HelpingHand::HelpingHandSettings::Default();
  co_await Children().Run(_backgroundFactory, {}, {.Token = token});

  _internalStateMachine = Children().Create(_stateMachineFactory);
  co_await _internalStateMachine->Initialize({StateMachineTools::GoTo(_coreStateFactory, "").WithoutPayload()}, token);
  co_await RunSystems(deal, payload.StartLevelConfig, token);
  SendLevelStartEvent(payload);
  UpdateHistoryData(true);
}

/// Those who are made from now on are given what belongs to this level.
void RootPlayFieldState::PublishLevel(const RequestPlayfieldStatePayload& payload) {
  Subscriptions().Attach(_holders->LevelIndex->GetDisposableFromBindObject(payload.LevelIndex));
  Resources().Attach(_holders->ExitStates->GetDisposableFromBindObject(payload.PlayfieldExitStates));
  auto container = _container.lock();
  container->Unbind<Data::StartLevelConfig>();
  container->Bind(std::make_shared<Data::StartLevelConfig>(payload.StartLevelConfig));
  container->Unbind<Finish::FinishLevelEndBehaviour>();
  container->Bind(std::make_shared<Finish::FinishLevelEndBehaviour>());
  _costs->ChangeValue(payload.LevelCostByMode);
}

void AddNewStackCards(Data::LevelPropertyBase& stored) {
  Data::Cards::CardProperty carrot;
  carrot.CardBack = Data::Cards::CardBackType::CARROT;
  carrot.GroupIndex = 1;
  stored.Stack.insert(stored.Stack.begin(), size_t(stored.CarrotCardsAmount), carrot);
}

Task<Ref<Data::LevelPropertyBase>> RootPlayFieldState::GenerateLevelProperty(Ref<Data::LevelPropertyBase> stored) {
  return Children().RunToDisposeForResult(
      _simulatorFactory, {.OriginalLevelProperty = stored,
                          .Statistics = std::make_shared<Simulator::SimulatorStatistics>(),
                          .PlayfieldEcsSimulatorArgs = Simulator::PlayfieldEcsSimulatorArgs::SimulationWithoutReward});
}

Task<> RootPlayFieldState::SpawnViews(CancellationToken token) {
  auto canvas = _assetProvider->LoadAsync<Views::PlayfieldCanvas>(PlayfieldCanvasKey, token);
  auto background = _assetProvider->LoadAsync<Common::BackgroundCanvas>(PlayfieldBackgroundCanvasKey, token);
  auto cameraBackground =
      _assetProvider->LoadAsync<Views::PlayfieldCameraBackgroundCanvas>(PlayfieldCameraBackgroundCanvasKey, token);
  auto canvasTemplate = co_await std::move(canvas);
  auto backgroundTemplate = co_await std::move(background);
  auto cameraBackgroundTemplate = co_await std::move(cameraBackground);

  auto make = [this](auto& view) {
    auto made = Self(&view.MakeUnder(Engine::Scene::Current().Root()));
    Resources().AttachGameObject(made->Owner());
    return made;
  };
  _playfieldCanvas = make(canvasTemplate);
  auto backgroundCanvas = make(backgroundTemplate);
  auto cameraBackgroundCanvas = make(cameraBackgroundTemplate);
  auto& camera = _cameras->Get(Common::CameraId::Playfield);
  _playfieldCanvas->SetCameraToPlayfieldCanvas(camera);
  cameraBackgroundCanvas->SetCameraToPlayfieldCanvas(camera);
  Resources().Attach(_background->SetBackgroundCanvasView(*backgroundCanvas));
  Resources().Attach(_creditsMeter->SetCreditsMeterView(_playfieldCanvas->CreditsMeter()));
  Installers::InstallPlayfieldViews(*_container.lock(), *_playfieldCanvas, *cameraBackgroundCanvas);
}

void RootPlayFieldState::DisableUnusedViews(const Data::LevelPropertyBase& stored) {
  auto& canvas = *_playfieldCanvas;
  if (!stored.HasCornerWildCard) canvas.ExtraWildCardHolder().SetActive(false);
  if (!stored.HasUndo) {
    canvas.MenuButtonView().SetActive(false);
    canvas.UndoPrice().SetActive(false);
  }
  if (!stored.HasPlus5) canvas.Plus5().Owner().SetActive(false);
  if (stored.Stack.size() <= 1) canvas.StackClickArea().Owner().SetActive(false);
}

Task<> RootPlayFieldState::RunSystems(Ref<Data::LevelPropertyBase> deal, const Data::StartLevelConfig& start,
                                      CancellationToken token) {
  Data::AdditionalLevelFeatures features(false, false, false, false, false, start);
  auto setups = UserPlayfieldSystems::GetSystemSetups(*deal, features);
  _ecsFeatureSetupsHolder->RegisterEcsFeatureSetups(setups);
  _runEcsSystemsController = Children().Create(_runnerFactory);
  co_await _runEcsSystemsController->Initialize(setups, token);
  GetCancellationToken(token).ThrowIfCancelled();  // or the level would count as started
  _runEcsSystemsController->Execute(token).Forget();
}

void RootPlayFieldState::SendLevelStartEvent(const RequestPlayfieldStatePayload& payload) {
  auto& start = payload.StartLevelConfig;
  auto event = _events->Create("level_start")
                   .With("level", Common::GetCurrentLevel(*_player->Get()).Number())
                   .With("easy", _helpingHandSettings->UsesEasierLevelIndex)
                   .With("alt", int(payload.LevelProperty->UsesAlternativeLevel))
                   .With("free", int(start.WasPaidWithFreeRounds))
                   .With("win_streak_current_progress", payload.LevelProperty->WinStreakProgress);
  if (start.CreditsMultiplierFactor > 1) event.With("multiplier", start.CreditsMultiplierFactor);
  const std::pair<const char*, bool> boosters[] = {
      {"booster_wild_drop", start.PowerUpWildDrop},
      {"booster_clear_playables", start.PowerUpClearPlayables},
      {"booster_remove_cards_at_start", start.PowerUpRemoveCardsAtStart},
      {"booster_remove_codebreaker", start.PowerUpRemoveCodeBreaker},
      {"booster_remove_suicide", start.PowerUpRemoveSuicide},
      {"booster_remove_value_changer", start.PowerUpRemoveValueChanger},
  };
  for (auto [field, isTaken] : boosters) {
    if (isTaken) event.With(field, 1);
  }
  _analytics->SendAsync(std::move(event));
  _analytics->Flush();
}

/// Set while a level runs: the next start tells from it that the game has crashed.
void RootPlayFieldState::UpdateHistoryData(bool appCrashedInLevel) {
  Update(
      *_history, [=](auto& history) { history.AppCrashedInLevel = appCrashedInLevel; },
      Common::UpdateReasonType::Common);
}

Task<StackInstruction> RootPlayFieldState::RunningForResult(CancellationToken token) {
  if (_hasFailed) {
    co_await TellFailure(token);
    co_return GoToPreviousRootState();
  }
  std::exception_ptr failure;
  try {
    co_await _internalStateMachine->Execute(token);
  } catch (...) {
    failure = std::current_exception();
  }
  if (token.IsCancelled()) co_return Exit();
  auto& result = _internalStateMachine->Result();
  if (!failure && result.Value && result.Value->HasValue()) co_return *result.Value;
  Logger().Error("The level has ended without saying where to go", failure);
  co_return GoToPreviousRootState();
}

StackInstruction RootPlayFieldState::GoToPreviousRootState() {
  auto exit = *_exitStates->ExitToPreviousRootState();
  exit.IsFinalState = false;  // that is for the level's own machine
  return std::make_shared<const StackedControllerInfo>(std::move(exit));
}

Task<> RootPlayFieldState::TellFailure(CancellationToken token) {
  co_await Children().RunToDispose(_popupFactory,
                                   {_overlay->Transform(),
                                    GetTranslation("OopsPopup/Title", "Farm"),
                                    GetTranslation("OopsPopup/Text", "Farm"),
                                    {Common::PopupButtonConfiguration::Ok()},
                                    Common::PopupClosing::ButtonsOnly},
                                   {.Token = token});
}

Task<> RootPlayFieldState::OnStop(bool isForced) {
  if (_playfieldCanvas) _transactions->RemoveTransactionMeter(_playfieldCanvas->CreditsMeter());
  if (_runEcsSystemsController) co_await TryStop(_runEcsSystemsController, isForced);
  if (_internalStateMachine) co_await TryStop(_internalStateMachine, isForced);
  UpdateHistoryData(false);
  _playfieldStateNotifier->NotifyPlayfieldStateEnded();
}

}  // namespace Features::Playfield
