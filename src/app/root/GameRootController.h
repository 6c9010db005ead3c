#pragma once
#include "app/loading/GameLoadingController.h"
#include "app/root/GameSessionController.h"
#include "common/player/repositories/SaveNotifier.h"
#include "framework/controllers/RootController.h"
#include "presentation/contexts/ViewService.h"

namespace Common {

/// The top of the game's tree: loads a session behind the splash screen and runs it, again after each restart.
class GameRootController : public RootController {
 public:
  struct Needs {
    Ref<IControllerSystem> System;
    Ref<Wendmoor::Tarnu::UILibrary::IViewService> Views;
    Ref<LoadingPipeline> Pipeline;
    Ref<IRequestSaveNotifier> Saves;
    Factory<GameLoadingController> Loading;
    Factory<GameSessionController> Session;
  };
  explicit GameRootController(Needs needs) : RootController(needs.System), _use(std::move(needs)) {}

 protected:
  Task<> Running(CancellationToken token) override;
  void UnhandledEvent(const ControllerEvent& event) override;

 private:
  Task<> RunSession(CancellationSource loop, CancellationToken token);
  Task<> Reload();

  Needs _use;
  Ref<GameLoadingController> _loading;
  Ref<GameSessionController> _session;
  bool _reloadRequested = false;
};

}  // namespace Common
