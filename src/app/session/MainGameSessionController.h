#pragma once
#include "app/root/GameSessionController.h"
#include "app/states/RootStateMachine.h"
#include "assets/download/FeaturesPreloadStartController.h"
#include "assets/pools/GlobalPrewarmPrefabsController.h"
#include "common/lifecycle/IApplicationLifecycleNotifier.h"
#include "common/player/records/UnsyncedData.h"
#include "common/player/repositories/RuntimeData.h"
#include "common/startup/ILoadingFunnel.h"
#include "common/startup/LoadingProgress.h"
#include "map/level-start/api/LevelCostSeed.h"
#include "presentation/audio/AudioManager.h"
#include "presentation/flows/Screen.h"
#include "session/device/api/ApplicationMetricsController.h"
#include "session/login/api/Session.h"
#include "session/login/api/SessionDoors.h"

namespace Common {
class InitializeLoadingStepsController;

/// The game from the start of its services to the end of its last root state. It is initialized behind the splash
/// screen.
class MainGameSessionController : public GameSessionController {
 public:
  MainGameSessionController(
      Ref<AudioManager> audio, Factory<RootStateMachine> rootStateMachine, Ref<IFirstRootStates> firstRootStates,
      Ref<IRepository<UnsyncedData>> unsynced, Ref<IRepository<RuntimeData>> runtime,
      Ref<IPrivacyPolicyFacade> privacyPolicy, Factory<ServicesInitializeController> servicesInitialization,
      Factory<SessionRestartController> sessionRestart, Factory<ApplicationMetricsController> applicationMetrics,
      Factory<InitializeLoadingStepsController> loadingSteps, Factory<FeaturesPreloadStartController> featuresPreload,
      Ref<ILoadingProgressService> loadingProgress, Ref<ILoadingFunnel> loadingFunnel,
      Factory<GlobalPrewarmPrefabsController> prewarm,
      Factory<Features::Map::Data::LevelCost::SetUpProgressLevelCostDataController> levelCosts,
      Ref<IBlackoutMaintenanceActivityProvider> maintenance,
      Factory<BlackoutMaintenanceModePopupController> maintenancePopup, Ref<IMultipleTabsActivityProvider> multipleTabs,
      Factory<MultipleTabsPopupController> multipleTabsPopup, Ref<IApplicationLifecycleNotifier> lifecycle)
      : _audioManager(std::move(audio)),
        _rootStateMachineControllerFactory(std::move(rootStateMachine)),
        _firstRootStates(std::move(firstRootStates)),
        _unsyncedRepository(std::move(unsynced)),
        _runtimeDataRepository(std::move(runtime)),
        _privacyPolicyFacade(std::move(privacyPolicy)),
        _servicesInitializationController(std::move(servicesInitialization)),
        _sessionRestartController(std::move(sessionRestart)),
        _applicationMetricsController(std::move(applicationMetrics)),
        _initLoadingStepController(std::move(loadingSteps)),
        _featuresPreloadStartController(std::move(featuresPreload)),
        _loadingProgressService(std::move(loadingProgress)),
        _loadingFunnel(std::move(loadingFunnel)),
        _globalPrewarmPrefabsController(std::move(prewarm)),
        _setUpProgressLevelCostDataController(std::move(levelCosts)),
        _blackoutMaintenanceActivityProvider(std::move(maintenance)),
        _blackoutMaintenanceModePopupController(std::move(maintenancePopup)),
        _multipleTabsActivityProvider(std::move(multipleTabs)),
        _multipleTabsPopupController(std::move(multipleTabsPopup)),
        _applicationLifecycleNotifier(std::move(lifecycle)) {}

 protected:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> Running(CancellationToken token) override;
  bool HandleEvent(const ControllerEvent& event) override;

 private:
  void Subscribe();
  void RunServicesInitialization();
  Task<> TryShowBlackoutModePopup();
  Task<> TryShowMultipleTabsPopup();
  template <class T>
  bool HasRunningChild() const;

  Ref<AudioManager> _audioManager;
  Factory<RootStateMachine> _rootStateMachineControllerFactory;
  Ref<IFirstRootStates> _firstRootStates;
  Ref<IRepository<UnsyncedData>> _unsyncedRepository;
  Ref<IRepository<RuntimeData>> _runtimeDataRepository;
  Ref<IPrivacyPolicyFacade> _privacyPolicyFacade;
  Factory<ServicesInitializeController> _servicesInitializationController;
  Factory<SessionRestartController> _sessionRestartController;
  Factory<ApplicationMetricsController> _applicationMetricsController;
  Factory<InitializeLoadingStepsController> _initLoadingStepController;
  Factory<FeaturesPreloadStartController> _featuresPreloadStartController;
  Ref<ILoadingProgressService> _loadingProgressService;
  Ref<ILoadingFunnel> _loadingFunnel;
  Factory<GlobalPrewarmPrefabsController> _globalPrewarmPrefabsController;
  Factory<Features::Map::Data::LevelCost::SetUpProgressLevelCostDataController> _setUpProgressLevelCostDataController;
  Ref<IBlackoutMaintenanceActivityProvider> _blackoutMaintenanceActivityProvider;
  Factory<BlackoutMaintenanceModePopupController> _blackoutMaintenanceModePopupController;
  Ref<IMultipleTabsActivityProvider> _multipleTabsActivityProvider;
  Factory<MultipleTabsPopupController> _multipleTabsPopupController;
  Ref<IApplicationLifecycleNotifier> _applicationLifecycleNotifier;
  Ref<RootStateMachine> _rootStateMachineController;
};

}  // namespace Common
