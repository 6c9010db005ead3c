/*
 * Binds the client's parts into a container and decides by platform which credentials can be used
 * and how the session is held. The web gets a session by cookie and no guest credentials; the
 * other platforms get a session by token and both guests and accounts. InstallUserServiceDevice
 * adds the device's facts and the storages that the rest builds on. Both functions have to run
 * before the facade is resolved, in either order.
 */
#include "net/user/UserServiceInstaller.h"

#include "engine/app/Lifecycle.h"
#include "engine/device/Preferences.h"
#include "net/user/AuthorizationContextProvider.h"
#include "net/user/DeviceInfoProviders.h"
#include "net/user/RegistrationStrategies.h"
#include "net/user/SecureStorage.h"
#include "net/user/UserServiceFacade.h"

namespace UserService {
namespace {

using namespace Authenticators;

// Publishes each pause and resumption of the app as an event. The subscription is a member, so it
// lasts as long as the monitor.
class AppStateTessalineMonitor {
  Subscription _paused = Engine::Lifecycle::Current().PauseChanged.Subscribe([](bool isPaused) {
    isPaused ? Http::TessalineManager::Publish(ApplicationPaused())
             : Http::TessalineManager::Publish(ApplicationResumed());
  });
};

// Enters the guest credentials, keyed by their type. A type without an entry in a map can't take
// that flow: InstallationTokenOrDeviceId has none for ForceLink, and InstallationToken has none
// for DeleteAccount.
void SetGuestStrategies(RegistrationFacade& strategies, InjectContext& context) {
  auto device = context.Resolve<StandaloneStrategy>();
  strategies.Registration.Set<StandaloneUserAuthenticator>(device);
  strategies.ForceLink.Set<StandaloneUserAuthenticator>(device);
  strategies.DeleteAccount.Set<StandaloneUserAuthenticator>(device);

  strategies.Registration.Set<InstallationTokenOrDeviceId>(context.Resolve<InstallationTokenOrDeviceIdStrategy>());
  // Registering with this credential has a strategy of its own, but deleting goes through the same
  // device strategy as StandaloneUserAuthenticator.
  strategies.DeleteAccount.Set<InstallationTokenOrDeviceId>(device);

  auto installation = context.Resolve<InstallationTokenRegistrationStrategy>();
  strategies.Registration.Set<InstallationToken>(installation);
  strategies.ForceLink.Set<InstallationToken>(installation);
}

// Gives one account type its strategy for registering and connecting. There is no entry for
// DeleteAccount, so a deletion with such a credential ends in NotSupportedException.
template <class TAuthenticator>
void SetAccountStrategy(RegistrationFacade& strategies, InjectContext& context, const AccountEndpoints& endpoints,
                        Http::RetryPolicy retries = {}) {
  // Made here and not by the container, because each account type needs its own endpoints and
  // retries. The API behind them is a single instance that they share.
  auto strategy = std::make_shared<AccountStrategy>(context.Resolve<AccountRegistrationServiceApi>(), endpoints,
                                                    std::move(retries));
  strategies.Registration.Set<TAuthenticator>(strategy);
  strategies.Connect.Set<TAuthenticator>(strategy);
}

// The game offers no one-connect; a host that does sets an AccountStrategy for it.
Ref<RegistrationFacade> MakeStrategies(InjectContext& context, Platform platform) {
  auto strategies = std::make_shared<RegistrationFacade>();
  // Without these entries a guest's login on the web fails with NotSupportedException.
  if (platform != Platform::Web) SetGuestStrategies(*strategies, context);
  // Set for registration only; the facade connects external tokens and ids through methods of
  // their own.
  strategies->Registration.Set<ExternalToken>(context.Resolve<ExternalRegistrationStrategy>());
  SetAccountStrategy<GoogleIdToken>(*strategies, context, AccountEndpoints::Google);
  SetAccountStrategy<AppleIdToken>(*strategies, context, AccountEndpoints::Apple);
  // The one account type with retries: a registration refused with code 20100 is sent a second
  // time, one refused with 20101 isn't.
  SetAccountStrategy<FacebookAccessToken>(*strategies, context, AccountEndpoints::FacebookAccessToken,
                                          AccountStrategy::FacebookRetries());
  SetAccountStrategy<FacebookSignedRequest>(*strategies, context, AccountEndpoints::FacebookSignedRequest);
  SetAccountStrategy<FacebookLimitedLoginToken>(*strategies, context, AccountEndpoints::FacebookLimitedLogin);
  return strategies;
}

template <class... T>
void BindSingles(Container& container) {
  (container.Bind<T>().Single(), ...);
}

// One provider answers for both interfaces, so whoever asks for the login state sees the same
// context that the facade changes.
void BindTokenSession(Container& container) {
  container.Bind<AuthorizationContextProvider>().As<IAuthorizationContextProvider, Common::ILoginState>().Single();
  container.Bind<AuthorizationFacade>().As<Common::IAuthorizationFacade>().Single();
  BindSingles<RefreshLastSessionStrategy, LoginOverRegistrationStrategy>(container);
}

// The web classes are bound under the names of the token session's strategies, so the facade gets
// them through the same Needs.
void BindCookieSession(Container& container) {
  container.Bind<WebAuthorizationContextProvider>().As<IAuthorizationContextProvider, Common::ILoginState>().Single();
  container.Bind<WebAuthorizationFacade>().As<Common::IAuthorizationFacade>().Single();
  container.Bind<WebRefreshLastSessionStrategy>().As<RefreshLastSessionStrategy>().Single();
  container.Bind<WebLoginOverRegistrationStrategy>().As<LoginOverRegistrationStrategy>().Single();
  // A host's own "authorized" service has to be a fallback, as in the tests, for this one to take
  // its place.
  container.Bind<WebAuthorizedHttpServiceDecorator>().As<Http::IHttpService>().Id("authorized").Single();
}

}  // namespace

void InstallUserService(Container& container, Platform platform) {
  BindSingles<LoginServiceApi, ConsentServiceApi, UserInfoServiceApi, InstallationTrackingServiceApi,
              MobileUserRegistrationServiceApi, InstallationTokenUserRegistrationServiceApi,
              AccountRegistrationServiceApi, ExternalUserRegistrationApiService>(container);
  BindSingles<StandaloneStrategy, InstallationTokenRegistrationStrategy, InstallationTokenOrDeviceIdStrategy,
              ExternalRegistrationStrategy>(container);
  BindSingles<DeviceGuidProvider, AuthenticationContextProvider, TrackLoginStrategy>(container);
  // The lambda copies the platform, because it may run after this function has returned.
  container.Bind<RegistrationFacade>([platform](InjectContext& context) { return MakeStrategies(context, platform); })
      .Single();
  container.Bind<InstallationTokenProvider>().As<IInstallationTokenProvider>().Single();
  container.Bind<DefaultInstallationTrackingObserver>().As<IInstallationTrackingObserver>().Single();
  container.Bind<UserServiceFacade>().As<IUserServiceFacade>().Single();
  platform == Platform::Web ? BindCookieSession(container) : BindTokenSession(container);
}

void InstallUserServiceDevice(Container& container, Platform platform, const std::filesystem::path& folder) {
  // Comes before the bindings below, so an unsupported platform such as Ios throws while the
  // container is still unchanged.
  switch (platform) {
    case Platform::Android: container.Bind<DeviceInfoProvider>().As<IDeviceInfoProvider>().Single(); break;
    case Platform::Uwp: container.Bind<WindowsDeviceInfoProvider>().As<IDeviceInfoProvider>().Single(); break;
    case Platform::Web: container.Bind<WebDeviceInfoProvider>().As<IDeviceInfoProvider>().Single(); break;
    default: throw InvalidOperation("Unsupported platform: " + ToText(platform));
  }
  container.Bind(std::make_shared<Common::FilePersistentStorage>(folder))
      .As<Common::IPersistentStorage>()
      .Id("user-service");
  // The values lie in the preferences and their key in a file of the folder; a restart needs both
  // to read them.
  container.Bind(std::make_shared<SecureStorage>(Engine::Preferences::Current(), folder / "SecureStorage.key"))
      .As<ISecureStorage>();
  // Bound as a finished object, so it listens from now on without anyone resolving it.
  container.Bind(std::make_shared<AppStateTessalineMonitor>());
}

}  // namespace UserService
