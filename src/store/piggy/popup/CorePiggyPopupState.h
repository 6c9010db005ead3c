#pragma once
#include "presentation/flows/Loader.h"
#include "presentation/flows/MenuDoors.h"
#include "presentation/windows/WindowState.h"
#include "store/piggy/popup/PiggyPopupPurchaseState.h"
#include "store/piggy/popup/PiggyStockPopups.h"

namespace Features::Piggy {

class PiggyInfoPopupState : public Common::WindowState<PiggyInfoPopupView> {
 public:
  PiggyInfoPopupState(Ref<Common::IOverlayCanvas> overlay, Ref<PiggyAnalytics> analytics)
      : _overlay(std::move(overlay)), _analytics(std::move(analytics)) {}

 private:
  Task<> OnOpen(CancellationToken token) override;
  Task<> OnClose() override { return CompleteWhenHidden(GoBack()); }

  Ref<Common::IOverlayCanvas> _overlay;
  Ref<PiggyAnalytics> _analytics;
};

/// The first state of each opening: the lessons that are due. That of the free credits leads on to collecting them.
class PiggyPopupTutorialsState : public State<> {
 public:
  struct Needs {
    Factory<TutorialPiggyMaxedOutController> MaxedOut;
    Factory<TutorialPiggyFirstTimeController> FirstTime;
    Factory<TutorialPiggyFreemiumController> Freemium;
    Factory<PiggyCollectFreemiumState> Collect;
  };
  explicit PiggyPopupTutorialsState(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<StackInstruction> RunningForResult(CancellationToken token) override;

  Needs _use;
};

/// The popup at rest: each button leads to a state, which comes back here.
class CorePiggyPopupState : public State<> {
 public:
  struct Needs {
    Ref<IPiggyFacade> Facade;
    Ref<PiggyPopupStateData> Data;
    Ref<PiggyPopupView> View;
    Ref<Common::IBackgroundCanvasViewModel> Canvas;
    Ref<Common::IOverlayCanvas> Overlay;
    Factory<PiggyInfoPopupState> Info;
    Factory<PiggyPopupPurchaseState> Purchase;
    Factory<PiggyCollectFreemiumState> Collect;
    Factory<Common::StoreRootState> Store;
    Factory<PiggyNoInternetGenericPopupState> NoInternet;
    Factory<TutorialPiggyFreemiumHelperController> Hand;
  };
  explicit CorePiggyPopupState(Needs needs) : _use(std::move(needs)) {}

  void OnBackKeyPressed() override { GoToPreviousState(); }

 private:
  Task<> OnInitialize(CancellationToken token) override;
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  void OnPiggyInPopupClicked();
  void OnPurchaseButtonClicked();
  void OnShopRedirectButtonClicked();

  Needs _use;
};

}  // namespace Features::Piggy
