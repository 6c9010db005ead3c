/*
 * Declares a menu state that knows how to reach the store, the settings and a popup, and leaves to
 * derived classes what these need: the purchase source, the way back from the shop, the settings
 * request and the quitting.
 */
#pragma once
#include "base/Container.h"
#include "presentation/flows/MenuDoors.h"
#include "presentation/windows/WindowState.h"
#include "presentation/windows/menu/MenuViews.h"
#include "presentation/windows/popups/PopupStates.h"

namespace Common {

/// The menu of a screen: store, settings, and a way out where there is one.
class MenuState : public WindowState<MenuView, RequestMenuStateEvent>, public UseBackgroundAttribute {
 public:
  static constexpr auto MenuPopupName = "MenuPopup";

  struct MenuNeeds {
    Factory<SettingsState> Settings;
    Factory<GenericPopupStateWithBackground> Popup;
    Factory<StoreRootState> Store;
  };
  explicit MenuState(MenuNeeds needs) : _use(std::move(needs)) {}

 protected:
  Task<> OnOpen(CancellationToken token) override;
  bool HandleEvent(const ControllerEvent& event) override;

  // Common:: is needed, as the method's name hides the type inside the class.
  virtual Common::PurchaseSourceType PurchaseSourceType() const = 0;
  virtual StackInstruction ShopBackAfterSuccess() = 0;
  virtual Common::RequestSettingsStateEvent RequestSettingsStateEvent() const = 0;
  // Tied to the button only when the payload asks for one.
  virtual void OpenQuitMenu() = 0;

  Engine::Link<Engine::Node> TargetTransform() const { return Payload().TargetTransform; }

 private:
  void OpenShop();
  void OpenSettings();

  MenuNeeds _use;
};

}  // namespace Common
