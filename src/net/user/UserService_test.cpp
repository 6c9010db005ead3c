/*
 * Runs the whole client against scripted HTTP answers and checks the requests, their order, the
 * login that remains and the type of each failure. Folder gives a test an empty data folder, and
 * Client then builds a container in it as a host would. Expect sets the next answers and clears
 * the record, a facade call is run to its end, and Calls or Sent shows what went out. A second
 * Client in the same folder stands for a restart, since it shares only what was stored.
 */
#include <doctest/doctest.h>

#include "base/Files.h"
#include "base/LogCapture.h"
#include "base/RunToEnd.h"
#include "base/TestFolder.h"
#include "base/WallClock.h"
#include "engine/device/Device.h"
#include "engine/device/Folders.h"
#include "engine/device/Preferences.h"
#include "net/http/GateDecorators.h"
#include "net/http/ScriptedHttp.h"
#include "net/user/AuthorizationContextProvider.h"
#include "net/user/DeviceInfoProviders.h"
#include "net/user/SecureStorage.h"
#include "net/user/UserServiceFacade.h"
#include "net/user/UserServiceInstaller.h"

using namespace UserService;
using namespace UserService::Authenticators;
using Http::HttpResponse;

namespace {
// Answers the first step of a login. The login token is traded for a session in the second step,
// and "I" is what StoredInstallation finds afterwards.
const HttpResponse kRegistered{200, {}, R"({"loginToken":"L","firstRegistration":true,"installationToken":"I"})"};
const HttpResponse kDone{204}, kUnauthorized{401, {}, "{}"};
constexpr auto kContextKey = AuthorizationContextProvider::kStorageKey;

// The lifetime is the header's text in seconds, so a test can pass a fraction such as "3600.5" or
// a negative number for a token that is expired on arrival.
HttpResponse Session(const std::string& token, const char* lifetime = "3600") {
  return {200, {{"x-sessiontoken-ttl", {lifetime}}}, R"({"sessionToken":")" + token + R"(","refreshToken":"R"})"};
}
// The status is 400 for each refusal, so the code alone decides which failure the client reports.
HttpResponse Refused(const std::string& code) {
  return {400, {}, R"({"code":")" + code + R"(","supportToken":"help"})"};
}
HttpResponse Consents(const std::string& status) {
  return {200, {}, R"({"consents":[{"consent":"age-consent","status":")" + status + R"("}]})"};
}
template <class T>
Ref<IAuthenticator> Guest() {
  return std::make_shared<T>("type");
}
// The plus sign in the token shows where it is escaped: a query must carry a%2Bb, a JSON body a+b.
template <class T>
Ref<IAuthenticator> Account() {
  return std::make_shared<T>("type", "a+b");
}

// Has to be made before a Client, whose constructor reads the engine's folder.
struct Folder : TestFolder {
  Folder() { Engine::Folders::SetData(Path); }
};

/// One run of the client in the present folder. The tracking has a line of its own.
struct Client {
  // Stands for all that lies outside the client: the network and the host's question for the
  // user's age.
  struct Lines : Object, Http::IHttpService, IUserInfoProvider {
    Ref<Http::ScriptedHttp> Calls = std::make_shared<Http::ScriptedHttp>(),
                            Tracking = std::make_shared<Http::ScriptedHttp>();
    int AgeQuestions = 0;
    Task<HttpResponse> SendRequestAsync(Http::HttpRequest request, CancellationToken token) override {
      // Tracking goes out in the background after a login. With a script of its own it can't use
      // up an answer meant for the flow under test or show up in Calls.
      return (request.Url.contains("/track/") ? Tracking : Calls)->SendRequestAsync(request, token);
    }
    // Counts the questions and makes the age from the count: the first answer is 30, a second
    // would be 60.
    Task<std::int32_t> GetUserAgeAsync(bool, CancellationToken) override { co_return ++AgeQuestions * 30; }
  };

