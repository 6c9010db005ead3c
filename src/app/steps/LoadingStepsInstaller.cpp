/*
 * Binds the controller that runs the loading steps, and the bootstrap of the services as one of
 * them.
 */
#include "app/steps/LoadingStepsInstaller.h"

#include "app/steps/CommonClassesBootstrapController.h"
#include "app/steps/InitializeLoadingStepsController.h"

void Common::InstallLoadingSteps(Container& container) {
  container.Bind<InitializeLoadingStepsController>();
  BindLoadingStep<CommonClassesBootstrapController>(container);
}
