#include "session/compliance/support/ContactSupport.h"

#include "base/Guid.h"
#include "presentation/windows/alerts/NativePopupController.h"

namespace Features::Compliance {

void ServiceNowRequestService::RequestToServiceNow(ContactSupportOrigin origin) {
  Engine::OpenAddress(_use.Address->GetSupportUrl(origin));
  Update(*_use.Player, [&](auto& player) { player.SupportContactedLastTimestamp = _use.Time->GetCurrentTime(); });
  SendLogs(origin).Forget();
  _use.Saves->RequestSave();
}

Task<> ServiceNowRequestService::SendLogs(ContactSupportOrigin origin) {
  auto log = _use.Log->ForUpload(NewGuid());
  if (!co_await _use.LogsSender->SendLogs(log)) co_return;
  _use.Stream->SendAsyncByLogin(
      _use.Events->Create("zeb_contact_support_sent").With("zeb_contact_support_origin", int(origin)));
  _use.Log->ClearLogs(log);
}

Task<> ContactSupportControllerImplementation::Running(CancellationToken token) {
  return ConfirmAndContactSupport(_support, Payload(), std::move(token));
}

Task<> ConfirmAndContactSupport(Ref<IServiceNowRequestService> support, ContactSupportOrigin origin,
                                CancellationToken token) {
  auto text = co_await Common::Translate(Common::NativeAlertConfig::ContactSupportConfirm());
  auto answer = co_await Engine::Device().Alerts->Show(std::move(text), std::move(token));
  if (answer == Engine::AlertAnswer::Positive) support->RequestToServiceNow(origin);
}

}  // namespace Features::Compliance
