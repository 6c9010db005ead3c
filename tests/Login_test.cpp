// Seconds: 120
// Also on a slow network
#include <doctest/doctest.h>

#include "AccountPlayer.h"
#include "SupportPlayer.h"
#include "app/root/GameSessionController.h"
#include "base/Files.h"
#include "base/LogCapture.h"
#include "common/analytics/IAnalyticsStream.h"
#include "common/configurations/SegmentedConfigsRequestSender.h"
#include "common/player/records/UnsyncedData.h"
#include "common/player/repositories/IRepository.h"
#include "common/player/repositories/RuntimeData.h"
#include "common/session/IAuthorizationFacade.h"
#include "common/session/Session.h"
#include "localservices/Users.h"
#include "map/scene/canvas/MapCanvas.h"
#include "net/user/IAuthorizationContextProvider.h"
#include "net/user/ISecureStorage.h"
#include "session/login/FacadeControllers.h"
#include "session/login/api/LoginEvents.h"
#include "session/login/api/Session.h"
#include "session/push/MessagingService.h"

using namespace Common;

namespace {
constexpr auto kRegistration = "mobile-user-registration-service/migration";
constexpr auto kInstallation = "installation-id-user-registration-service/public/v1/registration";
constexpr auto kSupportLogs = "brm-support-service/unauthenticated/logs";
constexpr auto kLogin = "login-service/v2/login", kRefresh = "login-service/v2/refresh";

UnsyncedData& DeviceOf(GameTest& game) { return *game.Resolve<IRepository<UnsyncedData>>()->Get(); }
PlayerData& PlayerOf(GameTest& game) { return *game.Resolve<IRepository<PlayerData>>()->Get(); }
bool IsLoggedIn(GameTest& game) { return game.Resolve<ILoginState>()->IsLoggedIn(); }

/// The calls that open a session, in their order: "device login".
std::string LoginCalls(GameTest& game) {
  const std::pair<const char*, const char*> names[] = {
      {kRegistration, "device"}, {kInstallation, "installation"}, {kLogin, "login"}, {kRefresh, "refresh"}};
  std::string calls;
  for (auto& call : game.Services.Noted().Calls) {
    for (auto [path, name] : names) {
      if (call.contains(path)) calls += (calls.empty() ? "" : " ") + std::string(name);
    }
  }
  return calls;
}

Fault Refusal(const char* path, const std::string& code, int count = 1) {
  return {.Path = path, .Count = count, .Status = 400, .Body = R"({"code":")" + code + R"("})"};
}

/// Touches a text all over. Returns the addresses that this has opened.
std::set<std::string> TapAllOver(GameTest& game, std::string_view path) {
  std::set<std::string> opened;
  auto former = std::exchange(Engine::Device().Open, [&](const std::string& address) {
    opened.insert(address);
    return true;
  });
  auto& text = *game.Find(path);
  auto& camera = *game.Resolve<Features::Map::Views::MapCanvas>()->UICamera();
  for (int x = -400; x <= 400; x += 200) {
    for (int y = -60; y <= 60; y += 30) {
      game.Input.Tap(
          Engine::vec2(camera.WorldToScreen(text.WorldPosition() + Engine::vec3(x, y, 0) * text.WorldScale())));
      game.Play(0.03);
    }
  }
  Engine::Device().Open = former;
  return opened;
}
}  // namespace

