/*
 * Logs in as a guest over HTTP, keeps the session token in memory only, and starts the controllers
 * of the session. The start controller runs boot time and configurations at once, then asks the
 * login for a token until one is held, and only then runs the two level cost controllers. A login
 * stores its ids in the device data before it tells subscribers of the new user and session.
 */
#include "app/standins/InterimLogin.h"

#include "base/SharedTask.h"
#include "common/configurations/SegmentedConfigsServiceController.h"
#include "common/session/IAuthorizationFacade.h"
#include "map/level-start/api/LevelCostLoaders.h"
#include "net/http/ApiServiceBase.h"
#include "net/platform/UpdateBootTimeController.h"
#include "session/login/api/SessionDoors.h"

namespace Common {
namespace {
using Features::Map::Data::LevelCost::GladeLevelCostController;
using Features::Map::Data::LevelCost::ProgressLevelCostController;

class InterimLogin : public Http::ApiServiceBase,
                     public ILoginState,
                     public IUserSessionNotifier,
                     public IAuthorizationFacade {
 public:
  InterimLogin(Ref<ServerSideInfo> server, Ref<Http::IHttpService> http, Ref<IRepository<UnsyncedData>> device)
      : ApiServiceBase(server->SelectedBaseUrl, std::move(http)), _device(std::move(device)) {}

  bool IsLoggedIn() const override { return !_token.empty(); }
  std::string HeldSessionToken() const override { return _token; }
  Task<std::string> GetSessionTokenAsync() override {
    // As this is a coroutine, the error reaches the caller through the task when it is awaited,
    // not at the call itself.
    if (!IsLoggedIn()) throw InvalidOperation("Authentication is required.");
    co_return _token;
  }
  Task<std::string> RefreshSessionTokenAsync() override {
    // Callers that come while a login is under way share its task, so that two logins don't run
    // side by side. Once that task is done, the next call starts a new one.
    if (!_renewal || _renewal->IsDone()) _renewal.emplace(LogIn());
    co_return co_await *_renewal;
  }

 private:
  Task<std::string> LogIn() {
    auto login = co_await Send<std::map<std::string, std::string>>(
        {Http::HttpMethod::Post, CompleteUrl("interim-login/guest")}, {});
    // The exchange hands back the token held before. On the first login that is empty, so both the
    // user and the session are announced; a later one, say from "a" to "b", announces only the
    // session.
    bool isFirst = std::exchange(_token, login["sessionToken"]).empty();
    Update(*_device, [&](UnsyncedData& device) {
      device.UserID = login["userId"];
      device.SessionID = login["sessionId"];
    });
    if (isFirst) UserChanged(login["userId"]);
    SessionChanged(login["sessionId"]);
    co_return _token;
  }

  Ref<IRepository<UnsyncedData>> _device;
  std::string _token;
  std::optional<SharedTask<std::string>> _renewal;
};

class InterimServicesStart : public ServicesInitializeController {
 public:
  struct Needs {
    Ref<IAuthorizationFacade> Login;
    Factory<UpdateBootTimeController> BootTime;
    Factory<SegmentedConfigsServiceController> Configurations;
    Factory<ProgressLevelCostController> ProgressCosts;
    Factory<GladeLevelCostController> GladeCosts;
  };
  explicit InterimServicesStart(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<> Running(CancellationToken token) override {
    constexpr double kPauseBetweenTries = 5;
    Children().Run(_use.BootTime, {}, {.Token = token}).Forget();
    Children().Run(_use.Configurations, {}, {.Token = token}).Forget();
    while (_use.Login->HeldSessionToken().empty()) {
      try {
        co_await _use.Login->RefreshSessionTokenAsync();
        // Goes back to the loop's condition without the pause, which is meant for failed tries.
        continue;
      } catch (const Error&) {  // tried again below
      }
      // The pause stands after the handler because C++ allows no co_await inside a catch block.
      co_await Delay(kPauseBetweenTries, token);
    }
    // The login takes no cancellation token, so a cancel that came while it ran is noticed here,
    // before the cost controllers start.
    token.ThrowIfCancelled();
    Children().Run(_use.ProgressCosts, {}, {.Token = token}).Forget();
    Children().Run(_use.GladeCosts, {}, {.Token = token}).Forget();
  }

  Needs _use;
};
}  // namespace

void InstallInterimLogin(Container& container) {
  // One instance serves the three contracts, so the token that a login sets is the one that the
  // others read.
  container.Bind<InterimLogin>().As<ILoginState, IUserSessionNotifier, IAuthorizationFacade>().Single().Fallback();
  container.Bind<InterimServicesStart>().As<ServicesInitializeController>().Fallback();
}

}  // namespace Common
