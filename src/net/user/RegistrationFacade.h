#pragma once
#include <map>
#include <typeindex>

#include "net/user/IUserServiceFacade.h"
#include "net/user/UserServiceErrors.h"

namespace UserService {

struct RegistrationResult {
  std::string LoginToken;
  bool IsFirstRegistration = false;
};

struct IRegistrationStrategy {
  virtual ~IRegistrationStrategy() = default;
  virtual Task<RegistrationResult> RegisterAsync(Ref<IAuthenticator> authenticator, CancellationToken token) = 0;
};
struct IConnectStrategy {
  virtual ~IConnectStrategy() = default;
  virtual Task<> ConnectAsync(Ref<IAuthenticator> authenticator, CancellationToken token) = 0;
  virtual Task<ConnectEvaluationResult> EvaluateConnectAsync(Ref<IAuthenticator> authenticator,
                                                             CancellationToken token) = 0;
};
struct IForceLinkConnectStrategy {
  virtual ~IForceLinkConnectStrategy() = default;
  virtual Task<> ForceLinkConnectAsync(Ref<IAuthenticator> authenticator, CancellationToken token) = 0;
};
struct IDeleteAccountStrategy {
  virtual ~IDeleteAccountStrategy() = default;
  virtual Task<> DeleteAsync(Ref<IAuthenticator> authenticator, CancellationToken token) = 0;
};

/// The strategies of one action, by the exact class of the authenticator.
template <class TStrategy>
class StrategyTable {
 public:
  explicit StrategyTable(const char* action) : _action(action) {}

  /// Fails with InvalidOperation where the class has a strategy already.
  template <class TAuthenticator>
  void Set(Ref<TStrategy> strategy) {
    if (_strategies.try_emplace(typeid(TAuthenticator), std::move(strategy)).second) return;
    throw InvalidOperation(Subject(DottedName(TypeName<TAuthenticator>)) + " has been already registered");
  }

  /// Fails with NotSupportedException where it has none.
  TStrategy& For(const IAuthenticator& authenticator) const {
    auto found = _strategies.find(typeid(authenticator));
    if (found == _strategies.end()) throw NotSupportedException(Subject(authenticator.ToString()) + " not found");
    return *found->second;
  }

 private:
  std::string Subject(const std::string& kind) const {
    return _action + (" strategy for authorization method " + kind);
  }

  const char* _action;
  std::map<std::type_index, Ref<TStrategy>> _strategies;
};

/// Knows which calls serve each kind of credential. Filled once, when the client is put together.
struct RegistrationFacade {
  StrategyTable<IRegistrationStrategy> Registration{"Registration"};
  StrategyTable<IConnectStrategy> Connect{"Connect"};
  StrategyTable<IForceLinkConnectStrategy> ForceLink{"ForceLink connect"};
  StrategyTable<IDeleteAccountStrategy> DeleteAccount{"Delete account"};
};

}  // namespace UserService
