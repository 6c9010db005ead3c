#include <future>

#include "base/LogCapture.h"
#include "net/http/ScriptedHttp.h"
#include "net/realtime/client/AuthorizationService.h"
#include "net/realtime/messaging/MessagingAdapter.h"
#include "net/realtime/messaging/MessagingClientFactory.h"
#include "net/realtime/messaging/PrimitiveTypeDtoFormatter.h"
#include "net/realtime/messaging/reports/AlertProducers.h"
#include "net/realtime/shared/RealtimeTest.h"

using namespace Messaging;
using Corvane::Pass;
using Texts = std::vector<std::string>;

namespace {
const Http::HttpResponse kMatch{200, {}, R"({"token":"t","address":"h:443","destination":"/topic"})"};

/// Is every real-time client that the messaging client makes.
struct FakeRealtime : Object, Corvane::ICorvaneClient, Corvane::ICorvaneClientFactory {
  Ref<ICorvaneClient> CreateCorvaneClient() override { return Self(this); }
  Corvane::CorvaneClientEvents& Events() override { return Raise; }
  bool IsConnected() const override { return IsUp; }
  std::optional<std::string> SessionId() const override { return std::nullopt; }
  Task<std::string> Connect(Corvane::ConnectionEndpoint endpoint, CancellationToken) override {
    CHECK(endpoint.ClientInfo()->Version == "4.6.5");
    if (ConnectFailure) std::rethrow_exception(std::exchange(ConnectFailure, nullptr));
    IsUp = true;
    co_return endpoint.Destination();
  }
  Task<> Send(Corvane::Message message, CancellationToken) override {
    Sent.push_back(*message.Headers.Get("message-type") + " " + message.Payload);
    if (FailingSends-- > 0) throw Error("The send fails.");
    co_return;
  }
  Task<> Disconnect() override { return {}; }
  Task<> Pause(CancellationToken) override { return {}; }
  Task<> Resume(CancellationToken) override { return {}; }
  void SetNetworkAvailable(bool) override {}
  void SetProxy(const std::string&, int) override {}
  Task<> DisposeAsync() override {
    IsUp = false;
    return {};
  }

  Corvane::CorvaneClientEvents Raise;
  bool IsUp = false;
  std::exception_ptr ConnectFailure;
  int FailingSends = 0;
  Texts Sent;
};

struct Reports : IMessagingClientObserver {
  void ConnectFailed(const Failure& failure) override { Lines.push_back(MessageOf(failure)); }
  void MessageEnvelopeValidationOnReceiveFailed(Text, const Texts& errors) override {
    Lines.push_back(Corvane::Join(errors, "; "));
  }
  void InvalidMessageEnvelopeDataReceived(Text, Text) override { Lines.push_back("empty"); }
  void DeserializationOnReceiveFailed(Text, Text dtoType, Text, const Failure&) override {
    Lines.push_back("no " + dtoType);
  }
  void SubscriptionHandlerFailed(const Failure& failure) override { Lines.push_back(MessageOf(failure)); }
  void StateChanged(MessagingClientState, MessagingClientState state) override { States += ToText(state) + " "; }
  Texts Lines;
  std::string States;
};

struct Application {
  Application() {
    Server->Answers = {kMatch};
    auto parameters = [this](this auto, CancellationToken) -> Task<Matching::MatchingParameters> {
      co_return std::map<std::string, std::string>{{"sessionToken", Token()}};
    };
    Client = MessagingClientFactory({.Formatter = std::make_shared<Corvane::NestedJsonDtoFormatter>(),
                                     .HttpClientSource = [this] { return Server; },
                                     .CorvaneClientFactory = Realtime,
                                     .ClientObserver = Reported})
                 .Create("https://h/match", parameters, {Corvane::ClientInfo()});
  }
  ~Application() {
    RunToEnd(Client->DisposeAsync());
    CHECK_THROWS_AS(Client->UnsubscribeAll(), ObjectDisposed);
    Pass(30);
  }
  void Receive(std::string payload, Corvane::OrderedTexts headers) {
    RunToEnd(Realtime->Raise.Received.InvokeAsync({std::move(payload), std::move(headers)}));
  }
  void Receive(const std::string& id, const std::string& type, const std::string& confirms) {
    Receive("5", {{"message-id", id}, {"message-type", type}, {"explicit-confirmation", confirms}});
  }

  std::function<std::string()> Token = [] { return "secret"; };
  Ref<Http::ScriptedHttp> Server = std::make_shared<Http::ScriptedHttp>();
  Ref<FakeRealtime> Realtime = std::make_shared<FakeRealtime>();
  Ref<Reports> Reported = std::make_shared<Reports>();
  Ref<IMessagingClient> Client;
};
}  // namespace

