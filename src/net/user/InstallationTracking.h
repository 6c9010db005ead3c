#pragma once
#include "net/user/DeviceIdentity.h"
#include "net/user/IAuthorizationContextProvider.h"
#include "net/user/UserServiceApiBase.h"

namespace UserService {

class InstallationTrackingServiceApi : public UserServiceApiBase {
 public:
  using UserServiceApiBase::UserServiceApiBase;

  /// Calls the endpoint of the client's platform.
  Task<> TrackLoginAsync(const std::string& body, CancellationToken token);
};

struct IInstallationTrackingObserver {
  virtual ~IInstallationTrackingObserver() = default;
  virtual void OnSuccess() = 0;
  virtual void OnException(const std::exception_ptr& failure) = 0;
};

/// Logs the failure; only as a warning where the services weren't reached.
struct DefaultInstallationTrackingObserver : IInstallationTrackingObserver {
  void OnSuccess() override {}
  void OnException(const std::exception_ptr& failure) override;
};

/// Reports the installation and its device after each new session.
class TrackLoginStrategy : public Object {
 public:
  struct Needs {
    Ref<InstallationTrackingServiceApi> Api;
    Ref<ClientInfo> Client;
    Ref<IAuthorizationContextProvider> Contexts;
    Ref<AuthenticationContextProvider> Device;
    Ref<IInstallationTrackingObserver> Observer;
  };
  explicit TrackLoginStrategy(Needs needs) : _use(std::move(needs)) {}

  /// Its outcome goes to the observer alone.
  Task<> TrackLoginAsync(CancellationToken token);
  bool IsUnderWay() const { return _reports > 0; }

 private:
  Task<std::string> MakeBody();

  Needs _use;
  int _reports = 0;
};

}  // namespace UserService
