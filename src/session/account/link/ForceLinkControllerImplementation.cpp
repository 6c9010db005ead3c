/*
 * Links the device's installation token and standalone user to the logged-in social account, one
 * after the other. The need is kept in the device record, so a link that fails is tried again on a
 * later run.
 */
#include "session/account/link/ForceLinkControllerImplementation.h"

#include "session/account/api/AccountFlags.h"

namespace Common::Account {

Task<> ForceLinkControllerImplementation::Running(CancellationToken token) {
  using namespace UserService::Authenticators;
  if (!IsAllowedForceLink()) co_return;
  // Ends without touching the need, so a due link stays due.
  if (!_use.InstallationToken->GetInstallationToken()) co_return _use.Events->SendForceLinkSkipped();

  auto clientType = _use.ClientTypes->GetClientType(CredentialTypes::Device);
  bool isTokenLinked = co_await ForceLink(std::make_shared<InstallationToken>(clientType), token);
  // Tried even if the first link failed. With one linked and one not, the need stays set and the
  // next run repeats both.
  bool isStandaloneLinked = co_await ForceLink(std::make_shared<StandaloneUserAuthenticator>(clientType), token);
  SetNeeded(!isTokenLinked || !isStandaloneLinked);
  if (isTokenLinked && isStandaloneLinked) {
    _use.Events->SendForceLinkSuccessEvent();
  } else {
    _use.Events->SendForceLinkFailedEvent(isStandaloneLinked, isTokenLinked);
  }
}

bool ForceLinkControllerImplementation::IsAllowedForceLink() {
  auto device = _use.Device->Get();
  // A guest has no social account to link to.
  if (LoginEventTools::GetLoginTypeFromUnsyncedData(*device) == LoginType::Guest) return false;
  bool wasUpdated = _use.Migrator->WasApplicationUpdated();
  // With the feature on, either reason is enough: a noted need or an updated application.
  if (_use.Flags->IsActiveFeature(FeaturesID::ForceLinkEnabled)) return device->IsForceLinkNeeded || wasUpdated;
  if (wasUpdated) SetNeeded(true);  // for when the flag is on
  return false;
}

Task<bool> ForceLinkControllerImplementation::ForceLink(Ref<UserService::IAuthenticator> authenticator,
                                                        CancellationToken token) {
  try {
    co_await _use.Users->ForceLinkConnectAsync(authenticator, token);
    co_return true;
  } catch (const Error&) {
    Logger().Error("Force link failed for " + authenticator->ToString(), std::current_exception());
  }
  co_return false;
}

void ForceLinkControllerImplementation::SetNeeded(bool isNeeded) {
  Update(*_use.Device, [=](UnsyncedData& device) { device.IsForceLinkNeeded = isNeeded; });
}

}  // namespace Common::Account
