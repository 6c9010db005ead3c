#include "net/http/ScriptedHttp.h"
#include "net/realtime/client/CorvaneClientFactory.h"
#include "net/realtime/client/HashedLinkedList.h"
#include "net/realtime/shared/RealtimeTest.h"
#include "net/realtime/transports/Transport.h"

using namespace Corvane;

namespace {
struct FakeConnection : IConnection {
  std::vector<Subscription> Subscribe(ConnectionHandlers handlers) override { return Events.Subscribe(handlers); }
  bool IsConnected() const override { return IsUp; }
  const std::string& ConnectionId() const override { return Id; }
  Task<> Start(ConnectionRequest request, CancellationToken) override {
    Id = request.ConnectionId;
    OnStart(*this, request.PreferredTransportType);
    IsUp = true;
    co_return;
  }
  Task<> Stop(bool) override {
    IsUp = false;
    return {};
  }
  Task<> Send(Message message, CancellationToken) override {
    if (!IsUp) throw InvalidOperation("not connected");
    message.Headers.Add("destination", "");
    Written.push_back(std::move(message));
    co_return;
  }
  std::string Payloads() const {
    std::string all;
    for (auto& message : Written) all += message.Payload;
    return all;
  }
  void Break() {
    IsUp = false;
    Events.TransportStopped(std::make_exception_ptr(Error("broken")));
  }

  std::function<void(FakeConnection&, TransportType)> OnStart;
  ConnectionEvents<Event, AsyncEvent> Events;
  std::string Id;
  bool IsUp = false;
  std::vector<Message> Written;
};

struct Owner {
  explicit Owner(CorvaneClientSettings settings = {}) {
    Server->Answers = {{200, {}, R"({"socketSession":"a+b","transports":[]})"}};
    auto http = std::make_shared<Corvane::Http::SystemNetCorvaneHttpClient>([this] { return Server; },
                                                                            std::make_shared<NestedJsonDtoFormatter>());
    settings.ClientInfo = {"4.6.5"};
    auto connect = [this] {
      Current = std::make_shared<FakeConnection>();
      Current->OnStart = OnStart;
      return Current;
    };
    Client = CorvaneClientFactory(
                 {connect, settings, std::make_shared<Authorization::AuthorizationService>(http, LogContext())})
                 .CreateCorvaneClient();
    auto tell = [this](auto& event, const char* name) {
      Subscriptions.push_back(event.Subscribe([=, this](const auto&...) { Told += name + std::string(" "); }));
    };
    auto& events = Client->Events();
    tell(events.ConnectionInterrupted, "interrupted");
    tell(events.Reconnected, "reconnected");
    tell(events.ReconnectFailed, "failed");
    tell(events.GracefullyDisconnected, "closed");
    tell(events.HeartbeatLost, "lost");
    tell(events.HeartbeatRestored, "restored");
    tell(events.Paused, "paused");
    tell(events.Disconnected, "disconnected");
    Subscriptions.push_back(events.Received.Subscribe([this](Message message) {
      Told += message.Payload + " ";
      return Task<>();
    }));
  }
  ~Owner() {
    RunToEnd(Client->DisposeAsync());
    CHECK_THROWS_AS(Client->IsConnected(), ObjectDisposed);
    Pass(30);
    CHECK(UnfinishedTasks().empty());
  }
  Task<std::string> Connect() {
    return Client->Connect({"https://h/base", "token", std::nullopt, "/topic", "/auth"}, {});
  }

  Ref<::Http::ScriptedHttp> Server = std::make_shared<::Http::ScriptedHttp>();
  std::function<void(FakeConnection&, TransportType)> OnStart = [](auto&, auto) {};
  Ref<FakeConnection> Current;
  Ref<ICorvaneClient> Client;
  std::string Told;
  std::vector<Subscription> Subscriptions;
};
}  // namespace

