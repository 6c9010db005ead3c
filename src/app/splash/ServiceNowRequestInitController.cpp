#include "app/splash/ServiceNowRequestInitController.h"

#include "session/compliance/support/ContactSupport.h"

namespace Common {

Task<> ServiceNowRequestInitController::Initialize() {
  if (auto view = _use.Splash->View)
    _clicks = view->OnSupportButtonClicked.Subscribe(this, &ServiceNowRequestInitController::OnClick);
  _quitting = _use.Lifecycle->ApplicationQuit.Subscribe(this, [this] { _quit.Cancel(); });
  return {};
}

void ServiceNowRequestInitController::OnClick() {
  using namespace Features::Compliance;
  ConfirmAndContactSupport(_use.Support, ContactSupportOrigin::LoadingScreen, _quit.Token()).Forget();
  _use.Stream->SendAuthorized(_use.Events->CreateImpressionClick("preloader", "support_button_click"));
}

}  // namespace Common
