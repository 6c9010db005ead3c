#pragma once
#include "common/configurations/SegmentedConfigsRequestSender.h"
#include "common/configurations/SegmentedConfigsService.h"
#include "framework/controllers/Controller.h"

namespace Common {

/// Asks the server for the configurations whenever there is a reason to: a registration, a return to the game, another
/// user.
class SegmentedConfigsServiceController : public Controller<> {
 public:
  SegmentedConfigsServiceController(Ref<ISegmentedConfigsServiceRequestSender> requestSender, Ref<ILoginState> login,
                                    Ref<IRepository<UnsyncedData>> unsyncedData, Ref<ISegmentedConfigsService> service,
                                    Ref<IUserSessionNotifier> userNotifier)
      : _requestSender(std::move(requestSender)),
        _login(std::move(login)),
        _unsyncedData(std::move(unsyncedData)),
        _service(std::move(service)),
        _userNotifier(std::move(userNotifier)) {}

 protected:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> Running(CancellationToken token) override;

 private:
  Task<> SendRequest(CancellationToken token);
  void OnUserChanged(const std::string& userId);

  Ref<ISegmentedConfigsServiceRequestSender> _requestSender;
  Ref<ILoginState> _login;
  Ref<IRepository<UnsyncedData>> _unsyncedData;
  Ref<ISegmentedConfigsService> _service;
  Ref<IUserSessionNotifier> _userNotifier;
  std::string _userId;  // of the last request
};

}  // namespace Common
