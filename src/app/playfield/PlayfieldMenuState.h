/*
 * Splits the menu into a general base and its playfield version. MenuState owns the window, the
 * subscriptions and the changes to store, settings and popup, and calls four pure virtual methods
 * for what differs between screens. PlayfieldMenuState implements these and adds the two factories
 * they need. Both work from the request that the base stores when it is initialized.
 */
#pragma once
#include "assets/pools/PrefabsPool.h"
#include "assets/provider/IAssetProvider.h"
#include "base/Container.h"
#include "presentation/flows/MenuDoors.h"
#include "presentation/windows/menu/MenuViews.h"
#include "presentation/windows/popups/PopupStates.h"

namespace Common {

/// The menu of a screen: store, settings, and a way out where there is one.
class MenuState : public State<RequestMenuStateEvent>, public UseBackgroundAttribute {
 public:
  static constexpr auto MenuPopupName = "MenuPopup";

  MenuState(Ref<IAssetProvider> assets, Ref<PrefabsPool<MenuView>> pool, Factory<SettingsState> settings,
            Factory<GenericPopupStateWithBackground> popup, Factory<StoreRootState> store)
      : _assets(std::move(assets)),
        _pool(std::move(pool)),
        _settingsState(std::move(settings)),
        _popupState(std::move(popup)),
        _storeState(std::move(store)) {}
  // The back key takes the same path as the close button, so both return to the previous state.
  void OnBackKeyPressed() override { CloseMenu(); }

 protected:
  Task<> OnInitialize(RequestMenuStateEvent request, CancellationToken token) override;
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  Task<> OnStop(bool isForced) override;
  bool HandleEvent(const ControllerEvent& event) override;

  // The method hides the type of the same name inside the class, which is why the return type has
  // to be qualified with Common. The same holds for RequestSettingsStateEvent.
  virtual Common::PurchaseSourceType PurchaseSourceType() const = 0;
  virtual StackInstruction ShopBackAfterSuccess() = 0;
  virtual Common::RequestSettingsStateEvent RequestSettingsStateEvent() const = 0;
  // Reached only if the request asked for a quit button, since the click is subscribed to only
  // then.
  virtual void OpenQuitMenu() = 0;

  // Reads the optional without a check, so it may be called only after OnInitialize has stored the
  // request.
  Engine::Link<Engine::Node> TargetTransform() const { return _request->TargetTransform; }

 private:
  void OpenShop();
  void OpenSettings();
  void CloseMenu();

  Ref<IAssetProvider> _assets;
  Ref<PrefabsPool<MenuView>> _pool;
  Factory<SettingsState> _settingsState;
  Factory<GenericPopupStateWithBackground> _popupState;
  Factory<StoreRootState> _storeState;
  std::optional<RequestMenuStateEvent> _request;
  Ref<MenuView> _view;
};

}  // namespace Common

namespace Features::Playfield {
// Declared only; the source file includes both headers, where GoTo needs the real states.
class CorePlayfieldState;
class QuestionToExitFromPlayfieldState;

class PlayfieldMenuState : public Common::MenuState {
 public:
  PlayfieldMenuState(Ref<Common::IAssetProvider> assets, Ref<Common::PrefabsPool<Common::MenuView>> pool,
                     Factory<Common::SettingsState> settings, Factory<Common::GenericPopupStateWithBackground> popup,
                     Factory<Common::StoreRootState> store, Factory<QuestionToExitFromPlayfieldState> question,
                     Factory<CorePlayfieldState> core)
      : MenuState(std::move(assets), std::move(pool), std::move(settings), std::move(popup), std::move(store)),
        _questionState(std::move(question)),
        _coreState(std::move(core)) {}

 protected:
  Common::PurchaseSourceType PurchaseSourceType() const override;
  StackInstruction ShopBackAfterSuccess() override;
  Common::RequestSettingsStateEvent RequestSettingsStateEvent() const override;
  void OpenQuitMenu() override;

 private:
  Factory<QuestionToExitFromPlayfieldState> _questionState;
  Factory<CorePlayfieldState> _coreState;
};

}  // namespace Features::Playfield
