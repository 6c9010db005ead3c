/*
 * Exercises the HTTP layer without a network, from the escaping of arguments to clients, retries,
 * decorators, logging and mocks. Scripted services or a fake plugin take the place of the server,
 * and RunToEnd drives a call to its result, so that waits can be measured on the frame loop's
 * clock. A scripted status of 0 stands for no answer, and the last scripted answer also serves the
 * calls after it.
 */
#include <doctest/doctest.h>

#include "base/LogCapture.h"
#include "base/RunToEnd.h"
#include "base/TestFolder.h"
#include "engine/device/Preferences.h"
#include "net/http/ApiServiceBase.h"
#include "net/http/HttpPlugin.h"
#include "net/http/NetworkHttpClient.h"
#include "net/http/NetworkMocks.h"
#include "net/http/OptionalDecorators.h"
#include "net/http/ReportingDecorators.h"
#include "net/http/Retries.h"
#include "net/http/ScriptedHttp.h"
#include "net/http/Tessaline.h"

using namespace Http;

namespace {
struct Page {
  std::string Name;
  std::vector<int> Ids;
  std::optional<int> Limit;
  bool IsFull = false;
  // These names, not those of the members, appear in JSON and in queries: IsFull is written as
  // "full".
  static void Describe(Fields<Page>& f) {
    f("name", &Page::Name);
    f("ids", &Page::Ids);
    f("limit", &Page::Limit);
    f("full", &Page::IsFull);
  }
};
// The surplus slashes of the base and of the path are there to show that joining leaves just one:
// the call goes to pages/one. The token in the query must not turn up in an error.
struct PageClient : ApiServiceBase {
  explicit PageClient(Ref<IHttpService> http) : ApiServiceBase("https://host/pages///", std::move(http)) {}
  Task<Page> Fetch() { return Get<Page>(CompleteUrl("//one?token=secret"), {}); }
  Task<> Store(const Page& page) { return Put<void>(CompleteUrl("one"), page, {}); }
  Task<std::optional<Page>> Find(const std::string& name) {
    Require(name, "name", "Find");
    // The optional result is what lets an empty answer count as "none"; Fetch, which wants a plain
    // Page, fails on the same answer.
    return PostForm<std::optional<Page>>(CompleteUrl("find"), UriQueryBuilder().AppendArgument("name", name), {});
  }
};

// INetworkHttpClient finds IsValid at compile time and asks it after parsing, so "{}" is readable
// here and still refused for its empty name.
struct NamedPage : Page {
  bool IsValid() const { return !Name.empty(); }
  static void Describe(Fields<NamedPage>& f) { f.Base<Page>(); }
};
// Makes the protected calls of the base reachable for the test, one for each form: without a body,
// with one, and with a token.
struct PageModule : NetworkModuleBase {
  PageModule(Ref<INetworkHttpClient> client, Ref<Common::ServerSideInfo> server)
      : NetworkModuleBase(std::move(client), server, "pages/public") {}
  auto Fetch() { return Get<NamedPage>("state", {}); }
  auto Open() { return Post("open", {}); }
  auto Rename(Page page, CancellationToken token = {}) { return Post<NamedPage>("rename", std::move(page), token); }
};
// Both flags can be flipped while a call is under way, which is how the test lets a waiting call
// go on.
struct Player : Common::ILoginState, Common::IUserOnlineStatusProvider {
  bool HasLoggedIn = true, HasNetwork = true;
  bool IsLoggedIn() const override { return HasLoggedIn; }
  bool IsOnline() const override { return HasNetwork; }
};

// Reports level 21, the lowest that the builder accepts, so it is chosen over the built-in client.
// Its answer repeats the key "A" and holds "ä" as the single byte E4, to test the grouping of
// headers and the decoding.
struct FakePlugin : Object, IHttpPlugin {
  Response Answer{200, {"A", "A", "Content-Type"}, {"1", "2", "text/plain; charset=ISO-8859-1"}, "K\xE4se"};
  double Seconds = 0;
  Request Last;
  int ApiLevel() const override { return 21; }
  void Build(const BuildConfiguration&) override {}
  Task<Response> GetResponse(Request request, CancellationToken token) override {
    Last = std::move(request);
    // Waits with the token, so that a time-out or the caller can end it; the request was stored
    // before and can be checked either way.
    co_await Delay(Seconds, token);
    co_return Answer;
  }
};

// Hands back the exception instead of throwing it, or null on success, so that a test can look at
// both its type and its message.
template <class T>
std::exception_ptr FailureOf(Task<T> task) {
  try {
    RunToEnd(std::move(task));
    return nullptr;
  } catch (...) {
    return std::current_exception();
  }
}
}  // namespace

