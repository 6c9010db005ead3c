#pragma once
#include "app/root/GameSessionController.h"
#include "app/states/RootStateMachine.h"
#include "assets/features/FeaturePreload.h"
#include "assets/pools/GlobalPrewarmPrefabsController.h"
#include "common/lifecycle/IApplicationLifecycleNotifier.h"
#include "common/player/records/UnsyncedData.h"
#include "common/player/repositories/RuntimeData.h"
#include "common/session/Availability.h"
#include "common/startup/ILoadingFunnel.h"
#include "common/startup/LoadingProgress.h"
#include "map/level-start/api/LevelCostLoaders.h"
#include "presentation/audio/AudioManager.h"
#include "session/device/api/ApplicationMetricsController.h"
#include "session/login/api/Session.h"
#include "session/login/api/SessionDoors.h"

namespace Common {
class FailureNoticesController;
class FailurePopupController;
class InitializeLoadingStepsController;
class SaveTroublesController;

/// The game from the start of its services to the end of its last root state. It is initialized behind the splash
/// screen.
class MainGameSessionController : public GameSessionController {
 public:
  struct Needs {
    Ref<AudioManager> Audio;
    Factory<RootStateMachine> RootStates;
    Ref<IFirstRootStates> FirstRootStates;
    Ref<IRepository<UnsyncedData>> Unsynced;
    Ref<IRepository<RuntimeData>> Runtime;
    Ref<IPrivacyPolicyFacade> PrivacyPolicy;
    Factory<ServicesInitializeController> ServicesInitialization;
    Factory<SessionRestartController> SessionRestart;
    Factory<ApplicationMetricsController> ApplicationMetrics;
    Factory<InitializeLoadingStepsController> LoadingSteps;
    Factory<AssetService::FeaturesPreloadStartController> FeaturesPreload;
    Ref<ILoadingProgressService> LoadingProgress;
    Ref<ILoadingFunnel> LoadingFunnel;
    Factory<GlobalPrewarmPrefabsController> Prewarm;
    Factory<Features::Map::Data::LevelCost::SetUpProgressLevelCostDataController> LevelCosts;
    Ref<IBlackoutMaintenanceActivityProvider> Maintenance;
    Factory<BlackoutMaintenanceModePopupController> MaintenancePopup;
    Ref<IMultipleTabsActivityProvider> MultipleTabs;
    Factory<MultipleTabsPopupController> MultipleTabsPopup;
    Ref<IApplicationLifecycleNotifier> Lifecycle;
    Factory<FailurePopupController> FailurePopup;
    Factory<SaveTroublesController> SaveTroubles;
    Factory<FailureNoticesController> FailureNotices;
  };
  explicit MainGameSessionController(Needs needs) : _use(std::move(needs)) {}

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

  Needs _use;
  Ref<RootStateMachine> _rootStateMachineController;
  Ref<FailureNoticesController> _failureNotices;
};

}  // namespace Common
