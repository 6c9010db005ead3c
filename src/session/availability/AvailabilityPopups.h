#pragma once
#include "common/session/IAuthorizationFacade.h"
#include "engine/ui/Button.h"
#include "presentation/flows/Loader.h"
#include "presentation/windows/OpensViews.h"
#include "presentation/windows/UIWindow.h"
#include "session/availability/ActivityProviders.h"
#include "session/login/api/SessionDoors.h"

// Two popups that are no states: they stand above every screen, and run until their reason is over.

namespace Common {

class BlackoutMaintenancePopupView : public UIWindow {
 public:
  static void Describe(Fields<BlackoutMaintenancePopupView>&) {}
};

/// Has no button: it goes when the maintenance ends.
class BlackoutMaintenanceModePopupControllerImplementation : public BlackoutMaintenanceModePopupController,
                                                             public OpensViews {
 public:
  BlackoutMaintenanceModePopupControllerImplementation(Ref<IOverlayCanvas> canvas,
                                                       Ref<IBlackoutMaintenanceActivityProvider> maintenance)
      : _canvas(std::move(canvas)), _maintenance(std::move(maintenance)) {}

 protected:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<> Running(CancellationToken token) override;

 private:
  Ref<IOverlayCanvas> _canvas;
  Ref<IBlackoutMaintenanceActivityProvider> _maintenance;
};

class MultipleTabsPopupView : public UIWindow {
 public:
  Event<>& OnOk() { return _okButton->Clicked; }
  static void Describe(Fields<MultipleTabsPopupView>& f) { f("_okButton", &MultipleTabsPopupView::_okButton); }

 private:
  Engine::Link<Engine::Button> _okButton;
};

/// Its button takes the session back to this device.
class MultipleTabsPopupControllerImplementation : public MultipleTabsPopupController, public OpensViews {
 public:
  MultipleTabsPopupControllerImplementation(Ref<IOverlayCanvas> canvas, Ref<MultipleTabsActivityProvider> multipleTabs,
                                            Ref<IAuthorizationFacade> authorization)
      : _canvas(std::move(canvas)), _multipleTabs(std::move(multipleTabs)), _authorization(std::move(authorization)) {}

 protected:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<> Running(CancellationToken token) override;

 private:
  Ref<IOverlayCanvas> _canvas;
  Ref<MultipleTabsActivityProvider> _multipleTabs;
  Ref<IAuthorizationFacade> _authorization;
};

}  // namespace Common
