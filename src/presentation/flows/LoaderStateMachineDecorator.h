#pragma once
#include "base/Container.h"
#include "engine/app/Pace.h"
#include "framework/states/BaseStateMachineDecorator.h"
#include "presentation/flows/Loader.h"

namespace Common {

/// Covers a change of state with a loader, from before the stop of the old one until the next one is initialized.
class LoaderStateMachineDecorator : public BaseStateMachineDecorator {
 public:
  LoaderStateMachineDecorator(Factory<ElasticLoaderController> loader, Ref<IOverlayCanvas> overlay)
      : _loaderControllerFactory(std::move(loader)), _overlayCanvas(std::move(overlay)) {}

  Task<> OnBeforeStop(Ref<ControllerBase> state, const StateStack& stacked) override;
  Task<> OnBeforeExecute(Ref<ControllerBase> state, const StateStack& stacked) override;

 protected:
  Task<> OnStop(bool isForced) override;

 private:
  Task<> Show(bool isWayToFarm);
  Task<> TryHideLoader();

  Factory<ElasticLoaderController> _loaderControllerFactory;
  Ref<IOverlayCanvas> _overlayCanvas;
  Ref<ElasticLoaderController> _loaderController;
  std::optional<Engine::HurriedFrames> _hurry;  // while it covers the screen
};

}  // namespace Common