  explicit Client(Platform platform = Platform::Android) {
    auto info = std::make_shared<ClientInfo>();
    // Assigns only the base part, whose fields can be listed in order; what ClientInfo adds keeps
    // its defaults.
    static_cast<Common::ClientInfoOption&>(*info) = {platform, "1.0", "https://s/", "market", "os", "app", "en"};
    Parts->Bind(info);
    Parts->Bind(Outside).As<Http::IHttpService, IUserInfoProvider>();
    // A fallback, so that on the web the installer's cookie decorator is used under this id
    // instead.
    Parts->Bind<Http::AuthorizedHttpServiceDecorator>().As<Http::IHttpService>().Id("authorized").Single().Fallback();
    Parts->Bind<Common::DeviceInfo>().As<Common::IDeviceInfo>().Single();
    InstallUserService(*Parts, platform);
    // The device installer refuses Ios, so Android's provider stands in while the rest of the
    // client runs as Ios.
    InstallUserServiceDevice(*Parts, platform == Platform::Ios ? Platform::Android : platform,
                             Engine::Folders::Persistent());
    Facade = Parts->Resolve<IUserServiceFacade>();
    Contexts = Parts->Resolve<IAuthorizationContextProvider>();
  }
  // Gives background work ten frames to finish while the container and the scripts still exist.
  ~Client() { RunToEnd(DelayFrames(10)); }

  // Drops unused answers and earlier requests, so Sent and Calls start at the latest Expect. The
  // tracking script stays as it is.
  void Expect(std::deque<HttpResponse> answers) const {
    Outside->Calls->Answers = std::move(answers);
    Outside->Calls->Requests.clear();
  }
  // Registers a guest and opens a session, then waits three frames so that the work following a
  // login is done before a test sets new answers.
  bool LogIn(const char* lifetime = "3600") const {
    Expect({kRegistered, Session("S", lifetime)});
    bool isFirst = RunToEnd(Facade->LoginAsync(Guest<InstallationTokenOrDeviceId>(), {}));
    RunToEnd(DelayFrames(3));
    return isFirst;
  }
  // Refers to the live list: later requests are added to it and the next Expect empties it.
  std::vector<Http::HttpRequest>& Sent() const { return Outside->Calls->Requests; }
  /// The last two segments of each address.
  std::string Calls() const {
    std::string calls;
    for (auto& request : Sent())
      calls += (calls.empty() ? "" : " ") + request.Url.substr(request.Url.rfind('/', request.Url.rfind('/') - 1) + 1);
    return calls;
  }
  OptionalText StoredInstallation() const {
    return Parts->Resolve<IInstallationTokenProvider>()->GetInstallationToken();
  }

  // Declared first and so released last, after the facade and the contexts resolved from it.
  Ref<Container> Parts = std::make_shared<Container>();
  Ref<Lines> Outside = std::make_shared<Lines>();
  Ref<IUserServiceFacade> Facade;
  Ref<IAuthorizationContextProvider> Contexts;
};

/// The class of the failure without its namespaces; empty without one.
template <class T>
std::string FailureOf(Task<T> task) {
  try {
    RunToEnd(std::move(task));
  } catch (const std::exception& failure) {
    // The typeid of a reference to a polymorphic object is that of the real object, so the derived
    // class is named although the base is caught.
    return std::string(ShortName(TypeNameOf(typeid(failure))));
  }
  return {};
}
}  // namespace

// A stored login carries its credential's hash. These numbers must therefore stay fixed, or a
// device would no longer match its stored login with the same credential after an update.
TEST_CASE("a credential's hash is the one that devices have stored") {
  CHECK(StandaloneUserAuthenticator(std::nullopt).GetPersistentHash() == -67252979);
  CHECK(InstallationTokenOrDeviceId("abc").GetPersistentHash() == 1192816885);
  CHECK(InstallationTokenOrDeviceId("BRM_ANDROID_TARNU_SA").GetPersistentHash() == -234932832);
  CHECK(GoogleIdToken("a", "").GetPersistentHash() != GoogleIdToken("a", std::nullopt).GetPersistentHash());
}

