#pragma once
#include "common/configurations/SegmentedConfigsRequestSender.h"
#include "common/configurations/SegmentedConfigsService.h"
#include "common/player/queries/UserQueries.h"
#include "framework/controllers/Controller.h"

namespace Common {

/// Asks the server for the configurations whenever there is a reason to: a registration, a return to the game, another
/// user.
class SegmentedConfigsServiceController : public Controller<> {
 public:
  struct Needs {
    Ref<ISegmentedConfigsServiceRequestSender> RequestSender;
    Ref<ILoginState> Login;
    Ref<IRepository<UnsyncedData>> Unsynced;
    Ref<ISegmentedConfigsService> Service;
    Ref<IUserSessionNotifier> UserNotifier;
  };
  explicit SegmentedConfigsServiceController(Needs needs) : _use(std::move(needs)) {}

 protected:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> Running(CancellationToken token) override;

 private:
  bool MayAsk() const { return _use.Login->IsLoggedIn() && IsPlayerDataOfUser(*_use.Unsynced->Get()); }
  Task<> SendRequest(CancellationToken token);
  void OnUserChanged(const std::string& userId);

  Needs _use;
  std::string _userId;  // of the last request or sign-in
};

}  // namespace Common