TEST_CASE("a new player accepts the privacy policy, is logged in as a guest and isn't asked again") {
  TestFolder folder;
  {
    GameTest game(folder.Path);
    game.AskForPrivacyPolicy();
    game.Play(5);
    game.WritePictures("privacy");
    game.Input.KeyDown(Engine::Key::Back);
    CHECK(TapAllOver(game, "PrivacyPolicyInitialPopup/Window/InfoText1").size() == 2);
    for (auto& call : game.Services.Noted().Calls) CHECK(call.contains("/non-authenticated/events/"));
    TapAllOver(game, "PrivacyPolicyInitialPopup/Window/InfoText2");
    CHECK(game.Services.Noted().CountCalls(kSupportLogs) >= 2);
    CHECK(LoginCalls(game).empty());

    game.Tap("PrivacyPolicyInitialPopup/Window/_acceptButton");
    game.Tap("PrivacyPolicyInitialPopup/Window/_acceptButton");
    game.Play(3);
    CHECK(!game.Find("PrivacyPolicyInitialPopup"));
    CHECK(LoginCalls(game) == "device login");
    CHECK(DeviceOf(game).ActiveCredentialTypes == std::vector<std::string>{"deviceId"});
    auto& noted = game.Services.Noted();
    CHECK(noted.CountCalls("track/android") == 1);
    CHECK(!game.Resolve<IRepository<RuntimeData>>()->Get()->IsUnderLoginFlow);
    for (auto* type : {"gdpr_show", "gdpr_accepted", "zeb_login_disabled", "zeb_login_error", "zeb_login_success"}) {
      INFO(std::string(type));
      REQUIRE(noted.EventsOf(type).size() == 1);
    }
    CHECK(noted.EventsOf("zeb_login_started").empty());
    CHECK(noted.EventsOf("zeb_login_error")[0].Json.contains("SERVER_RETRY_LIMIT_REACHED"));
    CHECK(noted.EventsOf("zeb_login_success")[0].UserId == DeviceOf(game).UserID);
  }
  GameTest game(folder.Path);
  game.AskForPrivacyPolicy();
  game.Play(5);
  CHECK(!game.Find("PrivacyPolicyInitialPopup"));
  CHECK(LoginCalls(game) == "refresh");
}

TEST_CASE("a newer policy is shown at the next visit of the map, and doesn't hold up the login") {
  TestFolder folder;
  {
    GameTest game(folder.Path);
    game.Services.Inside().Configurations["gdpr_version"] = [](auto&) {
      return std::vector<LocalServices::Variant>{{{{"value", 5}}}};
    };
    game.Play(5);
  }
  GameTest game(folder.Path);
  game.Services.Faults = {{.Path = "brm-segmented-configs", .Is = Fault::Kind::NoAnswer, .Count = Fault::kAlways}};
  game.Play(5);
  CHECK(IsLoggedIn(game));
  REQUIRE(game.Find("PrivacyPolicyUpdatedPopup"));
  game.WritePictures("privacy_updated");
  game.Tap("PrivacyPolicyUpdatedPopup/Window/_acceptButton");
  CHECK(PlayerOf(game).GDPRVersionAccepted == 5);
  CHECK(game.Resolve<IPrivacyPolicyFacade>()->PrivacyPolicyState() == PrivacyPolicyState::Accepted);
}

TEST_CASE("whatever has happened since the last run, the player keeps the progress and is logged in") {
  using Path = std::filesystem::path;
  struct Story {
    const char* Name;
    void (*Between)(const Path&);
    std::function<void(GameTest&)> AtStart;
    const char* Calls;
    size_t Errors = 0;
    bool IsSameUser = true;
  };
  auto loseDatabase = [](const Path& data) { remove_all(data / "services"); };
  const Story stories[] = {
      {"a restart", {}, {}, "refresh"},
      {"the refresh token has expired", {}, [](GameTest& game) { game.Services.Skip(91); }, "installation login"},
      {"the services have lost their database", loseDatabase, {}, "refresh installation device login", 1},
      {"the database is lost, and others have registered since", loseDatabase,
       [](GameTest& game) { game.Services.Inside().Store.Set("last user", 2'000'000); },
       "refresh installation device login", 1, false},
      {"the answer to the renewal is lost",
       {},
       [](GameTest& game) { game.Services.Faults = {{.Path = kRefresh, .Is = Fault::Kind::AnswerLost}}; },
       "refresh refresh"},
      {"the installation's user is unknown",
       {},
       [](GameTest& game) {
         game.Services.Faults = {Refusal(kRefresh, "10104"), Refusal(kInstallation, "user_does_not_exist")};
       },
       "refresh installation device login"},
      {"the installation service is broken",
       {},
       [](GameTest& game) {
         game.Services.Faults = {Refusal(kRefresh, "10101"), Refusal(kInstallation, "unhandled_error", 9)};
       },
       "refresh installation installation device login"},
      {"the key of the secure storage is damaged",
       [](const Path& data) { Files::Replace(data / "files/SecureStorage.key", "x"); },
       {},
       "device login"},
  };
  TestFolder first;
  std::string userId;
  std::int64_t credits = 0;
  {
    AccountPlayer game(first.Path, {.Level = 12});
    game.Settle();
    game.Earn(123);
    userId = DeviceOf(game).UserID;
    credits = PlayerOf(game).Credits;
  }
  for (auto& story : stories) {
    INFO(std::string(story.Name));
    TestFolder folder;
    copy(first.Path, folder.Path, std::filesystem::copy_options::recursive);
    if (story.Between) story.Between(folder.Path);
    LogCapture log;
    AccountPlayer game(folder.Path);
    if (story.AtStart) story.AtStart(game);
    game.Play(5);
    CHECK(IsLoggedIn(game));
    auto calls = LoginCalls(game);
    // Services that learn the player's level anew let the token expire, so renewals may follow the login.
    while (calls.ends_with(" refresh") && story.Between == +loseDatabase) calls.erase(calls.rfind(' '));
    CHECK(calls == story.Calls);
    CHECK((DeviceOf(game).UserID == userId) == story.IsSameUser);
    CHECK(!DeviceOf(game).IsUserDeleted);
    CHECK(PlayerOf(game).Credits == credits);
    CHECK(game.LatestLevel() == 12);
    CHECK(game.IsOnMap());
    int uploads = game.Uploads();
    game.Earn(1);
    game.PlayUntil("the upload", [&] {
      game.Save();  // while a session begins, a change waits for the next save
      return game.Uploads() > uploads;
    });
    CHECK(log.Lines(LogLevel::Error).size() == story.Errors);
  }
}

