#include "app/session/GameSessionInstaller.h"

#include "app/session/MainGameSessionController.h"
#include "app/steps/InitializeLoadingStepsController.h"

void Common::InstallGameSession(Container& container) {
  container.Bind<MainGameSessionController>().As<GameSessionController>();
  container.Bind<RootStateMachine>();
}
