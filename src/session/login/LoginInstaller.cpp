#include "common/regions/LanguageHelper.h"
#include "engine/device/Device.h"
#include "engine/device/Folders.h"
#include "net/user/ClientInfo.h"
#include "net/user/UserServiceInstaller.h"
#include "session/device/api/Attribution.h"
#include "session/login/FacadeControllers.h"
#include "session/login/GameUserService.h"
#include "session/login/LoginControllers.h"
#include "session/login/LoginEventSenders.h"
#include "session/login/LoginInstallers.h"
#include "session/login/LoginWatchdogController.h"
#include "session/login/UserSessionNotifier.h"
#include "session/login/api/ServicesStart.h"

namespace Common {
namespace {

/// The services know this client as their Android one, on whatever system it runs.
constexpr auto kLoginPlatform = Platform::Android;

Ref<UserService::ClientInfo> MakeClientInfo(InjectContext& context) {
  auto client = std::make_shared<UserService::ClientInfo>();
  client->Platform = kLoginPlatform;
  client->ClientVersion = Engine::Device().Facts.ApplicationVersion;
  client->BaseUrl = context.Resolve<ServerSideInfo>()->SelectedBaseUrl;
  client->MarketType = "googleplay";
  client->PlatformType = "android";
  client->ContainerType = "app";
  client->ClientLanguage = LanguageHelper::GetLanguageInISOFormat();
  return client;
}

/// Hands the attribution's id and link to the client, which reports them after each login.
class ClientInfoModifier : public IBootstrapInitialize {
 public:
  ClientInfoModifier(Ref<UserService::ClientInfo> client, Ref<Features::Device::QuillfenData> attribution)
      : _client(std::move(client)), _attribution(std::move(attribution)) {}

  Task<> Initialize() override {
    _client->FetchAppsflyerId = [attribution = _attribution](this auto) -> Task<std::string> {
      co_return attribution->AppsflyerId;
    };
    _links = _attribution->DeepLinkChanged.Subscribe(
        [this](const std::string& link) { _client->Link = {link, "DeepLink"}; });
    return {};
  }

 private:
  Ref<UserService::ClientInfo> _client;
  Ref<Features::Device::QuillfenData> _attribution;
  Subscription _links;
};

}  // namespace

void InstallLogin(Container& container) {
  container.Bind<UserService::ClientInfo>(MakeClientInfo).Single();
  UserService::InstallUserService(container, kLoginPlatform);
  UserService::InstallUserServiceDevice(container, kLoginPlatform, Engine::Folders::Persistent());

  container.Bind<DefaultClientTypeProvider>().As<IClientTypeProvider, IClientModuleTypeProvider>().Single();
  container.Bind<GameUserService>().As<IUserService, IUserServiceNotifier>().Single();
  container.Bind<UserSessionNotifier>().As<IUserSessionNotifier, IBootstrapInitialize>().Single();
  container.Bind<ClientInfoModifier>().As<IBootstrapInitialize>().Single();
  container.Bind<LoginEventSender>().As<ILoginEventSender, IBootstrapInitialize>().Single();
  container.Bind<ForceLinkEventSender>().As<IForceLinkEventSender>().Single();

  container.Bind<LoginControllerImplementation>().As<LoginController>();
  container.Bind<SaveUserDataControllerImplementation>().As<SaveUserDataController>();
  container.Bind<LoginRetryController>().Joins<ServicesStart>("Login");
  container.Bind<LoginWatchdogController>().Joins<ServicesStart>("LoginWatchdog");
  container.Bind<ZebAccountsConnectController>();
}

}  // namespace Common