TEST_CASE("a first login that breaks off at any step makes one user, and the progress reaches the services") {
  for (auto* step : {kRegistration, kLogin, "login-service/me"}) {
    for (bool isKilled : {false, true}) {
      INFO(std::string(step), isKilled ? ", killed" : "");
      TestFolder folder, killed;
      std::optional<AccountPlayer> game(std::in_place, folder.Path, LocalServices::Options{.Level = 12});
      game->Services.Faults = {{.Path = step, .Is = Fault::Kind::AnswerLost, .Count = isKilled ? Fault::kAlways : 1}};
      game->Settle();
      if (isKilled) {
        CopyAsKilled(folder, killed);
        game.emplace(killed.Path);
        game->Settle();
      }
      game->Earn(1);
      CHECK(game->Device().UserID == "1000001");
      CHECK(game->LatestLevel() == 12);
      CHECK(game->Uploads() > 0);
    }
  }
}

TEST_CASE("a session is renewed when it has expired, opened anew when it was lost, and its tokens stay secret") {
  TestFolder folder;
  LogCapture log;
  GameTest game(folder.Path);
  std::set<std::string> secrets;
  auto playOn = [&] {
    game.Play(0.1);  // the game notices the time that has passed
    game.Resolve<IAnalyticsStream>()->SendAuthorized({"probe", {}});
    game.Resolve<IAnalyticsStream>()->Flush();
    game.Play(3);
    REQUIRE(IsLoggedIn(game));
    auto context = game.Resolve<UserService::IAuthorizationContextProvider>()->AuthorizationContext();
    secrets.insert({context->SessionToken->Value, context->RefreshToken->Value,
                    *game.Resolve<UserService::IInstallationTokenProvider>()->GetInstallationToken()});
  };
  game.Play(4);
  playOn();
  game.Services.Skip(0.5);
  playOn();
  CHECK(LoginCalls(game) == "device login refresh");
  game.Services.Skip(0.5);
  game.Services.Faults = {Refusal(kRefresh, "10104")};
  playOn();
  CHECK(LoginCalls(game) == "device login refresh refresh installation login");

  Workers::WaitUntilIdle();
  auto texts = log.Lines();
  for (auto& file : std::filesystem::recursive_directory_iterator(folder.Path / "files")) {
    if (file.is_regular_file()) texts.push_back(*Files::Read(file.path()));
  }
  for (auto& secret : secrets) CHECK(std::ranges::none_of(texts, [&](auto& text) { return text.contains(secret); }));
}