TEST_CASE("the fallback follows three attempts, but not a first request that is refused") {
  struct Case {
    std::string Outcomes;  // of the attempts: x fails, r is refused, then all work
    std::string Transports, Failure;
  };
  const Case cases[] = {{"x", "WW", ""},
                        {"xxx", "WWWH", ""},
                        {"xr", "WWH", ""},
                        {"r", "W", "Can't connect corvane client via WebSocket"},
                        {"xxxx", "WWWH", "Can't connect corvane client via HttpLongPolling"}};
  for (auto& each : cases) {
    Owner owner;
    std::string tried;
    owner.OnStart = [&](auto&, TransportType type) {
      tried += ToText(type)[0];
      if (tried.size() > each.Outcomes.size()) return;
      if (each.Outcomes[tried.size() - 1] == 'r') throw Transports::TransportInvalidRequestException(type, "refused");
      throw Transports::TransportException(type, "down");
    };
    CHECK(MessageOf(RunToFailure(owner.Connect())) == each.Failure);
    CHECK(tried == each.Transports);
    CHECK(owner.Client->IsConnected() == each.Failure.empty());
    auto& requests = owner.Server->Requests;
    REQUIRE(requests.size() == tried.size());
    CHECK(requests[0].Content->Content.ends_with(R"("extraParams":{},"accessToken":"token"})"));
    CHECK(requests.back().Url ==
          (tried.size() > 1 ? "https://h/base/auth?socket_session=a%2Bb" : "https://h/base/auth"));
    CHECK(MessageOf(RunToFailure(owner.Connect())) == "Cannot start a connection that is not in the Initial state.");
  }
}

TEST_CASE_FIXTURE(Owner, "a connect fails without a network, and without a session") {
  SUBCASE("network") {
    Client->SetNetworkAvailable(false);
    Stopwatch watch;
    CHECK(As<NoNetworkConnectionException>(RunToFailure(Connect())));
    CHECK(watch() / 100 == 30);
  }
  SUBCASE("session") {
    Server->Answers = {{200, {}, R"({"socketSession":"  ","transports":[]})"}};
    CHECK(BuildReasonForException(RunToFailure(Connect())) ==
          "Corvane.Authorization.AuthorizationServiceException:Exception on 'Authorization' -> "
          "Corvane.CorvaneValidationException:Field 'socketSession' is blank");
  }
}

TEST_CASE_FIXTURE(Owner, "after a reconnect only what is still wanted and unconfirmed is sent again") {
  CancellationSource givenUp;
  auto a = Client->Send({"A"}, {}), b = Client->Send({"B"}, {}), c = Client->Send({"C"}, {});
  auto wrong = Client->Send({"W", {{"destination", "own"}}}, {});
  auto d = Client->Send({"D"}, givenUp.Token()), e = Client->Send({"E"}, {});
  RunToEnd(Connect());
  CHECK(Current->Payloads() == "ABCDE");
  CHECK(As<ArgumentError>(RunToFailure(std::move(wrong))));
  Current->Events.MessageDelivered("unknown");
  Current->Events.MessageDelivered(Current->Written[1].AcknowledgeId());
  givenUp.Cancel();
  auto(Current)->Break();
  Pass(100);
  CHECK(Told == "interrupted ");  // not at once: the server may cut each line
  Pass(500);
  CHECK((a.IsDone() && b.IsDone() && !c.IsDone()));
  CHECK(Current->Payloads() == "CE");
  RunToEnd(Client->Disconnect());
  CHECK(IsCancellation(RunToFailure(std::move(c))));
  CHECK(Told == "interrupted reconnected disconnected ");
}

