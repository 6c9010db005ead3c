/*
 * Makes the windows part of the game: it registers their component types with the engine, has two
 * templates prewarmed, and binds the states, controllers and shared services in the container. It
 * also holds StockPopups, which turns a request for a standard popup into a stack entry. That
 * entry names the state to go to and carries the overlay canvas and the texts as its payload, so
 * the caller needs to know neither the state nor its request type.
 */
#include "presentation/windows/WindowsInstaller.h"

#include "assets/pools/GlobalPrewarmPrefabsController.h"
#include "presentation/components/PresentationComponents.h"
#include "presentation/flows/IStockPopups.h"
#include "presentation/localization/LocalizedText.h"
#include "presentation/windows/MultiTouchController.h"
#include "presentation/windows/OverlayCanvas.h"
#include "presentation/windows/UIViewAudioAdapter.h"
#include "presentation/windows/alerts/NativePopupController.h"
#include "presentation/windows/background/BackgroundControllers.h"
#include "presentation/windows/background/PopupBackgrounds.h"
#include "presentation/windows/info/AddCreditsPopupView.h"
#include "presentation/windows/info/InfoViews.h"
#include "presentation/windows/loaders/LoaderControllers.h"
#include "presentation/windows/menu/MenuViews.h"
#include "presentation/windows/popups/FailurePopupController.h"
#include "presentation/windows/popups/GenericPopupController.h"
#include "presentation/windows/popups/PopupStates.h"

namespace Common {
namespace {
/// The popups that decorators of machines ask for.
class StockPopups : public Object, public IStockPopups {
 public:
  // Takes factories rather than states, so creating this object creates no popup.
  StockPopups(Ref<IOverlayCanvas> canvas, Factory<ForceUpdateGenericPopupState> forceUpdate,
              Factory<GenericPopupStateWithBackground> popup)
      : _canvas(std::move(canvas)), _forceUpdate(std::move(forceUpdate)), _popup(std::move(popup)) {}

  // Only builds the entry; the popup opens when a state machine acts on it. The canvas is asked
  // for its transform at each call, not once in the constructor.
  StackEntry ForceUpdate(Texts texts) override {
    return StateMachineTools::GoTo(_forceUpdate)
        .WithPayload(ForceUpdateGenericPopupRequest(_canvas->Transform(), texts.Title, texts.Body));
  }
  // The caller's onClickGotIt travels inside the request, so the caller decides where the flow
  // goes after the popup.
  StackEntry SyncStarted(Texts texts, StackEntry onClickGotIt) override {
    return StateMachineTools::GoTo(_popup).WithPayload(
        GenericPopupRequest::GetSyncStartedPopupRequest(_canvas->Transform(), texts.Title, texts.Body, onClickGotIt));
  }

 private:
  Ref<IOverlayCanvas> _canvas;
  Factory<ForceUpdateGenericPopupState> _forceUpdate;
  Factory<GenericPopupStateWithBackground> _popup;
};
}  // namespace

void InstallWindows(Container& container) {
  // UIWindow is listed beside the views of single windows. StageFrame isn't, as it is private to
  // the window stage, which adds it from code.
  Engine::RegisterComponents<LocalizedText, UIView, UIViewAudioAdapter, UIWindow, ClosableWindow, OverlayCanvas,
                             BackgroundCanvas, BackgroundView>();
  Engine::RegisterComponents<MainMapPopupBackgroundView, MastersLeaguePopupBackgroundView,
                             GoldenGladesPopupBackgroundView>();
  Engine::RegisterComponents<GenericPopupButtonView, GenericPopupView, GenericInfoPopupView, PriceHolderView,
                             AddCreditsPopupView>();
  Engine::RegisterComponents<MenuView, SettingsView, DeleteAccountButtonView, SoundSettingsView, SyncView,
                             GameRulesView>();
  Engine::RegisterComponents<LoaderView, ElasticLoaderView, LoaderCloudsView>();
  RegisterAudioComponents();
  RegisterPresentationComponents();
  RegisterRewardComponents();

  BindPrewarm<MenuView>(container, "MenuPopup", 0);  // OpenView makes its own copy: only the template is kept
  BindPrewarm<ElasticLoaderView>(container, "Loading", 0);

  // The states and controllers of popups are bound under their own types and without Single,
  // unlike the services that are shared.
  container.Bind<GenericPopupState>();
  container.Bind<GenericPopupStateWithBackground>();
  container.Bind<MasterLeaguesInfoPopupState>();
  container.Bind<FacebookReconnectGenericPopupState>();
  container.Bind<PowerUpGenericPopupState>();
  container.Bind<QuitGameGenericPopupState>();
  container.Bind<CodeBreakerEndGenericPopupState>();
  container.Bind<ForceUpdateGenericPopupState>();
  container.Bind<TutorialGenericPopupState>();
  container.Bind<GenericPopupController>();
  // Shared, while the FailurePopupController bound next is not: what the notices hold doesn't end
  // with one controller.
  container.Bind<FailureNotices>().Single();
  container.Bind<FailurePopupController>();
  container.Bind<NativePopupController>();
  container.Bind<MultiTouchController>();
  // StockPopups is local to this file, so the interface is the only way for others to reach it.
  container.Bind<StockPopups>().As<IStockPopups>().Single();

  // The view model and the pool of backgrounds are Single, so whoever resolves them gets the same
  // ones, also when several backgrounds are open.
  container.Bind<BackgroundCanvasViewModel>().As<IBackgroundCanvasViewModel>().Single();
  container.Bind<BackgroundAtCustomPlaceController>();
  // Bound under the type that callers ask for, so they don't depend on the implementation. The
  // elastic loader below is bound in the same way.
  container.Bind<BackgroundControllerImplementation>().As<BackgroundController>();
  container.Bind<BackgroundPool>().As<IBackgroundPool>().Single();

  container.Bind<ElasticLoaderControllerImplementation>().As<ElasticLoaderController>();
  container.Bind<ElasticLoaderWithBackgroundController>();
  container.Bind<LoaderController>();
  container.Bind<LoaderState>();
}

}  // namespace Common
