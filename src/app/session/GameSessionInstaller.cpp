#include "app/session/GameSessionInstaller.h"

#include "app/saves/SaveTroublesController.h"
#include "app/session/FailureNoticesController.h"
#include "app/session/MainGameSessionController.h"
#include "app/steps/InitializeLoadingStepsController.h"

void Common::InstallGameSession(Container& container) {
  container.Bind<MainGameSessionController>().As<GameSessionController>();
  container.Bind<RootStateMachine>();
  container.Bind<SaveTroublesController>();
  container.Bind<FailureNoticesController>();
}
