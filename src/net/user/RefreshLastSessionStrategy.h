#pragma once
#include "base/Log.h"
#include "net/user/LoginServiceApi.h"

namespace UserService {

/// Renews the stored session without a credential. Fails with LoginFailedException where only a full login helps, and
/// forgets a login that has become worthless.
class RefreshLastSessionStrategy : public Object {
 public:
  RefreshLastSessionStrategy(Ref<LoginServiceApi> api, Ref<ClientInfo> client,
                             Ref<IAuthorizationContextProvider> contexts)
      : _api(std::move(api)), _client(std::move(client)), _contexts(std::move(contexts)) {}

  Task<> RefreshAsync(CancellationToken token);
  /// Fails with LoginFailedException when the session is of another credential.
  Task<> RefreshAsync(Ref<IAuthenticator> authenticator, CancellationToken token);

 protected:
  using Context = IAuthorizationContextProvider::Context;

  virtual bool IsOfAnother(const AuthorizationContext& stored, const IAuthenticator& authenticator) const;
  virtual Task<> Renew(Context refreshed, CancellationToken token);
  virtual void Remove(const Context& refreshed);

  Ref<LoginServiceApi> _api;
  Ref<ClientInfo> _client;
  Ref<IAuthorizationContextProvider> _contexts;

 private:
  void Expire(const Context& refreshed);

  Ref<ILogger> _logger = GetLogger<RefreshLastSessionStrategy>();
};

/// The refresh token travels as a cookie.
class WebRefreshLastSessionStrategy : public RefreshLastSessionStrategy {
 public:
  using RefreshLastSessionStrategy::RefreshLastSessionStrategy;

 private:
  bool IsOfAnother(const AuthorizationContext& stored, const IAuthenticator& authenticator) const override {
    return stored.AuthenticatorHash && RefreshLastSessionStrategy::IsOfAnother(stored, authenticator);
  }
  Task<> Renew(Context refreshed, CancellationToken token) override;
  void Remove(const Context&) override { _contexts->RemoveContext(); }
};

}  // namespace UserService
