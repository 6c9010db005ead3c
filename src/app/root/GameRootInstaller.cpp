/*
 * Registers the root controller, its runner and the loading, with a view service that needs no
 * real screen.
 */
#include "app/root/GameRootInstaller.h"

#include "app/root/GameRootController.h"
#include "app/root/GameRunner.h"

void Common::InstallGameRoot(Container& container) {
  container.Bind<Wendmoor::Core::UILibrary::NullViewService>().As<Wendmoor::Tarnu::UILibrary::IViewService>().Single();
  container.Bind<LoadingPipeline>().Single();
  // Not single, because each session is loaded by a new controller.
  container.Bind<GameLoadingController>();
  container.Bind<GameRootController>().As<RootController>().Single();
  container.Bind<GameRunner>().Single();
}
