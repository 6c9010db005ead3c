#pragma once
#include "assets/features/IFeatureAssetsFacade.h"
#include "common/lifecycle/ITickerProvider.h"
#include "framework/controllers/ObjectHolder.h"
#include "presentation/flows/CoreStateMachine.h"
#include "presentation/skins/IDynamicAssetsFacade.h"
#include "store/piggy/popup/CorePiggyPopupState.h"

namespace Features::Piggy {

class PiggyPopupStateMachine : public Common::InternalStateMachine {
 public:
  using InternalStateMachine::InternalStateMachine;
};

/// Shows and hides the popup. Once it is filled, a machine of inner states answers the player; they get the view and
/// the PiggyPopupStateData from the container.
class RootPiggyPopupState : public State<PiggyPopupRequestSource>, public Common::OpensViews {
 public:
  struct Needs {
    Ref<IPiggyFacade> Facade;
    Ref<PiggyService> Service;
    Ref<IPiggyProgress> Progress;
    Ref<Common::ITickerProvider> Ticker;
    Ref<Common::AssetService::IFeatureAssetsFacade> Downloads;
    Ref<Common::DynamicAssets::IDynamicAssetsFacade> Skins;
    Ref<PiggyAnalytics> Analytics;
    Ref<Common::IBackgroundCanvasViewModel> Canvas;
    Ref<ObjectHolderAcrossControllersChildren<PiggyPopupStateData>> DataHolder;
    Ref<ObjectHolderAcrossControllersChildren<PiggyPopupView>> ViewHolder;
    Factory<PiggyPopupStateDataLoaderController> Loader;
    Factory<PiggyPopupStateMachine> Machine;
    Factory<CorePiggyPopupState> Core;
    Factory<PiggyPopupTutorialsState> Tutorials;
  };
  explicit RootPiggyPopupState(Needs needs) : _use(std::move(needs)) {}

  /// Closes a popup that is still being filled. Afterwards the inner states decide.
  void OnBackKeyPressed() override;

 private:
  Task<> OnInitialize(PiggyPopupRequestSource source, CancellationToken token) override;
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  Task<> OnStop(bool isForced) override;

  void UpdateTimer();
  Task<> FillAndRun(CancellationToken token);
  Task<> ShowPurchaseElements(PiggyPopupStateData data, CancellationToken token);
  Task<> ApplyBanner(std::string assetName, CancellationToken token);
  Task<> ShowBanner();
  Task<StackInstruction> RunInnerMachine(CancellationToken token);

  Needs _use;
  PiggyPopupRequestSource _source{};
  Engine::Link<PiggyPopupView> _view;
  bool _areInnerStatesRunning = false;
};

}  // namespace Features::Piggy