TEST_CASE("each strategy settles what a receipt names, and nothing for an unknown one") {
  struct Complaints : Delivery::IDeliveryObserver {
    void DeliveryError(Delivery::DeliveryErrorReason, const std::string&, const std::exception_ptr&) override {
      ++Count;
    }
    int Count = 0;
  };
  for (auto type : {DeliveryStrategyType::Auto, DeliveryStrategyType::Individual, DeliveryStrategyType::Multiple}) {
    auto complaints = std::make_shared<Complaints>();
    auto manager = Delivery::DefaultDeliveryManager::Create(type, complaints, {});
    Delivery::DeliveryQueue tasks;
    for (int i = 0; i < 4; ++i) tasks.push_back(manager->CreateTask({}, {}));
    tasks[0]->TryCancel();
    for (auto& id : {tasks[0]->Id(), std::string("unknown"), tasks[2]->Id()}) manager->ConfirmDelivery(id);
    CHECK(manager->GetUndelivered() == Delivery::DeliveryQueue{tasks[3]});
    CHECK(tasks[1]->GetStatus() == Delivery::DeliveryTaskStatus::Completed);
    CHECK(complaints->Count == (type == DeliveryStrategyType::Individual ? 2 : 0));
  }
}

TEST_CASE("a suspended sender lets only pass-through messages out, and then the rejected ones first") {
  auto connection = std::make_shared<FakeConnection>();
  connection->IsUp = true;
  auto current = [connection](this auto) -> Task<Ref<IConnection>> { co_return connection; };
  auto sender = std::make_shared<MessageSender>(
      MessageSender::Needs{Delivery::DefaultDeliveryManager::Create(DeliveryStrategyType::Auto, nullptr, {}), current});
  sender->Start();
  sender->Suspend();
  auto queued = sender->Send({"Q"}, {});
  sender->HandleReject({"R", {{"message-id", "9"}}});
  auto passing = sender->SendPassThrough(connection, {"P"}, {});
  Pass();
  CHECK_FALSE(passing.IsDone());
  connection->Events.MessageDelivered("passThrough0");
  sender->Resume();
  Pass();
  CHECK((passing.IsDone() && queued.IsDone()));
  CHECK(connection->Payloads() == "PRQ");
  RunToEnd(sender->Stop());
}

TEST_CASE("lost heartbeats are borne up to the tolerance") {
  Owner owner({.HeartbeatLossToleranceCount = 3});
  RunToEnd(owner.Connect());
  auto first = owner.Current;
  for (char step : std::string("llrlll"))
    step == 'l' ? first->Events.HeartbeatLost() : first->Events.HeartbeatRestored();
  Pass(600);
  CHECK(owner.Told == "lost restored lost interrupted reconnected ");
  CHECK_FALSE(first->IsUp);
}

TEST_CASE_FIXTURE(Owner, "what a connection tells before the client listens is not lost") {
  OnStart = [this](FakeConnection& connection, auto) {
    connection.Events.MessageReceived.InvokeAsync({"early"}).Forget();
    if (Server->Requests.size() == 1) connection.Events.ProtocolErrorOccurred("overloaded");
  };
  RunToEnd(Connect());
  Pass(100);
  CHECK(Told == "early interrupted ");  // not at once: the server would refuse the same again
  Pass(500);
  CHECK(Told == "early interrupted early reconnected ");
  CHECK(Client->IsConnected());
}

TEST_CASE_FIXTURE(Owner, "the newest of pause and resume wins") {
  RunToEnd(Connect());
  Client->Pause({}).Forget();
  auto resuming = Client->Resume({});
  RunToEnd(Client->Pause({}));
  Pass(100);
  CHECK(resuming.IsDone());
  CHECK_FALSE(Client->IsConnected());
  RunToEnd(Client->Resume({}));
  CHECK(Told == "interrupted paused paused reconnected ");
  CHECK(Client->IsConnected());
}

TEST_CASE("a hashed list keeps the order, and refuses a key twice") {
  HashedLinkedList<int, std::string> list;
  list.Add(2, "first");
  list.Add(1, "second");
  CHECK_THROWS_AS(list.Add(2, "again"), ArgumentError);
  CHECK(*list.First() == "first");
  CHECK((list.Remove(2) && !list.Remove(2)));
  CHECK(list.First() == list.TryGetValue(1));
}
