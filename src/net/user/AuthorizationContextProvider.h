#pragma once
#include "common/session/Session.h"
#include "net/user/DeviceIdentity.h"
#include "net/user/IAuthorizationContextProvider.h"

namespace UserService {

/// The part of both providers that doesn't depend on where the record lies.
class AuthorizationContextProviderBase : public IAuthorizationContextProvider, public Common::ILoginState {
 public:
  static constexpr const char* kStorageKey = "UserService.AuthorizationContext";

  bool IsLoggedIn() const final { return IsLoggedIn(false); }
  bool IsLoggedIn(bool validateSessionToken) const final { return _held && HasSession(*_held, validateSessionToken); }
  bool IsLoggedIn(const IAuthenticator& authenticator, bool validateSessionToken) const final;

  Context AuthorizationContext() final;
  void CreateContext(UserService::AuthorizationContext context) final;
  void ResetSessionToken() final;
  void RemoveContext() final;
  bool TryUpdateContext(const Context& comparand, Token sessionToken, Token refreshToken,
                        OptionalText userReferenceId) final;
  bool TryRemoveContext(const Context& comparand) final;

 protected:
  virtual bool HasSession(const UserService::AuthorizationContext& context, bool validateSessionToken) const = 0;
  virtual std::optional<std::string> Read() = 0;
  virtual void Write(const std::string& text) = 0;
  virtual void Remove() = 0;
  /// Called after a record was read and understood.
  virtual void OnLoaded() {}
  void Store();

 private:
  Ref<UserService::AuthorizationContext> _held;  // none before it is loaded
  Ref<ILogger> _logger = GetLogger<IAuthorizationContextProvider>();
};

/// Keeps the login in the secure storage, and moves it there from the plain file of former versions.
class AuthorizationContextProvider : public AuthorizationContextProviderBase {
 public:
  AuthorizationContextProvider(PlainStorage plain, Ref<ISecureStorage> secure)
      : _plain(std::move(plain)), _secure(std::move(secure)) {}

 private:
  bool HasSession(const UserService::AuthorizationContext& context, bool validateSessionToken) const override;
  std::optional<std::string> Read() override;
  void Write(const std::string& text) override;
  void Remove() override;
  void OnLoaded() override;

  Ref<Common::IPersistentStorage> _plain;
  Ref<ISecureStorage> _secure;
  bool _wasPlain = false;
};

/// The tokens are cookies, so the record holds only who is logged in.
class WebAuthorizationContextProvider : public AuthorizationContextProviderBase {
 public:
  explicit WebAuthorizationContextProvider(PlainStorage plain) : _plain(std::move(plain)) {}

 private:
  bool HasSession(const UserService::AuthorizationContext& context, bool) const override {
    return context.AuthenticatorHash && !context.ClientType.value_or("").empty();
  }
  std::optional<std::string> Read() override { return _plain->Read(kStorageKey); }
  void Write(const std::string& text) override { _plain->Write(kStorageKey, text); }
  void Remove() override { _plain->RemoveData(kStorageKey); }

  Ref<Common::IPersistentStorage> _plain;
};

}  // namespace UserService
