/*
 * Turns an authenticator into a login token by asking one of several registration services, and
 * lets some of the same credentials be linked or deleted. The guest and external registrations
 * keep the installation token of the answer in the token provider, from which a later guest call
 * reads it. The store comes after the awaited call, so a failed request leaves the former token in
 * place.
 */
#include "net/user/RegistrationStrategies.h"

namespace UserService {

Task<RegistrationResult> StandaloneStrategy::RegisterAsync(Ref<IAuthenticator> authenticator, CancellationToken token) {
  auto response = co_await _api->RegistrationAsync(authenticator->ClientType, _device->GetAuthenticationContext(),
                                                   _tokens->GetInstallationToken(), token);
  _tokens->StoreInstallationToken(response.InstallationToken);
  co_return {response.LoginToken, response.FirstRegistration};
}

Task<> StandaloneStrategy::ForceLinkConnectAsync(Ref<IAuthenticator> authenticator, CancellationToken token) {
  co_await _api->ForceLinkAsync(authenticator->ClientType, _device->GetAuthenticationContext(), token);
}

Task<> StandaloneStrategy::DeleteAsync(Ref<IAuthenticator> authenticator, CancellationToken token) {
  co_await _api->DeleteCredentialAsync(authenticator->ClientType, _device->GetAuthenticationContext(), token);
  _tokens->RemoveInstallationToken();  // not before: a guest whose deletion fails needs it
}

Task<RegistrationResult> InstallationTokenRegistrationStrategy::RegisterAsync(Ref<IAuthenticator>,
                                                                              CancellationToken token) {
  auto stored = _tokens->GetInstallationToken();
  // Only the chosen branch runs, so *stored is read just when a token exists.
  auto call = stored ? _api->RefreshInstallationTokenAsync(*stored, token) : _api->RegisterAsync(token);
  auto response = co_await std::move(call);
  _tokens->StoreInstallationToken(response.InstallationToken);
  co_return {response.LoginToken, response.FirstRegistration};
}

Task<> InstallationTokenRegistrationStrategy::ForceLinkConnectAsync(Ref<IAuthenticator>, CancellationToken token) {
  auto stored = _tokens->GetInstallationToken();
  // Checked before anything is sent: unlike RegisterAsync, a link has no fallback for a missing
  // token.
  if (!stored) throw InvalidOperation("Unable to force link accounts. Installation token is null");
  co_await _api->ForceLinkConnectAsync(*stored, token);
}

Http::RetryPolicy AccountStrategy::FacebookRetries() {
  // One retry makes two attempts at most; a failure of another type is not tried again.
  return {.MaxRetriesCount = 1, .RetriesFailure = [](const std::exception_ptr& failure) {
            return As<FacebookApiErrorException>(failure) || As<RetryableFacebookErrorException>(failure);
          }};
}

Task<RegistrationResult> AccountStrategy::RegisterAsync(Ref<IAuthenticator> authenticator, CancellationToken token) {
  // Each attempt makes a new request. The captured references stay valid because this coroutine's
  // frame outlives the awaited retries.
  auto attempt = [&](int) { return _api->RegisterAsync(_endpoints, authenticator->Token, token); };
  auto response = co_await Http::ExecuteWithRetries<RegistrationResponse>(_retries, attempt, token);
  co_return {response.LoginToken, response.FirstRegistration};
}

Task<RegistrationResult> ExternalRegistrationStrategy::RegisterAsync(Ref<IAuthenticator> authenticator,
                                                                     CancellationToken token) {
  auto response = co_await _api->RegisterWithExternalTokenAsync(authenticator->Token, token);
  _tokens->StoreInstallationToken(response.InstallationToken);
  co_return {response.LoginToken, false};
}

}  // namespace UserService