TEST_CASE("arguments are escaped, and read back") {
  Page page{"x y&ä+", {1, 2}, std::nullopt, true};
  // A list gives one argument for each element, an absent optional gives none, and "ä" becomes its
  // two UTF-8 bytes.
  CHECK(UriQueryBuilder::Build("https://h/p", page) == "https://h/p?name=x%20y%26%C3%A4%2B&ids=1&ids=2&full=True");
  // The address already has a query, so the next argument follows "&" and not a second "?".
  CHECK(UriQueryBuilder("https://h/p?a=1").AppendArgument("b", 2).AppendArgument("c", page.Limit).Build() ==
        "https://h/p?a=1&b=2");
  // With true the arguments are written as a form: a space becomes "+", and no "?" comes first.
  CHECK(UriQueryBuilder("", true).AppendArgument("a", "x y").AppendArgument("b", false).Build() == "a=x+y&b=False");
  // "%2B" becomes a real plus, while the broken escapes "%zz" and "%4" stay as they are.
  CHECK(UriUtil::Decode("a+b%2B%zz%4", true) == "a b+%zz%4");
  // Names are put in lower case. An empty value, an empty name and a part with two equals signs
  // are dropped, which leaves a and c.
  CHECK(UriUtil::ParseQueryString("?A=1&b=&c=%33&=4&d=5=6") ==
        std::map<std::string, std::string>{{"a", "1"}, {"c", "3"}});
  CHECK(UriUtil::IsLoopback("https://127.0.0.1:8/x"));
  // Three near misses: a longer host name that begins with the address, the address as the user
  // part before "@", and one without a scheme.
  for (auto* other : {"https://127.0.0.1.example.com/", "https://127.0.0.1:1@example.com/", "127.0.0.1"}) {
    CHECK(!UriUtil::IsLoopback(other));
  }
  // "123" and "1-2" are replaced, but "ver2" stays although it holds a digit, and so does the
  // empty segment.
  CHECK(HttpAnalytics::ReplacePathVariables("contests/123/ver2//1-2") == "contests/{}/ver2//{}");
}

