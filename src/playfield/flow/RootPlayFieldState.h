#pragma once
#include "base/Container.h"
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"
#include "common/finance/FinanceAnalytics.h"
#include "common/finance/meters/TransactionAnimationController.h"
#include "common/player/repositories/SaveNotifier.h"
#include "framework/controllers/ObjectHolder.h"
#include "framework/states/State.h"
#include "framework/systems/RunEcsSystemsController.h"
#include "playfield/core/LevelOptions.h"
#include "playfield/core/PlayfieldHistory.h"
#include "playfield/core/PlayfieldInstaller.h"
#include "playfield/helping-hand/HelpingHandSettings.h"
#include "playfield/presentation/background/LoadPlayfieldBackgroundController.h"
#include "playfield/requests/LevelListener.h"
#include "playfield/requests/PlayfieldRequest.h"
#include "playfield/simulator/PlayfieldSimulatorBase.h"
#include "playfield/views/canvas/PlayfieldCanvas.h"
#include "presentation/finance/CreditsMeterController.h"
#include "presentation/flows/Loader.h"
#include "presentation/graphics/CameraSwitch.h"
#include "presentation/windows/background/BackgroundCanvas.h"
#include "presentation/windows/popups/GenericPopupController.h"

namespace Features::Playfield {
class CorePlayfieldState;
class PlayfieldStateMachine;

/// What a level's root state shares with those below it.
struct LevelHolders {
  template <class T>
  using Holder = Ref<ObjectHolderAcrossControllersChildren<T>>;

  LevelHolders(Holder<Data::LevelPropertyBase> deal, Holder<IPlayfieldExitStates> exitStates,
               Holder<Common::CropArrayIndex> levelIndex)
      : Deal(std::move(deal)), ExitStates(std::move(exitStates)), LevelIndex(std::move(levelIndex)) {}
  Holder<Data::LevelPropertyBase> Deal;
  Holder<IPlayfieldExitStates> ExitStates;
  Holder<Common::CropArrayIndex> LevelIndex;
};

/// A level in play: makes its deal, its scene and its world, and runs its flow until that leads to another root state.
class RootPlayFieldState : public RootState<RequestPlayfieldStatePayload> {
 public:
  static constexpr auto PlayfieldCanvasKey = "PlayfieldCanvas";
  static constexpr auto PlayfieldBackgroundCanvasKey = "PlayfieldBackgroundCanvas";
  static constexpr auto PlayfieldCameraBackgroundCanvasKey = "PlayfieldCameraBackgroundCanvas";

  RootPlayFieldState(Weak<Container> container, Ref<Common::IAssetProvider> assets,
                     Factory<PlayfieldStateMachine> stateMachine, Factory<Common::Ecs::RunEcsSystemsController> runner,
                     Factory<CorePlayfieldState> core, Factory<Simulator::PlayfieldSimulatorBase> simulator,
                     Factory<Common::CreditsMeterController> creditsMeter,
                     Factory<Controllers::LoadPlayfieldBackgroundController> picture,
                     Factory<Common::GenericPopupController> popup, Ref<Common::Ecs::EcsFeatureSetupsHolder> setups,
                     Ref<Common::IRequestSaveNotifier> save, Ref<Notifiers::IPlayfieldStateNotifier> notifier,
                     Ref<Common::CameraSwitchViewModel> cameras, Ref<Data::HelpingHand::HelpingHandSettings> help,
                     Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> player,
                     Ref<Common::IRepository<Repository::PlayfieldHistoryData>> history,
                     Ref<Common::IAnalyticsStream> analytics, Ref<Common::CommonEventFactory> events,
                     Ref<Common::IFinanceAnalytics> finance, Ref<Common::TransactionAnimationController> transactions,
                     Ref<Providers::LevelCostByModeProvider> costs, Ref<Common::IBackgroundCanvasViewModel> background,
                     Ref<Common::CreditsMeterViewModel> meter, Ref<Common::IOverlayCanvas> overlay,
                     Ref<LevelHolders> holders, Many<ILevelListener> listeners)
      : _container(std::move(container)),
        _assetProvider(std::move(assets)),
        _stateMachineFactory(std::move(stateMachine)),
        _runnerFactory(std::move(runner)),
        _coreStateFactory(std::move(core)),
        _simulatorFactory(std::move(simulator)),
        _creditsMeterFactory(std::move(creditsMeter)),
        _backgroundFactory(std::move(picture)),
        _popupFactory(std::move(popup)),
        _ecsFeatureSetupsHolder(std::move(setups)),
        _saveNotifier(std::move(save)),
        _playfieldStateNotifier(std::move(notifier)),
        _cameras(std::move(cameras)),
        _helpingHandSettings(std::move(help)),
        _player(std::move(player)),
        _history(std::move(history)),
        _analytics(std::move(analytics)),
        _events(std::move(events)),
        _financeAnalytics(std::move(finance)),
        _transactions(std::move(transactions)),
        _costs(std::move(costs)),
        _background(std::move(background)),
        _creditsMeter(std::move(meter)),
        _overlay(std::move(overlay)),
        _holders(std::move(holders)),
        _listeners(std::move(listeners)) {}

