#include "session/availability/AvailabilityPopups.h"

#include "base/NextOf.h"
#include "engine/input/Input.h"

namespace Common {

Task<> BlackoutMaintenanceModePopupControllerImplementation::Running(CancellationToken token) {
  auto view = co_await OpenView<BlackoutMaintenancePopupView>("BlackoutMaintenancePopup", _canvas->Transform(), token);
  if (_maintenance->IsBlackoutMaintenanceActive()) view->Show().Forget();
  co_await WaitUntil([this] { return !_maintenance->IsBlackoutMaintenanceActive(); }, token);
}

static Task<> TakeSessionBack(Ref<IAuthorizationFacade> authorization) {
  auto logger = GetLogger<MultipleTabsPopupController>();
  try {
    co_await authorization->RefreshSessionTokenAsync();
  } catch (const UnauthorizedException&) {
    logger->Error("UnauthorizedException", std::current_exception());
  } catch (const Error&) {
    logger->Error("Some exception in RefreshSessionTokenAsync", std::current_exception());
  }
}

Task<> MultipleTabsPopupControllerImplementation::Running(CancellationToken token) {
  Listen(Engine::Input::Current().KeyPressed, [](Engine::Key key) {
    if (key == Engine::Key::Back) Engine::Input::Current().Swallow(key);  // the screen below doesn't hear of it
  });
  auto view = co_await OpenView<MultipleTabsPopupView>("MultipleTabsPopup", _canvas->Transform(), token);
  view->Show().Forget();
  co_await NextOf(view->OnOk(), token);
  _multipleTabs->IsMultipleTabsPermanentlyActive = false;
  _multipleTabs->UnblockCurrentSession();
  TakeSessionBack(_authorization).Forget();
}

}  // namespace Common