TEST_CASE("a client's three errors tell what went wrong, and none holds a query or a body") {
  auto http = std::make_shared<ScriptedHttp>();
  auto client = std::make_shared<PageClient>(http);
  // The rows cover no answer, a status other than 200, and content that can't be read. A 201 fails
  // as well, even with a body; 429 shows its bare number. The last three are a wrong type, JSON
  // that breaks off, and nothing at all.
  for (auto& [answer, message] : std::vector<std::pair<HttpResponse, std::string>>{
           {{0}, "Failed to get response. Url: https://host/pages/one"},
           {{201, {}, "{}"}, "Created"},
           {{429}, "429"},
           {{200, {}, R"({"name":"secret","ids":7})"}, "Failed to parse result."},
           {{200, {}, R"({"name":"secret)"}, "Failed to parse result."},
           {{200, {}, ""}, "Failed to parse result."},
       }) {
    http->Answers = {answer};
    auto failure = FailureOf(client->Fetch());
    REQUIRE(failure);
    CHECK(MessageOf(failure) == message);
    // The word stands in the query of each call and in two of the bodies, so a leak from either
    // would show.
    CHECK(!DescribeFailure(failure).contains("secret"));
  }
  // Names match in any letter case, and members that the record doesn't know are skipped.
  http->Answers = {{200, {}, R"({"NAME":"shop","other":1})"}};
  CHECK(RunToEnd(client->Fetch()).Name == "shop");
}

TEST_CASE("a client sends records and forms, and takes an empty answer as none") {
  auto http = std::make_shared<ScriptedHttp>();
  http->Answers = {{200, {}, ""}};
  auto client = std::make_shared<PageClient>(http);
  RunToEnd(client->Store({.Name = "shop"}));
  CHECK(!RunToEnd(client->Find("a b")));
  // A blank name is refused before anything is sent, which is why the count below stays at two.
  CHECK_THROWS_AS(RunToEnd(client->Find(" ")), ArgumentError);
  REQUIRE(http->Requests.size() == 2);
  // JSON writes an absent optional as null, unlike a query, which leaves it out.
  CHECK(http->Requests[0].Content->Content == R"({"name":"shop","ids":[],"limit":null,"full":false})");
  // The builder was made without its form flag, so the space is "%20" here and not "+".
  CHECK(http->Requests[1].Content->Content == "name=a%20b");
  CHECK(DtoFormatter::Cast<Page>({http->Requests[0].Content->Content}).Name == "shop");
  CHECK_THROWS_AS(DtoFormatter::Cast<Page>({}), DtoFormatterException);
}

TEST_CASE("a module's call waits for the login, stays at home without a network, and judges its response") {
  auto http = std::make_shared<ScriptedHttp>();
  auto player = std::make_shared<Player>();
  auto incidents = std::make_shared<NetworkIncidentNotifier>();
  auto client = std::make_shared<NetworkHttpClient>(
      NetworkHttpClient::Needs{{http}, player, player, incidents, std::make_shared<NetworkLifetime>()});
  PageModule module(client, std::make_shared<Common::ServerSideInfo>("https://host/"));

  player->HasLoggedIn = false;
  // Nobody logs in, so the call runs into its limit of 5000 ms in all. The failure stands in the
  // package, and RunToEnd doesn't throw.
  CHECK(MessageOf(RunToEnd(module.Fetch()).ClientError).starts_with("Timeout by 50"));
  CancellationSource caller;
  auto cancelled = module.Rename({}, caller.Token());
  caller.Cancel();
  // The caller's own cancellation also comes back in the package, as a missing answer.
  CHECK(RunToEnd(std::move(cancelled)).IsClientException<NoResponseException>());
  // The call has begun but must not send before the login; the two calls above sent nothing
  // either, so this one becomes request 0.
  auto waiting = module.Open();
  CHECK(http->Requests.empty());
  player->HasLoggedIn = true;
  CHECK(RunToEnd(std::move(waiting)).IsSuccess());
  CHECK(http->Requests.at(0).Url == "https://host/pages/public/open");
  CHECK(!http->Requests.at(0).Content);

  std::string incident;
  auto reported = incidents->IncidentReceived.Subscribe([&](auto& id) { incident = id; });
  // One answer for each of the next three calls: readable but invalid, valid, and a server error
  // whose incident id has to reach the notifier.
  http->Answers = {{200, {}, "{}"}, {200, {}, R"({"name":"new"})"}, {500, {}, R"({"code":3,"incidentId":"i-1"})"}};
  CHECK(!RunToEnd(module.Fetch()).IsSuccess());
  CHECK(RunToEnd(module.Rename({.Name = "new"})).Response->Name == "new");
  CHECK(RunToEnd(module.Fetch()).HasServerError(3));
  CHECK(incident == "i-1");

  player->HasNetwork = false;
  CHECK(RunToEnd(module.Fetch()).IsNoResponseException());
  // One request from Open and three from the scripted answers; the call without a network added
  // none.
  CHECK(http->Requests.size() == 4);
}

TEST_CASE("a call is repeated by its policy, after waits that double") {
  struct Case {
    RetryPolicy Policy;
    std::deque<HttpResponse> Answers;
    int Attempts, Status;
    double Seconds;
  };
  // The network policy waits 1, 2 and 4 seconds, 7 in all for four attempts, and takes a 500 as
  // final. The server policy waits 0.5, 1 and 2: after 503 and 599 it has waited 1.5 when the 499
  // ends it, and with nothing but 500 it gives back the last answer after 3.5.
  for (auto& [policy, answers, attempts, status, seconds] : std::vector<Case>{
           {RetryPolicy::NetworkDefault(), {{0}}, 4, 0, 7},
           {RetryPolicy::NetworkDefault(), {{0}, {500}}, 2, 500, 1},
           {RetryPolicy::OnServerErrors(), {{503}, {599}, {499}}, 3, 499, 1.5},
           {RetryPolicy::OnServerErrors(), {{500}}, 4, 500, 3.5},
       }) {
    auto http = std::make_shared<ScriptedHttp>();
    http->Answers = answers;
    HttpRequest request{.Url = "https://h/x"};
    double start = FrameLoop::Main().Now();
    auto call = std::make_shared<RetryHttpServiceDecorator>(http, policy)->SendRequestAsync(request, {});
    // Status 0 in a row means that the call must fail.
    if (status) {
      CHECK(RunToEnd(std::move(call)).StatusCode == status);
    } else {
      CHECK(As<NoResponseException>(FailureOf(std::move(call))));
    }
    // The decorator got a copy of the request, but copies share the counter, so it can be read
    // here, also after a failure.
    CHECK(*request.Attempts == attempts);
    // The header holds just the number of the latest attempt; the earlier ones don't pile up in
    // it.
    CHECK(http->Requests.back().Headers["attempt"] == std::vector{std::to_string(attempts)});
    CHECK(std::abs(FrameLoop::Main().Now() - start - seconds) < 0.15);
  }
}

TEST_CASE("a chain over a plugin keeps its order, its time-outs and the plugin's faults apart") {
  // Adds its name on the way in, so the list that reaches the plugin reads from the outermost
  // decorator to the innermost.
  struct Mark : HttpDecorator {
    Mark(Ref<IHttpService> inner, const char* name) : HttpDecorator(std::move(inner)), Name(name) {}
    Task<HttpResponse> SendRequestAsync(HttpRequest request, CancellationToken token) override {
      request.AddHeader("Way", Name);
      return _inner->SendRequestAsync(std::move(request), token);
    }
    const char* Name;
  };
  auto plugin = std::make_shared<FakePlugin>();
  auto http = HttpServiceBuilder(plugin)
                  .DecorateWith<Mark>(5, "a")
                  .DecorateWith<Mark>(1, "b")
                  .DecorateWith<Mark>(5, "c")
                  .Build();
  std::vector<HttpCall> calls;
  auto metrics = TessalineManager::Published().Subscribe(
      [&](auto& event) { calls.push_back(dynamic_cast<const HttpCall&>(event)); });

  auto response = RunToEnd(http->GetStringResponseAsync({.Url = "https://h/x?secret"}, {}));
  // Of the two at 5 the later one, "c", stands outside, and "b" at 1 is next to the sender. The
  // default configuration adds no headers, so there are no other values.
  CHECK(plugin->Last.HeaderValues == std::vector<std::string>{"c", "a", "b"});
  CHECK(*response.TryGetHeader("a") == std::vector<std::string>{"1", "2"});
  // Decoded because the call asked for text and the answer names ISO-8859-1.
  CHECK(response.Content == "Käse");
  CHECK(calls.at(0).Url == "https://h/x");

  // The answer now takes longer than the 2 seconds that the next request allows.
  plugin->Seconds = 3;
  CHECK(MessageOf(FailureOf(http->SendRequestAsync({.Timeout = 2}, {}))) == "Http response timeout.");
  CHECK(calls.at(1).Failure);
  CancellationSource caller;
  auto cancelled = http->SendRequestAsync({}, caller.Token());
  caller.Cancel();
  // A cancellation passes through the whole chain as it is and is not taken for a missing answer.
  CHECK(IsCancellation(FailureOf(std::move(cancelled))));
  // Leaves three keys with two values. The fault must come out under its own type, since trying
  // again would not help.
  plugin->Answer.HeaderValues.pop_back();
  CHECK(As<HttpPluginException>(FailureOf(http->SendRequestAsync({}, {}))));
}

TEST_CASE("throttled calls wait for a place, and a logged one shows no secret") {
  LogCapture log;
  auto http = std::make_shared<ScriptedHttp>();
  http->Answers = {{0}, {200}};
  auto chain = std::make_shared<HttpLoggerDecorator>(std::make_shared<ThrottlingDecorator>(http, 1));
  HttpRequest request{
      HttpMethod::Post, "https://h/x?secret", {{"sessionToken", {"secret"}}}, RequestContent::Json("secret")};
  // Both calls start before either ends. With one place only the first is sent, and the second
  // waits.
  auto first = chain->SendRequestAsync(request, {}), second = chain->SendRequestAsync(request, {});
  CHECK(http->Requests.size() == 1);
  // The first call fails and must still give its place back, or the second would never be sent.
  CHECK(FailureOf(std::move(first)));
  CHECK(RunToEnd(std::move(second)).StatusCode == 200);
  CHECK(log.Lines().at(0).contains("HttpPost: https://h/x"));
  // The query, the session token and the body all hold the word, so any of them in the line would
  // show.
  CHECK(!log.Lines().at(0).contains("secret"));
}

TEST_CASE("the time of a call is tracked, with an answer and without") {
  struct Times : ITimeTrackingLogger {
    std::vector<std::int64_t> Answered, Failed;
    void TrackTimeForResponse(std::int64_t time, const HttpResponse&) override { Answered.push_back(time); }
    void TrackTimeForException(std::int64_t time, const HttpRequest&, std::exception_ptr) override {
      Failed.push_back(time);
    }
  };
  auto times = std::make_shared<Times>();
  auto http = std::make_shared<ScriptedHttp>();
  http->Answers = {{0}, {200}};
  auto chain = std::make_shared<TimeTrackingDecorator>(http, times);
  // The failure is timed and still reaches the caller; tracking must not swallow it.
  CHECK(FailureOf(chain->SendRequestAsync({}, {})));
  CHECK(!FailureOf(chain->SendRequestAsync({}, {})));
  CHECK(times->Failed == std::vector<std::int64_t>{16});
  CHECK(times->Answered == std::vector<std::int64_t>{16});
}

TEST_CASE("a package is logged as loudly as it is unexpected") {
  NetworkServerError refusal;
  refusal.Code = 10;
  auto isLoggedAt = [](LogLevel level, NetworkOutcome package, std::initializer_list<std::int32_t> expected) {
    LogCapture log;
    LogNetworkPackage(*GetLogger("Test"), package, expected);
    // One line at the level and none at the next one up, so a package logged too loudly fails as
    // well.
    return log.Lines(level).size() == 1 && log.Lines(LogLevel(int(level) + 1)).empty();
  };
  CHECK(isLoggedAt(LogLevel::Information, {.ServerError = refusal}, {10}));
  CHECK(isLoggedAt(LogLevel::Debug, {.ServerError = refusal}, {}));
  CHECK(isLoggedAt(LogLevel::Information, NetworkPackage<Page, Page>::OfNoResponse("offline"), {3}));
  // There is no server error to compare with the expected codes, so the list doesn't soften this
  // one.
  CHECK(isLoggedAt(LogLevel::Error, {.HttpStatusCode = 404}, {10}));
}

TEST_CASE("mocks answer the requests of the batches that are on") {
  // The first asset lists the others by key. "Wrong" has "address" in place of "url", and must
  // cost one logged error without stopping "Shop".
  std::map<std::string, std::string> assets = {
      {"NetworkMocks", R"(["Shop","Wrong"])"},
      {"Shop", R"({"name":"shop","scenarios":[{"url":"/Page?","method":"Get","behaviour":"Repeat",
                   "responses":[{"code":500,"body":{}},{"code":201,"body":{"a":1}}]}]})"},
      {"Wrong", R"({"name":"wrong","scenarios":[{"address":"/"}]})"}};
  TestFolder folder;
  Engine::Preferences preferences(folder.Path / "preferences");
  // The key is taken by value because a coroutine may still need it after its caller's argument is
  // gone.
  auto provider = std::make_shared<NetworkMockScenariosProvider>(
      [&](std::string key) -> Task<std::string> { co_return assets[key]; }, preferences);
  auto http = std::make_shared<NetworkHttpMockDecorator>(std::make_shared<ScriptedHttp>(), provider);
  auto statusOf = [&](const char* url) { return RunToEnd(http->SendRequestAsync({.Url = url}, {})).StatusCode; };
  LogCapture log;
  // The address matches in any letter case. "Repeat" gives rounds of three, the first response,
  // the second and the first again: 500, 201, 500, then the same once more.
  for (int status : {500, 201, 500, 500, 201, 500}) CHECK(statusOf("https://h/page?id=1") == status);
  // Without the "?" the scenario doesn't match, so the call goes on to the scripted service and
  // gets its 200.
  CHECK(statusOf("https://h/page") == 200);
  CHECK(log.Lines(LogLevel::Error).size() == 1);
  // Nothing switched the batch on, so it is on from the start, and is stored under its own name,
  // not the asset's key.
  CHECK(preferences.Get("network_enabled_batches") == "shop");
  provider->Disable({"shop"});
  CHECK(statusOf("https://h/page?id=1") == 200);
}
