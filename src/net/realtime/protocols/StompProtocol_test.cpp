/*
 * Plays transport and server against a protocol built by the real factory, and checks the frames
 * it sends and the events it raises. Session writes raw frames into the channel's input, takes the
 * client's frames from its output, and logs events and message ids in order in Told. A test
 * normally opens the session, pushes frames, lets time pass and compares Told with what it
 * expects. Nothing is answered by itself: each reply has to be given with Say, Push or Confirm.
 */
#include "net/realtime/protocols/StompProtocol.h"

#include "net/realtime/protocols/StompFrameConverter.h"
#include "net/realtime/shared/RealtimeTest.h"

using namespace Corvane;
using namespace Corvane::Protocols;
using namespace Stomp;
using Texts = std::vector<std::string>;

namespace {
/// A protocol whose transport and server are the test.
struct Session {
  explicit Session(DeliveryStrategyType strategy = DeliveryStrategyType::Multiple,
                   Ref<StompMessageHistory> history = std::make_shared<StompMessageHistory>()) {
    // Both intervals are 10000, which is what the CONNECT frame offers and the heartbeat test
    // reckons with.
    CorvaneClientSettings settings{
        .DeliveryStrategyType = strategy, .SendHeartbeatIntervalMs = 10'000, .ReceiveHeartbeatIntervalMs = 10'000};
    Protocol = StompProtocolFactory(settings, history, {}).Create(Channels, {TestEndpoint()});
    // Joins the label and the event's arguments into one entry: an id of 7 becomes "delivered 7",
    // and an event without arguments leaves just "lost". The lambdas keep this, so a Session must
    // stay where it is.
    auto tell = [this](std::string what) {
      return [=, this](const auto&... text) { Told.push_back((what + ... + text)); };
    };
    Subscriptions.push_back(Protocol->Delivered.Subscribe(tell("delivered ")));
    Subscriptions.push_back(Protocol->ErrorOccurred.Subscribe(tell("error ")));
    Subscriptions.push_back(Protocol->HeartbeatLost.Subscribe(tell("lost")));
    Subscriptions.push_back(Protocol->HeartbeatRestored.Subscribe(tell("restored")));
    // The id is logged before the throw, so "bad" shows up in Told although its handler fails.
    // HandlerMs is read at each call, so a change affects later messages and not one already being
    // handled.
    Subscriptions.push_back(Protocol->Received.Subscribe([this](Message message) -> Task<> {
      Told.push_back(message.Id());
      if (message.Id() == "bad") throw Error("The handler fails.");
      return DelayMs(HandlerMs);
    }));
  }
  // Also runs after tests that have stopped the protocol themselves, so Stop has to bear a second
  // call. The handlers write to this object, so what is still running gets time to finish.
  ~Session() {
    RunToEnd(Protocol->Stop(false));
    Pass(200);
  }

  // The text goes out unchecked, so a test can also send a malformed frame.
  void Say(const std::string& head, const std::string& body = "") {
    Channels.Input.TryWrite(head + "\n\n" + body + '\0');
  }
  // Message id and ack id are the same, so Told and TakeAcks can be compared directly.
  void Push(const std::string& id) { Say("MESSAGE\nmessage-id:" + id + "\nack:" + id); }
  /// The next frame that the client has sent, which is then out.
  std::optional<StompFrameBase> Take() {
    Pass();
    auto job = Channels.Output.TryRead();
    if (!job) return std::nullopt;
    (*job)->TryComplete();
    return StompFrameConverter::GetFrame((*job)->Payload);
  }
  // Empties the output and reads "id" from every frame without a check, so call it just when
  // nothing but acknowledgements is due.
  Texts TakeAcks() {
    Texts ids;
    while (auto frame = Take()) ids.push_back(*frame->Headers.Get("id"));
    return ids;
  }
  /// Gives the SUBSCRIBE frame, which is still unanswered.
  StompFrameBase Connect(const std::string& heartbeat = "0,0") {
    // The default "0,0" switches heartbeats off in both directions, so none turns up among the
    // frames a test takes. The start is kept in Starting, since it can't end before the SUBSCRIBE
    // is confirmed.
    Starting = Protocol->Start("1");
    CHECK(Take()->ToString() == std::string("CONNECT\naccept-version:1.2\nhost:h\nheart-beat:10000,10000\n\n") + '\0');
    Say("CONNECTED\nsession:s\nheart-beat:" + heartbeat);
    return Take().value();
  }
  // Works for any frame that asked for a receipt: here SUBSCRIBE, SEND and DISCONNECT.
  void Confirm(const StompFrameBase& frame) { Say("RECEIPT\nreceipt-id:" + frame.Receipt()); }
  void Open(const std::string& heartbeat = "0,0") {
    Confirm(Connect(heartbeat));
    RunToEnd(std::move(Starting));
  }

  ProtocolChannel Channels;
  Ref<IProtocol<Message>> Protocol;
  Task<> Starting;
  Texts Told;
  int HandlerMs = 0;
  // Declared last and so destroyed first, before the Told that the handlers write to.
  std::vector<Subscription> Subscriptions;
};
}  // namespace

TEST_CASE("messages are acknowledged as the strategy asks, and a repeated one is not passed on") {
  // The columns are the strategy, the "ack" header of the SUBSCRIBE, the ids passed on and the ids
  // acknowledged. Auto keeps no history, so the second "a" is passed on. Multiple sends a single
  // ACK for "c", which covers the earlier ones.
  const std::tuple<DeliveryStrategyType, std::string, Texts, Texts> cases[] = {
      {DeliveryStrategyType::Auto, "auto", {"a", "bad", "a", "c"}, {}},
      {DeliveryStrategyType::Individual, "client-individual", {"a", "bad", "c"}, {"a", "bad", "a", "c"}},
      {DeliveryStrategyType::Multiple, "client", {"a", "bad", "c"}, {"c"}},
  };
  for (auto& [strategy, mode, told, acks] : cases) {
    Session session(strategy);
    auto subscribe = session.Connect();
    CHECK(subscribe.Headers.Get("ack") == mode);
    session.Confirm(subscribe);
    Pass();
    for (auto* id : {"a", "bad", "a", "c"}) session.Push(id);
    CHECK(session.TakeAcks() == acks);
    CHECK(session.Told == told);
  }
}