 protected:
  Task<> OnInitialize(RequestPlayfieldStatePayload payload, CancellationToken token) override;
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  Task<> OnStop(bool isForced) override;

 private:
  Task<> Start(RequestPlayfieldStatePayload payload, CancellationToken token);
  void PublishLevel(const RequestPlayfieldStatePayload& payload);
  Task<Ref<Data::LevelPropertyBase>> GenerateLevelProperty(Ref<Data::LevelPropertyBase> stored);
  Task<> SpawnViews(CancellationToken token);
  void DisableUnusedViews(const Data::LevelPropertyBase& stored);
  Task<> RunSystems(Ref<Data::LevelPropertyBase> deal, const Data::StartLevelConfig& start, CancellationToken token);
  void SendLevelStartEvent(const RequestPlayfieldStatePayload& payload);
  void UpdateHistoryData(bool appCrashedInLevel);
  Task<> TellFailure(CancellationToken token);
  StackInstruction GoToPreviousRootState();

  Weak<Container> _container;
  Ref<Common::IAssetProvider> _assetProvider;
  Factory<PlayfieldStateMachine> _stateMachineFactory;
  Factory<Common::Ecs::RunEcsSystemsController> _runnerFactory;
  Factory<CorePlayfieldState> _coreStateFactory;
  Factory<Simulator::PlayfieldSimulatorBase> _simulatorFactory;
  Factory<Common::CreditsMeterController> _creditsMeterFactory;
  Factory<Controllers::LoadPlayfieldBackgroundController> _backgroundFactory;
  Factory<Common::GenericPopupController> _popupFactory;
  Ref<Common::Ecs::EcsFeatureSetupsHolder> _ecsFeatureSetupsHolder;
  Ref<Common::IRequestSaveNotifier> _saveNotifier;
  Ref<Notifiers::IPlayfieldStateNotifier> _playfieldStateNotifier;
  Ref<Common::CameraSwitchViewModel> _cameras;
  Ref<Data::HelpingHand::HelpingHandSettings> _helpingHandSettings;
  Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> _player;
  Ref<Common::IRepository<Repository::PlayfieldHistoryData>> _history;
  Ref<Common::IAnalyticsStream> _analytics;
  Ref<Common::CommonEventFactory> _events;
  Ref<Common::IFinanceAnalytics> _financeAnalytics;
  Ref<Common::TransactionAnimationController> _transactions;
  Ref<Providers::LevelCostByModeProvider> _costs;
  Ref<Common::IBackgroundCanvasViewModel> _background;
  Ref<Common::CreditsMeterViewModel> _creditsMeter;
  Ref<Common::IOverlayCanvas> _overlay;
  Ref<LevelHolders> _holders;
  Many<ILevelListener> _listeners;

  Ref<PlayfieldStateMachine> _internalStateMachine;
  Ref<Common::Ecs::RunEcsSystemsController> _runEcsSystemsController;
  Ref<Views::PlayfieldCanvas> _playfieldCanvas;
  Ref<IPlayfieldExitStates> _exitStates;
  bool _hasFailed = false;  // to start
};

/// Before the player's cards: those of a win streak.
void AddNewStackCards(Data::LevelPropertyBase& stored);

}  // namespace Features::Playfield