TEST_CASE_FIXTURE(Application, "a refused token is tried again at once when it is new, and else waited for") {
  Corvane::LibraryLog log;
  Server->Answers = {{401, {{"corvane-engine-incident", {"errorCode=42;message=no"}}}}, kMatch};
  Corvane::Stopwatch watch;
  SUBCASE("new") {
    Token = [this] { return std::to_string(Server->Requests.size()); };
    RunToEnd(Client->Start());
    CHECK(watch() < 100);
    CHECK(Reported->Lines.empty());
  }
  SUBCASE("the same") {
    RunToEnd(Client->Start());
    CHECK(watch() / 100 == 25);
    CHECK(Reported->Lines == Texts{"Matching -> Api -> Http code '401' (code: 42, message: no)"});
  }
  CHECK(Server->Requests.size() == 2);
  CHECK_FALSE(log.Has("secret"));
}

TEST_CASE_FIXTURE(Application, "each failed attempt is told with its stage and reason, and the next follows") {
  using namespace Corvane;
  Server->Answers = {{0}, {200, {}, "["}, {200, {}, R"({"address":"h"})"}, kMatch};
  auto down = std::make_exception_ptr(
      Transports::TransportException(TransportType::WebSocket, "outer", std::make_exception_ptr(Error("root"))));
  Realtime->ConnectFailure = std::make_exception_ptr(CorvaneRetryConnectionException("", {nullptr, down}));
  RunToEnd(Client->Start());
  CHECK(Reported->Lines == Texts{"Matching -> Api -> Network -> Failed to send http request.",
                                 "Matching -> Api -> Dto deserialization failed",
                                 "Matching -> Api -> Dto validation failed", "Transport -> WebSocket -> root"});
  CHECK(Client->IsConnected());
}

TEST_CASE_FIXTURE(Application, "a client that gives up is replaced, unless it was stopped") {
  auto starting = Client->Start();
  RunToEnd(Client->Stop());
  RunToEnd(std::move(starting));
  CHECK(Reported->Lines == Texts{"Matching -> Api -> Cancelled"});
  RunToEnd(Client->Start());
  Reported->States.clear();
  Realtime->Raise.GracefullyDisconnected();
  Pass(100);
  CHECK(Reported->States == "Disconnected ");  // a server that closes each line at once isn't flooded
  Pass(1000);
  CHECK(Reported->States == "Disconnected Disconnecting Disconnected Connecting Connected ");
  Realtime->Raise.ReconnectFailed(nullptr);
  RunToEnd(Client->Stop());
  Pass(1000);
  CHECK_FALSE(Client->IsConnected());
}

TEST_CASE_FIXTURE(Application, "a message reaches each subscriber of its type, whatever the others make of it") {
  RunToEnd(Client->Start());
  auto& lines = Reported->Lines;
  auto unsubscribed =
      Client->UnsubscribedDtoReceived().Subscribe([&](auto& type, auto&) { lines.push_back("nobody for " + type); });
  Client->Subscribe<ConfirmationDto>("a", [](auto&, auto) {});
  Client->Subscribe<int>("a", [](auto&, auto) { throw Error("handler fails"); });
  Client->Subscribe<std::string>("a", [&](auto& text, auto confirm) { lines.push_back(text + (confirm ? "?" : "")); });
  Client->Subscribe<int>("b", [](auto&, auto) {}).Unsubscribe();
  Receive("1", "a", "False");
  Receive("2", "b", "false");
  Receive("3", "", "yes");
  Receive("5", {{"message-type", "a"}});
  Receive("", {{"message-type", "a"}, {"explicit-confirmation", "false"}});
  CHECK(
      lines ==
      Texts{
          "no Messaging.ConfirmationDto", "handler fails", "5", "nobody for b",
          R"(Unexpected header value type for "explicit-confirmation". Expected Boolean; Empty header value type for "message-type")",
          R"(Missing required header "explicit-confirmation")", "empty"});
}

TEST_CASE_FIXTURE(Application, "confirmations go out in their order, each once, and again after a failed send") {
  RunToEnd(Client->Start());
  std::vector<Zeb::MessagingAdapter::EventWithConfirmation<int>> events;
  Zeb::MessagingAdapter::MessagingAdapter adapter(Client);
  auto token = adapter.SubscribeWithConfirmation<int>("in.apps", [&](auto& event) { events.push_back(event); });
  Receive("m-1", "in.apps", "True");
  Receive("m-2", "in.apps", "True");
  Realtime->FailingSends = 1;
  for (int which : {1, 0, 1}) events.at(which).Confirm();
  Pass(950);
  CHECK(Realtime->Sent.size() == 1);
  Pass(100);
  auto of = [](std::string id) {
    return R"(explicit-confirmation {"messageToConfirm":{"messageId":")" + id + R"(","messageType":"in.apps"}})";
  };
  CHECK(Realtime->Sent == Texts{of("m-2"), of("m-2"), of("m-1")});

  LogCapture log;
  token = adapter.Subscribe<int>("in.apps", [](int) {});
  Receive("m-3", "in.apps", "True");
  Pass();
  CHECK(events.size() == 2);
  CHECK(Realtime->Sent.back() == of("m-3"));
  CHECK(log.Lines(LogLevel::Error).size() == 1);
}

