// The messaging client against the local services' push line, in one process and on stepped time.
// Seconds: 30
#include "ServicesPlugin.h"
#include "localservices/Backend.h"
#include "net/realtime/messaging/MessagingClientFactory.h"
#include "net/realtime/messaging/RequestedTransportFactory.h"
#include "net/realtime/shared/RealtimeTest.h"
#include "net/realtime/sockets/MemoryStream.h"

using namespace Corvane::WebSockets;
using Corvane::Pass;
using LocalServices::Fault;
using LocalServices::LineFault;

namespace {
LocalServices::Time Now() { return 1'772'445'600'000 + LocalServices::Time(FrameLoop::Main().Now(Clock::Real) * 1000); }

/// Takes the place of the sockets: the server's side of each WebSocket is a frame layer too.
struct DirectConnector : IWebSocketConnector {
  explicit DirectConnector(LocalServices::Services& services) : Services(services) {}

  Task<WebSocketConnectResult> Connect(Corvane::Uri uri, CustomClientWebSocketOptions,
                                       CancellationToken token) override {
    co_await NextFrame(token);
    if (Refusal) throw WebSocketFailure(kUnableToConnect);
    auto stream = std::make_shared<Corvane::Sockets::MemoryStream>();
    auto server = WebSocketFrameLayer::CreateFromStream(stream->OtherEnd(), {.IsServer = true});
    auto send = [=](std::string message) {
      if (server->State() != WebSocketConnectionState::Open) return;
      Corvane::FailureOf(server->SendAsync(message, WebSocketMessageKind::Binary, true, false, {})).Forget();
    };
    auto close = [=](LocalServices::LineEnd::How how) {
      using enum LocalServices::LineEnd::How;
      if (how == Cut || server->State() != WebSocketConnectionState::Open) return server->Abort();
      auto code = how == Clean ? WebSocketCloseCode::NormalClosure : WebSocketCloseCode::InternalServerError;
      Corvane::FailureOf(server->CloseOutputAsync(code, "", {})).Forget();
    };
    auto opening =
        Services.Open({"GET", uri.PathAndQuery(), {{"sec-websocket-protocol", "v12.stomp"}}}, Now(), {send, close});
    if (!opening.Line) throw WebSocketInvalidRequestException("refused");
    Corvane::FailureOf(Serve(server, opening.Line)).Forget();
    co_return WebSocketConnectResult{WebSocketFrameLayer::CreateFromStream(stream, {})};
  }

  static Task<> Serve(Ref<WebSocketFrameLayer> server, Ref<LocalServices::PushLine> line) {
    for (std::string buffer(4096, '\0');;) {
      auto message = co_await server->ExtReceiveAsync(buffer, {});
      if (message.CloseStatus) co_return server->Dispose();
      co_await NextFrame();
      line->Receive(std::string_view(buffer).substr(0, message.Count), Now());
    }
  }

