#pragma once
#include "app/loading/GameLoadingController.h"
#include "app/root/GameSessionController.h"
#include "framework/controllers/RootController.h"

namespace Common {

/// The top of the game's tree: loads a session behind the splash screen and runs it, again after each restart.
class GameRootController : public RootController {
 public:
  GameRootController(Ref<IControllerSystem> system, Ref<LoadingPipeline> pipeline,
                     Factory<GameLoadingController> loading, Factory<GameSessionController> session)
      : RootController(std::move(system)),
        _loadingPipeline(std::move(pipeline)),
        _loadingControllerFactory(std::move(loading)),
        _sessionControllerFactory(std::move(session)) {}

 protected:
  Task<> Running(CancellationToken token) override;
  void UnhandledEvent(const ControllerEvent& event) override;

 private:
  Task<> RunSession(CancellationSource loop, CancellationToken token);
  Task<> Reload();

  Ref<LoadingPipeline> _loadingPipeline;
  Factory<GameLoadingController> _loadingControllerFactory;
  Factory<GameSessionController> _sessionControllerFactory;
  Ref<GameLoadingController> _loading;
  Ref<GameSessionController> _session;
  bool _reloadRequested = false;
};

}  // namespace Common