TEST_CASE("without a network the game is played, and the login follows when it comes back") {
  LevelPlayer game({.Faults = {"offline"}});
  game.Play(12);
  CHECK(!game.Find("SplashScreen"));
  CHECK(!IsLoggedIn(game));
  game.Services.IsReachable = true;
  game.Play(5);
  CHECK(IsLoggedIn(game));
}

TEST_CASE("a failing login is tried again after growing pauses, and at once after the background" *
          doctest::skip(std::getenv("SLOW_NETWORK") != nullptr)) {
  GameTest game;
  game.Services.Faults = {Refusal(kRegistration, "-186002", Fault::kAlways)};
  auto attempts = [&] { return game.Services.Noted().CountCalls(kRegistration); };
  while (!attempts()) game.Play(0.1);
  for (int expected = 2; double seconds : {1., 2., 5.}) {
    game.Play(seconds);
    CHECK(attempts() == expected++);
  }
  game.Services.Faults.clear();
  Engine::Lifecycle::Current().SetPaused(true);
  Engine::Lifecycle::Current().SetPaused(false);
  game.Play(1);
  CHECK(IsLoggedIn(game));
  CHECK(!DeviceOf(game).IsUserBanned);
}

TEST_CASE("a player who is kept out is marked with the reason, and learns the user's id") {
  for (auto [fault, reason] :
       {std::pair{"ban", UserBanReason::Ban}, {"self-exclusion", UserBanReason::SelfExclusion}}) {
    GameTest game({.Faults = {fault}});
    game.Play(4);
    CHECK(!IsLoggedIn(game));
    CHECK(DeviceOf(game).IsUserBanned);
    CHECK(DeviceOf(game).UserBanReason == reason);
    CHECK(!DeviceOf(game).UserID.empty());
  }
}

TEST_CASE("a user whom the services delete is marked with the next call, and no login is tried any more") {
  GameTest game;
  game.Play(4);
  LocalServices::Users(game.Services.Inside()).Delete(DeviceOf(game).UserID);
  game.Resolve<IAnalyticsStream>()->SendAuthorized({"probe", {}});
  game.Resolve<IAnalyticsStream>()->Flush();
  game.Play(5);
  CHECK(DeviceOf(game).IsUserDeleted);
  CHECK(LoginCalls(game) == "device login refresh refresh");
}

TEST_CASE("the popup of a failed login comes back after a restart, and holds the login until it is closed") {
  TestFolder folder;
  {
    GameTest game(folder.Path, {.Level = 12});
    game.Play(4);
    Update(*game.Resolve<IRepository<UnsyncedData>>(),
           [](auto& device) { device.IsLoginFailed = device.IsLoginBlocked = true; });
  }
  SupportPlayer game(folder.Path, {});
  game.Play(5);
  game.WritePictures("login_failed");
  game.Tap("LoginFailedPopup/Window/_supportButton");
  game.Play(0.5);
  game.Tap("Alert/Window/Buttons/Cancel");
  game.Play(0.5);
  CHECK(!IsLoggedIn(game));
  size_t forms = 0;
  SUBCASE("by its button, tapped twice") {
    game.Tap("LoginFailedPopup/Window/_continueButton");
    game.Tap("LoginFailedPopup/Window/_continueButton");
  }
  SUBCASE("by the back key") { game.PressBack(); }
  SUBCASE("by writing to the support") {
    game.Tap("LoginFailedPopup/Window/_supportButton");
    game.Tap("LoginFailedPopup/Window/_supportButton");
    game.Answer("OK");
    CHECK(game.Services.Noted().CountCalls(kSupportLogs) == 2);
    forms = 1;
  }
  game.Play(3);
  CHECK(game.Opened.size() == forms);
  CHECK(game.IsOnMap());
  CHECK(!game.Find("LoginFailedPopup"));
  CHECK(!DeviceOf(game).IsLoginFailed);
  CHECK(IsLoggedIn(game));
}