TEST_CASE("the secure storage encrypts each value anew, under a key that only the user can read") {
  Folder folder;
  auto keyFile = folder.Path / "key";
  Engine::Preferences preferences(folder.Path / "preferences");
  SecureStorage storage(preferences, keyFile);
  storage.Set("a", "abc");
  storage.Set("b", "abc");
  storage.Set("c", "grüß 🌻");
  // A vector of 16 bytes and one padded block of 16 make 32 bytes, which are 44 characters in
  // Base64.
  CHECK(preferences.Get("a")->size() == 44);
  // The same text gives different results because each value gets a new vector.
  CHECK(preferences.Get("a") != preferences.Get("b"));
  CHECK(status(keyFile).permissions() == std::filesystem::perms(0600));

  // New objects over the same two files stand for a restart, so what they read must come from the
  // disk.
  Engine::Preferences reread(folder.Path / "preferences");
  SecureStorage restarted(reread, keyFile);
  CHECK(restarted.Get("b") == "abc");
  CHECK(restarted.Get("c") == "grüß 🌻");
  // A key that was never set gives an empty result, not a failure.
  CHECK(!restarted.Get("d"));
  // Four characters decode to three bytes, too few to hold the vector, and reading them has to
  // fail instead of returning some text.
  reread.Set("a", "AAAA");
  CHECK_THROWS_AS(restarted.Get("a"), Error);
  CHECK_THROWS_AS(CryptoService(""), ArgumentError);
  // Made by another implementation, with a vector of zeros.
  CHECK(CryptoService("0123456789abcdef").Decrypt("AAAAAAAAAAAAAAAAAAAAAPYY5bglDBFYjPTP9PNg6aA=") == "abc");
}

TEST_CASE("a login ends as the service's answers say") {
  // One row: the answers in the order they are used, the expected failure, the requests, and how
  // often the host is asked for the age.
  struct Case {
    std::deque<HttpResponse> Answers;
    const char *Failure, *Calls;
    int AgeQuestions = 0;
  };
  // Code 10101 sends the client back to registration, for three rounds at most; the third refusal
  // is final. Code 10116 makes it fetch the consents, ask for the age once, send it and repeat the
  // login, and the status is read in either case of letters. After 10117 it only looks at the
  // consents: a declined age consent means too young, none means ConsentDeclinedException. Status
  // 0 stands for no answer, which has a different failure in each of the two steps. A registration
  // answered with 201 fails too, in spite of its valid body.
  for (auto& [answers, failure, calls, ageQuestions] : std::vector<Case>{
           {{kRegistered, Refused("10101"), kRegistered, Refused("10101"), kRegistered, Session("S")},
            "",
            "registration/android login/mobile registration/refresh login/mobile registration/refresh login/mobile"},
           {{kRegistered, Refused("10101"), kRegistered, Refused("10101"), kRegistered, Refused("10101")},
            "LoginTokenExpiredException",
            "registration/android login/mobile registration/refresh login/mobile registration/refresh login/mobile"},
           {{kRegistered, Refused("10116"), Consents("Required"), kDone, Session("S")},
            "",
            "registration/android login/mobile public/ public/age-consent login/mobile",
            1},
           {{kRegistered, Refused("10116"), Consents("required"), Refused("10108")},
            "UserIsTooYoungException",
            "registration/android login/mobile public/ public/age-consent",
            1},
           {{kRegistered, Refused("10117"), Consents("DECLINED")},
            "UserIsTooYoungException",
            "registration/android login/mobile public/"},
           {{kRegistered, Refused("10117"), {200, {}, "{}"}},
            "ConsentDeclinedException",
            "registration/android login/mobile public/"},
           {{kRegistered, Refused("10118")}, "UserServiceApiException", "registration/android login/mobile"},
           {{kRegistered, {200, {}, "null"}}, "InvalidApiResponseException", "registration/android login/mobile"},
           {{kRegistered, {0}}, "NoApiResponseException", "registration/android login/mobile"},
           {{{0}}, "NoResponseException", "registration/android"},
           {{{201, {}, kRegistered.Content}}, "ApiResponseException", "registration/android"},
           {{{404, {}, "<html>"}}, "UserServiceApiResponseException", "registration/android"},
       }) {
    INFO(std::string(calls));
    // A new folder for each row, so that no row starts with the login of the one before.
    Folder folder;
    Client client;
    client.Expect(answers);
    CHECK(FailureOf(client.Facade->LoginAsync(Guest<InstallationTokenOrDeviceId>(), {})) == failure);
    CHECK(client.Calls() == calls);
    CHECK(client.Outside->AgeQuestions == ageQuestions);
    // A login must exist exactly where no failure is expected, so a failed flow may leave nothing
    // behind.
    CHECK(client.Contexts->IsLoggedIn(true) == !*failure);
  }
}

