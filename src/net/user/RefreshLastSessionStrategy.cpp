#include "net/user/RefreshLastSessionStrategy.h"

namespace UserService {

bool RefreshLastSessionStrategy::IsOfAnother(const AuthorizationContext& stored,
                                             const IAuthenticator& authenticator) const {
  return stored.AuthenticatorHash != authenticator.GetPersistentHash();
}

Task<> RefreshLastSessionStrategy::RefreshAsync(Ref<IAuthenticator> authenticator, CancellationToken token) {
  if (IsOfAnother(*_contexts->AuthorizationContext(), *authenticator)) {
    throw LoginFailedException("Refresh_token corresponds to another user authenticator");
  }
  co_await RefreshAsync(token);
}

Task<> RefreshLastSessionStrategy::RefreshAsync(CancellationToken token) {
  auto refreshed = _contexts->AuthorizationContext();
  try {
    co_await Renew(refreshed, token);
  } catch (const TokenException&) {
    Remove(refreshed);
    _logger->Information("Invalid refresh_token.");
    throw LoginFailedException("Refresh_token validation on backend failed", std::current_exception());
  } catch (const UserIsBannedException&) {
    Remove(refreshed);
    _logger->Information("User is banned.");
    throw;
  } catch (const UserIsDeletedException&) {
    Expire(refreshed);
    throw;
  } catch (const UserIsSelfExcludedException&) {
    Expire(refreshed);
    throw;
  }
}

Task<> RefreshLastSessionStrategy::Renew(Context refreshed, CancellationToken token) {
  Http::TessalineManager::Publish(SessionTokenRefreshCalledEvent(refreshed->AuthenticatorHash));
  auto& refreshToken = refreshed->RefreshToken;
  if (!refreshToken || refreshToken->Value.empty())
    throw LoginFailedException("There is no RefreshToken found. Login required.");
  if (!refreshToken->IsValid()) {
    Remove(refreshed);
    _logger->Information("RefreshToken is expired and removed from storage");
    throw LoginFailedException("RefreshToken is expired. Login required.");
  }

  auto login = co_await _api->RefreshAsync(refreshToken->Value, _client->ToParameters(refreshed->ClientType), token);
  if (_contexts->TryUpdateContext(refreshed, login.SessionToken, login.RefreshToken, login.UserReferenceId)) co_return;

  constexpr auto kOvertaken = "Refresh operation has been cancelled by Login/Logout";
  Http::TessalineManager::Publish(SessionTokenRefreshAbortedEvent(
      refreshed->AuthenticatorHash, _contexts->AuthorizationContext()->AuthenticatorHash));
  _logger->Warning(kOvertaken);
  if (!_contexts->IsLoggedIn(false)) throw LoginFailedException(kOvertaken);
}

void RefreshLastSessionStrategy::Remove(const Context& refreshed) {
  if (!_contexts->TryRemoveContext(refreshed))
    _logger->Warning("Refresh operation conflicted with Login/Logout operation.");
}

/// The login that follows is refused too, and tells the game why.
void RefreshLastSessionStrategy::Expire(const Context& refreshed) {
  if (_contexts->AuthorizationContext() == refreshed) _contexts->ResetSessionToken();
}

Task<> WebRefreshLastSessionStrategy::Renew(Context refreshed, CancellationToken token) {
  if (refreshed->ClientType.value_or("").empty())
    throw LoginFailedException("There is no user for refresh found. Login required.");
  co_await _api->RefreshWebAsync(_client->ToParameters(refreshed->ClientType), token);
  _contexts->CreateContext({refreshed->AuthenticatorHash, refreshed->ClientType});
}

}  // namespace UserService