TEST_CASE("the last hundred messages are known across connections") {
  auto history = std::make_shared<StompMessageHistory>();
  // Adds 101 ids, 0 to 100, so that "0" has dropped out and 1 to 100 are still known.
  for (int id = 0; id <= 100; ++id) history->Add(std::to_string(id));
  Session session(DeliveryStrategyType::Multiple, history);
  session.Open();
  // "1" has to come first: taking in "0" adds it to the full history, which would push out "1" as
  // the oldest.
  session.Push("1");
  session.Push("0");
  Pass();
  CHECK(session.Told == Texts{"0"});
}

TEST_CASE_FIXTURE(Session,
                  "messages that come before the subscription's receipt don't hold it up, and keep their order") {
  HandlerMs = 6000;
  auto subscribe = Connect();
  Push("a");
  Push("b");
  Confirm(subscribe);
  Pass();
  // The handler of "a" is still in its 6000 ms here, so the start did not wait for it.
  CHECK(Starting.IsDone());
  Push("c");
  // Applies to "b" and "c", which are handled after "a". That is why 6100 ms are enough for all
  // three.
  HandlerMs = 0;
  Pass(6100);
  CHECK(Told == Texts{"a", "b", "c"});
}

TEST_CASE("a start fails on any other answer than the expected one") {
  // The texts are the server's answers in turn. With none, the CONNECT times out, which surfaces
  // as a cancellation; a missing answer to SUBSCRIBE is reported as a subscribe failure instead.
  const std::pair<Texts, const char*> cases[] = {
      {{}, "OperationCanceled"},
      {{"ERROR"}, "ConnectionId 1: Start handshake failed. Expected Connected frame, got Error frame"},
      {{"CONNECTED"}, "No 'session' header present in Connected frame"},
      {{"nonsense"}, "Start handshake failed during connect"},
      {{"CONNECTED\nsession:s"}, "Start handshake failed during subscribe"},
      {{"CONNECTED\nsession:s", "RECEIPT\nreceipt-id:other"}, "Invalid receiptId"},
  };
  for (auto& [answers, expected] : cases) {
    Session session;
    auto starting = session.Protocol->Start("1");
    for (auto& answer : answers) {
      // Takes the client's frame before answering it, first the CONNECT and then the SUBSCRIBE.
      session.Take();
      session.Say(answer);
    }
    session.Take();
    auto reason = BuildReasonForException(RunToFailure(std::move(starting)));
    CHECK_MESSAGE(reason.contains(expected), reason);
    // An ERROR that answers the handshake fails the start and is not raised as an event as well.
    CHECK(session.Told.empty());
  }
}

TEST_CASE_FIXTURE(Session, "a heartbeat goes out when nothing else has, and silence is told once for each interval") {
  // The server sends every 5000 ms and wants to hear every 20000. Against the offer of 10000 both
  // ways, the client expects something every 10000 ms and sends every 20000.
  Open("5000,20000");
  Pass(9900);
  CHECK(Told.empty());
  // 9900 + 250 = 10150 ms, just past the first receive interval of 10000.
  Pass(250);
  CHECK(Told == Texts{"lost"});
  // 10150 + 4700 = 14850 ms is still too early for a heartbeat, and 250 ms more make 15100. A
  // tolerance of 0.75 puts it at 0.75 * 20000 = 15000.
  Pass(4700);
  CHECK_FALSE(Take());
  Pass(250);
  CHECK(Take()->Command == StompCommand::Heartbeat);
  // Brings the total to 20300 ms, past the second receive interval, hence the second "lost". Of
  // the two signals that follow, the first alone is told as "restored".
  Pass(5200);
  Protocol->TriggerReceiveHeartbeat();
  Protocol->TriggerReceiveHeartbeat();
  CHECK(Told == Texts{"lost", "lost", "restored"});
}

TEST_CASE_FIXTURE(Session, "a graceful stop passes on a late receipt, and takes no more messages") {
  Open();
  auto sending = Protocol->Send({"ü", {{"message-id", "7"}}}, {});
  auto sent = Take().value();
  CHECK(sent.ToString() ==
        std::string("SEND\ndestination:/topic\ncontent-length:2\nmessage-id:7\nreceipt:7\n\nü") + '\0');
  auto stopping = Protocol->Stop(true);
  auto disconnect = Take().value();
  // This receipt belongs to the SEND, so it is told as delivered but must not end the stop.
  Confirm(sent);
  // Arrives after Stop was called, so it is dropped and its id is missing from Told.
  Push("late");
  Pass(100);
  CHECK_FALSE(stopping.IsDone());
  Confirm(disconnect);
  Pass();
  CHECK(stopping.IsDone());
  CHECK(Told == Texts{"delivered 7"});
  CHECK(As<CommunicationException>(RunToFailure(Protocol->Send({}, {}))));
}

TEST_CASE_FIXTURE(Session, "after an ERROR frame no DISCONNECT is sent") {
  Open();
  Say("ERROR", "overloaded");
  Pass();
  // No receipt is given, so this ends because the ERROR made the stop handshake return at once.
  RunToEnd(Protocol->Stop(true));
  CHECK(Told == Texts{"error overloaded"});
  CHECK_FALSE(Take());
}