TEST_CASE("a renewal after a restart forgets the login only where that has become worthless") {
  struct Case {
    HttpResponse Answer;
    const char* Failure;
    bool IsKept;
  };
  // Codes 10101 and 10102 make the refresh token worthless, so it is dropped. An unknown code or a
  // missing answer says nothing about the token, so it stays for a later try.
  for (auto& [answer, failure, isKept] : std::vector<Case>{{Session("T"), "", true},
                                                           {Refused("10101"), "LoginFailedException", false},
                                                           {Refused("10102"), "UserIsBannedException", false},
                                                           {Refused("10999"), "UnhandledException", true},
                                                           {{0}, "NoApiResponseException", true}}) {
    Folder folder;
    // The temporary client is gone at the end of this statement; the next one knows only what was
    // stored.
    CHECK(Client().LogIn());
    Client client;
    // The login's answer gave no lifetime for the refresh token, so it counts as one that never
    // expires.
    CHECK(client.Contexts->AuthorizationContext()->RefreshToken->ExpirationTimeUtc == Token::kNever);
    // The session token doesn't survive the restart; only a renewal makes the user logged in
    // again.
    CHECK(!client.Contexts->IsLoggedIn(false));
    client.Expect({answer});
    CHECK(FailureOf(client.Facade->ReloginAsync({})) == failure);
    // A third client reads the storage anew, which shows that the token was dropped or kept there
    // and not just in memory.
    CHECK(Client().Contexts->AuthorizationContext()->RefreshToken.has_value() == isKept);
  }
}

TEST_CASE("a renewal that a logout overtakes doesn't bring the login back") {
  Folder folder;
  Client client;
  client.LogIn();
  client.Expect({Session("T")});
  auto renewal = client.Parts->Resolve<Common::IAuthorizationFacade>()->RefreshSessionTokenAsync();
  // The logout comes while the renewal isn't finished yet. Its answer with token T then finds no
  // context to renew and has to be thrown away.
  client.Contexts->RemoveContext();
  CHECK(FailureOf(std::move(renewal)) == "UnauthorizedException");
  CHECK(FailureOf(client.Facade->GetUserInfoAsync({})) == "InvalidOperation");
}

TEST_CASE("a guest's slow login doesn't take the place of an account's that was faster") {
  Folder folder;
  Client client;
  client.Expect({kRegistered, Session("G")});
  auto guest = client.Facade->LoginAsync(Guest<StandaloneUserAuthenticator>(), {});
  // Another login is put in place while the guest's is still unfinished. The guest's flow has to
  // notice this and fail, or it would overwrite the account's context with its own.
  client.Contexts->CreateContext({.AuthenticatorHash = 7, .SessionToken = Token("A")});
  CHECK(FailureOf(std::move(guest)) == "LoginFailedException");
  CHECK(client.Contexts->AuthorizationContext()->AuthenticatorHash == 7);
}