  LocalServices::Services& Services;
  bool Refusal = false;
};

struct PushLine {
  explicit PushLine(bool hasWebSocket = true, Messaging::MessagingClientFactory::Needs needs = {}) {
    Connector->Refusal = !hasWebSocket;
    needs.Formatter = std::make_shared<Corvane::NestedJsonDtoFormatter>();
    needs.Connection.Plugin = std::make_shared<ServicesPlugin>(Services, Now, IsReachable, Random);
    needs.TransportFactory =
        std::make_shared<Messaging::RequestedTransportFactory>(Messaging::RequestedTransportFactory::Needs{
            .Connection = needs.Connection, .ConnectionTimeoutMs = 10'000, .Connector = Connector});
    auto parameters = [this](this auto, CancellationToken) -> Task<Messaging::Matching::MatchingParameters> {
      co_return std::map<std::string, std::string>{
          {"sessionToken", Services.Inside().Sessions.IssueSessionToken("7", "one", "device", Now())}};
    };
    Client = Messaging::MessagingClientFactory(needs).Create("https://h:443/messaging-corvane/public/match", parameters,
                                                             {Corvane::ClientInfo()});
    Client->Subscribe<int>("number", [this](int number, auto confirm) {
      Arrived.push_back(number);
      if (confirm) confirm();
    });
    Client->Start().Forget();
  }
  ~PushLine() {
    RunToEnd(Client->DisposeAsync(), 11 * 60);
    Pass(200);
    for (auto& complaint : Services.Noted().Complaints) FAIL_CHECK(complaint);
    for (auto& task : UnfinishedTasks()) FAIL_CHECK("unfinished: ", task);
  }

  LocalServices::Pushes& Pushes() { return Services.Inside().Pushes; }
  /// Every second one asks for a confirmation.
  void Push() {
    Pushes().Send("7", "number", Sent.size(), Sent.size() % 2);
    Sent.push_back(int(Sent.size()));
  }
  void Await(const std::function<bool()>& condition) { RunToEnd(WaitUntil(condition), 90 * 60); }
  void AwaitConnection() {
    Await([this] { return Client->IsConnected(); });
  }
  int Calls(std::string_view part) { return Services.Noted().CountCalls(part); }

  LocalServices::Services Services{{.Content = "content/services", .IsTest = true}};
  Subscription Ticks = FrameLoop::Main().Attach(FramePoint::Start, [this] { Services.Tick(Now()); });
  bool IsReachable = true;
  std::minstd_rand Random;
  Ref<DirectConnector> Connector = std::make_shared<DirectConnector>(Services);
  Ref<Messaging::IMessagingClient> Client;
  std::vector<int> Sent, Arrived;
};

using Mishap = std::function<void(PushLine&)>;

Mishap Disturbance(LineFault fault) {
  return [=](PushLine& line) { line.Pushes().Disturb(fault, Now()); };
}
/// The line is cut, and the next calls go wrong so.
Mishap CutWith(Fault fault) {
  return [=](PushLine& line) {
    line.Services.Faults.push_back(fault);
    line.Pushes().Disturb(LineFault::Cut, Now());
  };
}
/// The frames stand still meanwhile, as they do in the background.
Mishap Background(double seconds) {
  return [=](PushLine& line) {
    line.Client->Pause().Forget();
    FrameLoop::Main().Sleep(seconds);
    line.Client->Resume().Forget();
  };
}

const std::pair<std::string, Mishap> kMishaps[] = {
    {"cut", Disturbance(LineFault::Cut)},
    {"closed", Disturbance(LineFault::Close)},
    {"closed with an error", Disturbance(LineFault::CloseBadly)},
    {"silent", Disturbance(LineFault::FallSilent)},
    {"ERROR frame", Disturbance(LineFault::Error)},
    {"delivered twice", [](PushLine& line) { line.Pushes().DeliversTwice = true; }},
    {"answers lost", [](PushLine& line) { line.Services.Faults.push_back({"push", Fault::Kind::AnswerLost, 3}); }},
    {"answers late",
     [](PushLine& line) {
       line.Services.Faults.push_back({.Path = "push", .Is = Fault::Kind::Delay, .Count = 2, .Delay = 11'000});
     }},
    {"refused", CutWith({"push", Fault::Kind::Answer, 4, 403})},
    {"server down", CutWith({"", Fault::Kind::Answer, 9, 503})},
    {"a moment in the background", Background(1)},
    {"a day in the background", Background(86'400)},
    {"focus lost",
     [](PushLine& line) {
       line.Client->Pause().Forget();
       Pass(100);
       line.Client->Resume().Forget();
     }},
    {"offline",
     [](PushLine& line) {
       line.Client->SetNetworkAvailable(line.IsReachable = false);
       line.Pushes().Disturb(LineFault::Cut, Now());
       Pass(3000);
       line.Client->SetNetworkAvailable(line.IsReachable = true);
     }},
};
}  // namespace

TEST_CASE("whatever befalls the line, and whenever, every push arrives once and in its order, and is settled") {
  for (bool hasWebSocket : {true, false}) {
    for (auto& [name, mishap] : kMishaps) {
      INFO(name, ", WebSocket: ", hasWebSocket);
      PushLine line(hasWebSocket);
      line.Push();
      // Twice while pushes are on their way, then again and again while the client is still coming back.
      for (int delayMs : {0, 30, 60, 90}) {
        if (delayMs <= 30) line.AwaitConnection();
        line.Push();
        line.Push();
        Pass(delayMs);
        mishap(line);
        line.Push();
      }
      line.Await([&] { return line.Pushes().Waiting("7").empty() && line.Arrived.size() >= line.Sent.size(); });
      Pass(100);
      CHECK(line.Arrived == line.Sent);
    }
  }
}

TEST_CASE("a client ends all its tasks whenever it is disposed, also before a silent server") {
  for (bool hasWebSocket : {true, false}) {
    for (int frames = 0; frames < 24; ++frames) {
      INFO(frames, " frames, WebSocket: ", hasWebSocket);
      PushLine line(hasWebSocket);
      line.Push();
      line.Push();
      if (!hasWebSocket) line.Await([&] { return line.Calls("push/auth") == 4; });
      Pass(frames * 10);
      if (frames % 2) line.Pushes().Disturb(LineFault::FallSilent, Now());
      if (frames % 3) line.Client->Pause().Forget();
    }
  }
}

TEST_CASE("a quiet line stays up on its heartbeats") {
  for (bool hasWebSocket : {true, false}) {
    PushLine line(hasWebSocket);
    line.AwaitConnection();
    Pass(70'000);
    CHECK(line.Client->IsConnected());
    CHECK(line.Calls("push/auth") == (hasWebSocket ? 1 : 4));  // prolonged before each of the three further attempts
  }
}

TEST_CASE("a paused client is not connected, and resumes on its session") {
  PushLine line;
  line.AwaitConnection();
  RunToEnd(line.Client->Pause());
  line.Push();
  Pass(2000);
  CHECK_FALSE(line.Client->IsConnected());
  CHECK(line.Pushes().CountSubscribers() == 0);
  RunToEnd(line.Client->Resume());
  line.Await([&] { return line.Arrived == line.Sent; });
  CHECK(line.Calls("match") == 1);
}

TEST_CASE("telemetry follows the client, and alerts when it stays unconnected") {
  HandSetClock clock({});
  auto frames = FrameLoop::Main().Attach(FramePoint::Start, [&] { clock.Advance(std::chrono::milliseconds(10)); });
  std::vector<Messaging::Events::MessagingEventData> records;
  auto observer = std::make_shared<Messaging::Events::DelegateMessagingEventObserver>(
      [&](auto& event) { event.Apply([&](auto& record) { records.push_back(record); }); });
  Messaging::MessagingClientFactory::Needs needs{.EventObserver = observer,
                                                 .AlertConfig = {{3000, 100, 60'000, 10'000}}};
  auto names = [&] {
    std::string all;
    for (auto& record : std::exchange(records, {})) all += record.Name.substr(4) + " ";
    return all;
  };
  PushLine line(false, needs);
  CHECK_THROWS_WITH(Messaging::MessagingClientFactory(needs).Create("", {}, {Corvane::ClientInfo()}),
                    "You have created a new instance of MessagingClient before disposed a previous one");
  line.Push();
  line.Push();
  Pass(5000);
  CHECK(records.at(1).Values.Get("mns_event_metadata_reason") == Corvane::Format("[{0}, {0}, {0}]", kUnableToConnect));
  CHECK(records.back().Values.Get("mns_mns_event_metadata_time_to_complete_ms") == "0");
  CHECK(names() ==
        "ActivatePreferred PreferredFailed ActivateFallback FallbackActivated Connected ConfirmationCreated "
        "ConfirmationScheduled ConfirmationCompleted ");

  RunToEnd(line.Client->Pause());
  Pass(5000);
  CHECK(records.empty());
  line.Services.Faults.push_back({.Path = "push", .Is = Fault::Kind::Delay, .Delay = 9000});
  line.Client->Resume().Forget();
  Pass(8000);
  auto chunk = records.at(1).Values.Get("mns_event_metadata_chunk_content").value();
  CHECK(chunk.contains(" (1): Messaging:4.6.5\nMessagingClient is not connected for $00:00:03 ms\n"));
  CHECK(chunk.contains("|Debug|"));
  for (auto& record : records)
    CHECK_FALSE(record.Values.Get("mns_event_metadata_chunk_content").value_or("").contains("eyJ"));
  CHECK(names().starts_with("Reconnecting NotConnected "));
}