TEST_CASE("a game that begins anew starts its services again, and reports everything once") {
  LevelPlayer game({.Level = 20});
  game.PlayUntil("a badge", [&] { return game.Shows("WinStreakBadge"); });
  auto clientSession = DeviceOf(game).ClientSessionID;
  RootController::Instance()->Children().Controllers().front()->BubbleEvent(RestartGameRequest());
  game.Play(0.3);
  CHECK(game.Shows("SplashScreen"));
  game.Play(8);
  CHECK(!game.Shows("SplashScreen"));
  CHECK(game.Shows("WinStreakBadge"));
  CHECK(DeviceOf(game).ClientSessionID != clientSession);
  auto pushes = game.Resolve<Common::Messaging::MessagingService>();
  game.PlayUntil("the push line", [&] { return pushes->IsConnected(); }, 180);  // its flag may come with a later call
  auto requests = game.Resolve<ISegmentedConfigsServiceRequestResultsNotifier>();
  auto countReports = [&] {
    game.Resolve<IAnalyticsStream>()->Flush();
    game.Play(1);
    return game.Services.Noted().EventsOf("segmented_config_started").size();
  };
  auto reports = countReports();
  requests->SegmentedConfigLoadingStarted();
  CHECK(countReports() == reports + 1);
  game.Resolve<UserService::IAuthorizationContextProvider>()->RemoveContext();
  game.Play(5);
  CHECK(IsLoggedIn(game));
}

TEST_CASE("after an erased player nobody is logged in until the policy is accepted again") {
  GameTest game;
  game.Play(4);
  Update(*game.Resolve<IRepository<RuntimeData>>(), [](auto& runtime) {
    runtime.IsUserDeleteInSession = true;
    runtime.IsServicesInitialized = false;
  });
  game.Resolve<UserService::IAuthorizationContextProvider>()->RemoveContext();
  game.Play(1);
  CHECK(!IsLoggedIn(game));
  game.Resolve<IPrivacyPolicyFacade>()->OnAccept();
  game.Play(1);
  CHECK(LoginCalls(game) == "device login installation login");
}

TEST_CASE("half an hour in the background begins a new session for analytics") {
  GameTest game({.Faults = {"offline"}});
  game.Play(3);
  for (auto [seconds, isNew] : {std::pair{1798, false}, {1801, true}}) {
    auto former = DeviceOf(game).ClientSessionID;
    Engine::Lifecycle::Current().SetPaused(true);
    game.Services.Skip(seconds / 86'400.);
    game.Play(0.02);
    Engine::Lifecycle::Current().SetPaused(false);
    CHECK((DeviceOf(game).ClientSessionID != former) == isNew);
  }
}

TEST_CASE("the plain controllers of the client log in by the device, and connect only what can be connected") {
  GameTest game;
  game.Play(4);
  auto& children = RootController::Instance()->Children();
  RunToEnd(children.RunToDispose([&] { return game.Runner->Game()->Make<StandaloneLoginController>(); }));
  CHECK(LoginCalls(game) == "device login device login");

  game.Services.Faults = {{.Path = "google", .Status = 200, .Body = R"({"connectAvailable":false})"}};
  auto account = std::make_shared<UserService::Authenticators::GoogleIdToken>("type", "token");
  Factory<ZebAccountsConnectController> connect(game.Runner->Game());
  CHECK(!RunToEnd(children.RunToDisposeForResult(connect, account)).ConnectAvailable);
  CHECK(game.Services.Noted().CountCalls("google") == 1);
}

TEST_CASE("a force link is reported with the credential that has failed") {
  SupportPlayer game;
  game.WaitForLogin();
  game.Resolve<IForceLinkEventSender>()->SendForceLinkFailedEvent(true, false);
  auto events = game.Events("force_link_failed");
  REQUIRE(events.size() == 1);
  for (auto* field : {R"("failed_installation_token":1)", R"("failed_standalone_token":0)", R"("sn":"Facebook")"}) {
    CHECK_MESSAGE(events[0].contains(field), events[0]);
  }
}

TEST_CASE("the services delete a guest's device, which is a new user afterwards") {
  GameTest game;
  game.Play(4);
  auto former = DeviceOf(game).UserID;
  auto guest = std::make_shared<UserService::Authenticators::InstallationTokenOrDeviceId>("BRM_ANDROID_TARNU_SA");
  RunToEnd(game.Resolve<UserService::IUserServiceFacade>()->DeleteAccountAsync(guest, {}));
  game.Play(2);
  CHECK(LoginCalls(game).starts_with("device login device login"));  // then the farm comes along, with a new token
  CHECK(DeviceOf(game).UserID != former);
}