TEST_CASE("work from another thread runs on the messaging thread, and fails instead of waiting once that has ended") {
  auto runner = std::make_shared<MessagingTaskRunner>();
  auto send = [&](std::function<void()> work) {
    return std::async(std::launch::async, [&, work] { runner->Context().Send(work); });
  };
  bool hasRun = false;
  runner->Context().Post([] { throw Error("The work fails."); });
  auto first = send([&] { hasRun = FrameLoop::IsMainThread(); });
  while (first.wait_for(std::chrono::milliseconds(1)) != std::future_status::ready) Pass();
  CHECK(hasRun);
  auto late = send([] { FAIL_CHECK("dropped work has run"); });
  runner->Dispose();
  CHECK_THROWS_AS(late.get(), ObjectDisposed);
  CHECK(As<ObjectDisposed>(Corvane::RunToFailure(runner->RunAsync([] { return Task<>(); }))));
}

TEST_CASE("a bare payload is read as its primitive") {
  PrimitiveTypeDtoFormatter formatter(std::make_shared<Corvane::NestedJsonDtoFormatter>());
  CHECK(formatter.Deserialize<std::int64_t>(" -5000000000") == -5'000'000'000);
  CHECK(formatter.Deserialize<bool>("TRUE"));
  CHECK(formatter.Deserialize<std::string>("no json") == "no json");
  CHECK(formatter.Deserialize<std::vector<int>>("[1]").size() == 1);
  CHECK_THROWS_AS(formatter.Deserialize<std::int16_t>("40000"), Corvane::DtoFormatterException);
}

TEST_CASE("each kind of alert is raised once, by the events that show its fault") {
  using namespace Alert;
  using enum MessagingAlertEngineEventType;
  struct Alerts : IMessagingAlertObserver {
    void OnAlert(const MessagingAlert& alert) override {
      Text += alert.Attachment.substr(alert.Attachment.find('\n') + 1);
    }
    std::string Text;
  };
  const std::pair<std::vector<MessagingAlertEngineEventType>, const char*> cases[] = {
      {{ConnectionCreated, ConnectionStarted, ConnectionSubscribed, ConnectionUnsubscribed, ConnectionStopped,
        ConnectionCreated},
       ""},
      {{ConnectionStarted, ConnectionStarted, ConnectionStarted},
       "New connection object has been connected before previous '7' has been stopped\n"},
      {{ConnectionSubscribed}, "Connection '7' has been subscribed before started\n"},
      {{ConnectionStarted, ConnectionSubscribed, ConnectionStopped},
       "Connection '7' has not been unsubscribed before stopped\n"},
      {{RestartFailed, DisposeFailed}, "Messaging restart failed with unexpected exception\n    ====> Error:'why'"},
      {{ExplicitConfirmationConcurrentRemove}, "Explicit confirmation storage concurrent remove : , removed: \n"},
      // However long the process has stood still, an event is at most one tick after the last.
      {{Disconnected, EngineTick, EngineTick}, ""},
      {{Disconnected, EngineTick, EngineTick, EngineTick, EngineTick},
       "MessagingClient is not connected for $00:00:02 ms\n"},
      {{Disconnected, NetworkDisabled, EngineTick, EngineTick, NetworkEnabled, EngineTick, Connected, EngineTick,
        EngineTick},
       ""},
  };
  for (auto& [events, expected] : cases) {
    HandSetClock clock({});
    auto alerts = std::make_shared<Alerts>();
    auto engine = StartAlertEngine({2000, 1000}, alerts);
    for (auto event : events) {
      clock.Advance(std::chrono::seconds(10));
      engine->HandleEvent(event, std::string("7"), std::make_exception_ptr(Error("why")));
    }
    RunToEnd(engine->DisposeAsync());
    CHECK(alerts->Text == expected);
  }
}

TEST_CASE("an attachment is cut into chunks of one size under one id") {
  auto chunks = Alert::BuildChunks(std::string(120, 'x'), 100);
  REQUIRE(chunks.size() == 3);
  CHECK(chunks[0].size() == 100);
  CHECK(chunks[2] == chunks[0].substr(0, 42) + " (3): " + std::string(16, 'x'));
  CHECK(Alert::BuildChunks("x", 48).empty());
}