TEST_CASE("calls on an expired token share one renewal, and a refusal of every token comes to an end") {
  Folder folder;
  // Time stands still unless the test moves it, so the limits below can be checked to the half
  // second.
  HandSetClock clock(IWallClock::Moment(std::chrono::hours(500'000)));
  Client client;
  client.LogIn("3600.5");
  clock.Advance(std::chrono::seconds(3600));
  // After 3600 of 3600.5 seconds the token still holds, so the fraction in the header isn't cut
  // off.
  CHECK(client.Contexts->IsLoggedIn(true));
  // Now exactly 3600.5 seconds have passed, and the token counts as expired at that very moment.
  clock.Advance(std::chrono::milliseconds(500));
  // Two answers for three requests: the first serves the renewal, the last serves both calls for
  // the user.
  client.Expect({Session("T"), {200, {}, "{}"}});
  // Begun but not awaited, so the second call meets the expired token while this one is still
  // under way. Both have to wait for the same renewal.
  auto first = client.Facade->GetUserInfoAsync({});
  RunToEnd(client.Facade->GetUserInfoAsync({}));
  RunToEnd(std::move(first));
  CHECK(client.Calls() == "refresh/mobile login-service/me login-service/me");
  CHECK(client.Sent()[2].Headers["sessionToken"] == std::vector<std::string>{"T"});

  LogCapture log;
  // Lets the work that follows the renewal finish before the answers are replaced.
  RunToEnd(DelayFrames(3));
  // Each new token is expired on arrival and the tracking is refused as well, which could keep the
  // client renewing without end. Sixty frames leave room for such a loop to show, but there are
  // just two renewals and one logged error.
  client.Expect({Session("U", "-5")});
  client.Outside->Tracking->Answers = {kUnauthorized};
  RunToEnd(client.Parts->Resolve<Common::IAuthorizationFacade>()->RefreshSessionTokenAsync());
  RunToEnd(DelayFrames(60));
  CHECK(client.Calls() == "refresh/mobile refresh/mobile");
  CHECK(log.Lines(LogLevel::Error).size() == 1);
}

TEST_CASE("a login of a former version moves from its plain file into the secure storage") {
  // The old file held a token either as plain text or as an object with its expiry, and both forms
  // have to be read.
  for (std::string token : {R"("R")", R"({"Value":"R","ExpirationTimeUtc":"9999-12-31T23:59:59.9999999Z"})"}) {
    Folder folder;
    auto file = Engine::Folders::Persistent() / kContextKey;
    Files::Replace(file, R"({"AuthenticatorHash":7,"ClientType":"type","SessionToken":)" + token +
                             R"(,"RefreshToken":)" + token + "}");
    // The first start moves the login but leaves out the session token; only the refresh token is
    // worth keeping.
    CHECK(!Client().Contexts->AuthorizationContext()->SessionToken);
    CHECK(!exists(file));
    // The plain file is gone by now, so this client can have the login only from the secure
    // storage.
    auto context = Client().Contexts->AuthorizationContext();
    CHECK(context->AuthenticatorHash == 7);
    // In the second form this also needs the date in the year 9999, with its seven decimals, to be
    // read as one still to come.
    CHECK(context->RefreshToken.value().IsValid());
  }
}

TEST_CASE("each account is evaluated, connected and registered at its own service, and no metric has its token") {
  struct Case {
    Ref<IAuthenticator> Credential;
    const char *Evaluate, *Connect, *Register, *Body;
  };
  // An evaluation carries the token in the query and so escaped, while connecting and registering
  // carry it unchanged in the body. The name of the field differs by account type but is the same
  // in both places.
  for (auto& [account, evaluate, connect, registration, body] : std::vector<Case>{
           {Account<FacebookAccessToken>(),
            "facebook-user-registration-service/v2/connect/mobile-tarnu/evaluation/"
            "accesstoken?facebookAccessToken=a%2Bb",
            "v2/connect/mobile-tarnu/accesstoken", "registration/mobile-tarnu/accesstoken",
            R"({"facebookAccessToken":"a+b"})"},
           {Account<FacebookLimitedLoginToken>(), "evaluation/openid?facebookOpenIdToken=a%2Bb",
            "v2/connect/mobile-tarnu/openid", "registration/mobile-tarnu/openid", R"({"facebookOpenIdToken":"a+b"})"},
           {Account<GoogleIdToken>(),
            "google-user-registration-service/connect/mobile/evaluation/idtoken?idToken=a%2Bb",
            "service/connect/mobile/idtoken", "registration/mobile/idtoken", R"({"idToken":"a+b"})"},
           {Account<AppleIdToken>(), "evaluation/identitytoken?identityToken=a%2Bb",
            "service/connect/mobile-tarnu/identitytoken", "registration/mobile-tarnu/identitytoken",
            R"({"identityToken":"a+b"})"}}) {
    Folder folder;
    Client client;
    client.LogIn();
    int calls = 0;
    // Held in a variable because the subscription has to last through the calls below.
    auto metrics = Http::TessalineManager::Published().Subscribe([&](const Http::ITessalineEvent& event) {
      auto* call = dynamic_cast<const UserServiceApiCall*>(&event);
      if (!call) return;
      ++calls;
      // An evaluation's query contains the token, so the metric must have the address without it.
      CHECK(!call->Url.contains('?'));
      for (auto& [name, value] : call->Values) CHECK(!value.value_or("").contains("a+b"));
    });
    // The answers in order: evaluation, connect, registration with the account, login. The last
    // two follow from ConnectAsync itself, which changes the session over to the account.
    client.Expect({{200, {}, R"({"connectAvailable":true,"connectType":"LINKED"})"},
                   kDone,
                   {200, {}, R"({"loginToken":"L"})"},
                   Session("T")});
    CHECK(RunToEnd(client.Facade->EvaluateConnectAsync(account, {})).ConnectType == Common::ConnectType::Link);
    RunToEnd(client.Facade->ConnectAsync(account, {}));
    auto& sent = client.Sent();
    CHECK(sent[0].Url.ends_with(evaluate));
    CHECK(sent[1].Url.ends_with(connect));
    CHECK(sent[1].Content->Content == body);
    CHECK(sent[2].Url.ends_with(registration));
    // The guest is still logged in at this point, but registering the account must not be sent in
    // the guest's session.
    CHECK(!sent[2].Headers.contains("sessionToken"));
    CHECK(client.Contexts->IsLoggedIn(*account, true));
    // The account's registration brought no installation token, and the guest's must not be lost
    // through that.
    CHECK(client.StoredInstallation() == "I");
    // One metric for each of the four requests.
    CHECK(calls == 4);
  }
}

TEST_CASE("a refused connect, link or deletion leaves the guest as before") {
  Folder folder;
  Client client;
  client.LogIn();
  auto& facade = *client.Facade;
  auto guest = Guest<InstallationTokenOrDeviceId>();
  // This one answer serves each request up to the next Expect. The flows turn the same refusal
  // into different failures.
  client.Expect({Refused("10111")});
  CHECK(FailureOf(facade.ConnectAsync(Account<FacebookSignedRequest>(), {})) == "AccountConnectUnavailableException");
  CHECK(FailureOf(facade.EvaluateConnectAsync(Account<AppleIdToken>(), {})) == "AccountEvaluateConnectFailedException");
  CHECK(FailureOf(facade.ForceLinkConnectAsync(Guest<InstallationToken>(), {})) ==
        "AccountConnectUnavailableException");
  CHECK(FailureOf(facade.ForceLinkConnectAsync(guest, {})) == "InvalidOperation");
  // No deletion strategy is set for this credential, so it fails for that reason and not by the
  // service's refusal.
  CHECK(FailureOf(facade.DeleteAccountAsync(Account<GoogleIdToken>(), {})) == "NotSupportedException");
  CHECK(FailureOf(facade.DeleteAccountAsync(guest, {})) == "UserServiceApiException");
  CHECK(client.Contexts->IsLoggedIn(*guest, true));
  CHECK(client.StoredInstallation() == "I");

  client.Expect({kDone});
  // Only a deletion that the service confirms removes the login and the stored installation token
  // together.
  RunToEnd(facade.DeleteAccountAsync(guest, {}));
  CHECK(!client.Contexts->IsLoggedIn(false));
  CHECK(!client.StoredInstallation());
}

TEST_CASE("only a registration by Facebook's access token is repeated, and only once") {
  Folder folder;
  Client client;
  // The expected count includes the first attempt, so 2 means one repetition. The other rows
  // change either the code or the credential and show that both have to match.
  for (auto [account, code, requests] : {std::tuple{Account<FacebookAccessToken>(), "20100", 2u},
                                         {Account<FacebookAccessToken>(), "20101", 1u},
                                         {Account<FacebookLimitedLoginToken>(), "20100", 1u}}) {
    // The repetition gets the same refusal, so the login fails in each row and only the number of
    // requests differs.
    client.Expect({Refused(code)});
    CHECK(FailureOf(client.Facade->LoginAsync(account, {})) != "");
    CHECK(client.Sent().size() == requests);
  }
}

TEST_CASE("an external token never makes a new user, and one-connect has two names for its token") {
  Folder folder;
  Client client;
  client.Expect({kRegistered, Session("S"), {200, {}, R"({"connectResult":"MERGED"})"}, kDone});
  // The answer says firstRegistration, but the result for an external token is false all the same.
  CHECK(!RunToEnd(client.Facade->LoginAsync(Account<ExternalToken>(), {})));
  CHECK(client.StoredInstallation() == "I");
  CHECK(RunToEnd(client.Facade->ConnectWithExternalTokenAsync("t", {})).ConnectType == ConnectResult::kMerged);
  RunToEnd(client.Facade->ConnectWithExternalIdAsync("id", {}));
  CHECK(client.Calls() == "registration/external-token login/mobile v2/connect public/connect");

  // Called directly, because the installer sets no strategy for one-connect that the facade could
  // use.
  auto api = client.Parts->Resolve<AccountRegistrationServiceApi>();
  client.Expect({Refused("10101")});
  // The code that makes a login start over means an invalid token here: its meaning depends on the
  // service that was asked.
  CHECK(FailureOf(api->RegisterAsync(AccountEndpoints::OneConnect, "t", {})) == "InvalidTokenException");
  CHECK(FailureOf(api->ConnectAsync(AccountEndpoints::OneConnect, "t", {})) == "InvalidTokenException");
  // Registering names the token accessToken and connecting names it oneAccessToken; the two can't
  // share one body.
  CHECK(client.Sent()[0].Content->Content == R"({"accessToken":"t"})");
  CHECK(client.Sent()[1].Content->Content == R"({"oneAccessToken":"t"})");
}

TEST_CASE("each platform names its device in its own way") {
  struct Case {
    Platform Is;
    const char *Name, *Tracking, *Registration, *Link, *Deletion;
  };
  // The service has one name for a platform in its registration and deletion addresses and may
  // have another in the tracking: Ios is apple in the first and ios in the second. The ids differ
  // as well: P is sent as androidId, idForVendor or udid. For Uwp the deletion sends the udid but
  // the link sends null.
  for (auto [platform, name, tracking, registration, link, deletion] :
       {Case{Platform::Android, "android", "android",
             R"("guid":"G","androidId":"P","idForAdvertiser":null,"installationToken":null})",
             R"("guid":"G","androidId":"P")", "guid=G&androidId=P&idForAdvertiser="},
        Case{Platform::Ios, "apple", "ios", R"("guid":"G","idForVendor":"P")", R"("guid":"G","idForVendor":"P")",
             "guid=G&idForVendor=P&idForAdvertiser="},
        Case{Platform::Uwp, "windows", "windows", R"("type","guid":"G","idForAdvertiser")", R"("udid":null,"guid":"G")",
             "udid=P&guid=G&idForAdvertiser="}}) {
    Folder folder;
    // Written before the client is made, so that it finds the ids G and P and the requests can be
    // compared with fixed text.
    Files::Replace(Engine::Folders::Persistent() / "UserService.DeviceAuthenticationContext", R"({"Value":"G"})");
    Files::Replace(Engine::Folders::Persistent() / "UserService.PlatformId", R"({"Value":"P"})");
    Client client(platform);
    client.LogIn();
    CHECK(client.Sent()[0].Url.ends_with(std::string("migration/registration/") + name));
    CHECK(client.Sent()[0].Content->Content.contains(registration));
    auto& report = client.Outside->Tracking->Requests.at(0);
    CHECK(report.Url.ends_with(tracking));
    // The values are kept as raw JSON because only the number of fields matters, and it is the
    // same on the three platforms.
    CHECK(ParseJson<std::map<std::string, JsonText>>(report.Content->Content).size() == 16);

    client.Expect({kDone});
    RunToEnd(client.Facade->ForceLinkConnectAsync(Guest<StandaloneUserAuthenticator>(), {}));
    // The deletion names a credential other than the one of LogIn, which is why the login outlives
    // it.
    RunToEnd(client.Facade->DeleteAccountAsync(Guest<StandaloneUserAuthenticator>(), {}));
    CHECK(client.Sent()[0].Content->Content.contains(link));
    CHECK(client.Sent()[1].Url.ends_with(name + std::string("?clientTypeName=type&") + deletion));
    CHECK(client.Contexts->IsLoggedIn(true));  // with another credential
  }
}

TEST_CASE("a fact that the device can't tell is left out, and the others are sent") {
  // One getter throws and another answers, to show that a failure costs only its own fact.
  struct Reticent : DeviceInfoProvider {
    using DeviceInfoProvider::DeviceInfoProvider;
    OptionalText GetCarrier() override { throw Error("refused"); }
    OptionalText GetName() override { return "Kitchen"; }
  };
  Folder folder;
  Client client;
  LogCapture log;
  // Built by hand around the reticent provider, since the container's own would use the one bound
  // for Android.
  AuthenticationContextProvider provider(client.Parts->Resolve<DeviceGuidProvider>(), client.Parts->Make<Reticent>());
  auto& device = provider.GetAuthenticationContext();
  CHECK(!device.Carrier);
  CHECK(device.DeviceName == "Kitchen");
  // The missing fact leaves a trace: the warning names it and gives the reason from the exception.
  CHECK(log.Lines(LogLevel::Warning).at(0).ends_with("Failed to get carrier. Reason: refused"));
}

TEST_CASE("on the web the session is a cookie") {
  Folder folder;
  // The facts belong to the engine and outlast this test, so they are put back at its end.
  auto facts = Engine::Device().Facts;
  Engine::Device().Facts.SystemName = "Mac OS X";
  Engine::Device().Facts.SystemVersion = "10.15.7";
  Client client(Platform::Web);
  CHECK(FailureOf(client.Facade->ReloginAsync({})) == "LoginFailedException");
  // The web has no strategies for guests, so no request is made and no answer is needed yet.
  CHECK(FailureOf(client.Facade->LoginAsync(Guest<StandaloneUserAuthenticator>(), {})) == "NotSupportedException");

  // Eight answers for eight requests: registration, a login refused for want of consent, the
  // consents, the consent given, the login, a call refused with 401, the renewal and the call
  // again. One 401 costs one renewal and one repetition, which the caller doesn't notice.
  client.Expect({kRegistered,
                 Refused("10116"),
                 Consents("required"),
                 kDone,
                 kDone,
                 kUnauthorized,
                 kDone,
                 {200, {}, R"({"userId":"42"})"}});
  RunToEnd(client.Facade->LoginAsync(Account<GoogleIdToken>(), {}));
  CHECK(RunToEnd(client.Facade->GetUserInfoAsync({})).UserId == "42");
  CHECK(client.Calls() ==
        "mobile/idtoken login/web public/ public/age-consent login/web login-service/me refresh/web login-service/me");
  // The request asks only for the cookie to be sent along; there is no session token among its
  // headers.
  CHECK(client.Sent().back().Headers == Http::HttpHeaders{{"withCredentials", {"true"}}});
  // The session lies in the cookie, so there is no token to hand out.
  CHECK(FailureOf(client.Parts->Resolve<Common::IAuthorizationFacade>()->GetSessionTokenAsync()) ==
        "NotSupportedException");
  auto report =
      ParseJson<std::map<std::string, std::string>>(client.Outside->Tracking->Requests.at(0).Content->Content);
  // The web's report has 7 fields, all of them text, against 16 on the other platforms.
  CHECK(report.size() == 7);
  // The system's name is shortened from "Mac OS X" for the report, while the version is passed on
  // unchanged.
  CHECK(report["osName"] + "/" + report["osVersion"] == "Mac OS/10.15.7");

  // This time the renewal is refused too, so the call fails and the login is forgotten.
  client.Expect({kUnauthorized, Refused("10104")});
  CHECK(FailureOf(client.Facade->GetUserInfoAsync({})) == "UnauthorizedException");
  CHECK(!client.Contexts->IsLoggedIn(false));
  Engine::Device().Facts = facts;
}
