/*
 * Runs the WebSocket transport over a scripted network, where a test supplies the server's
 * handshake and frames and reads the bytes that the client has written. The fixture opens the
 * connection, feeds in frames, queues jobs and notes the message of each reported stop. The cases
 * cover compression in both directions, close codes, the ways a connection ends and the exceptions
 * of a failed start.
 */
#include "net/realtime/transports/WebSocketTransport.h"

#include "net/realtime/shared/RealtimeTest.h"
#include "net/realtime/websocket/ScriptedNetwork.h"

using namespace Corvane;
using namespace Corvane::Transports;
using namespace Corvane::WebSockets;
using namespace std::string_literals;

namespace {
struct Line {
  Task<> Begin() {
    TransportRequest request{TestEndpoint(), CompressionSettings(true), {"v12.stomp"}};
    return Transport->Start(request, Channels, TransferMode::Binary, "1", {});
  }
  // Returns the client's handshake request. By default the answer names no extension, so nothing
  // is compressed.
  std::string Open(const std::string& extensions = "") {
    auto starting = Begin();
    auto request = Network->Answer(ScriptedNetwork::kUpgraded + ("Sec-WebSocket-Extensions: " + extensions) + "\r\n");
    RunToEnd(std::move(starting));
    return request;
  }
  ~Line() {
    RunToEnd(Transport->Stop(false));
    Pass(20);
  }
  void Hear(FrameHeader header, std::string_view payload) {
    Network->Stream->Incoming.TryWrite(EncodeFrame(header, payload));
    // Gives the receive loop time to take the frame before the test looks at the result.
    Pass();
  }
  Task<> Send(std::string payload) {
    auto job = std::make_shared<Job<Bytes>>(std::move(payload));
    Channels.Input.TryWrite(job);
    return job->Completion();
  }
  /// The code in the one frame that was written; 0 where there is none.
  int CloseCodeSent() {
    auto bytes = Network->Stream->TakeWritten();
    // A client masks its frames: two bytes of header, four of mask and two of code make eight. The
    // code is unmasked with the first two mask bytes; 0x03 and 0xE8 give 1000.
    if (bytes.size() != 8 || bytes[0] != '\x88') return 0;
    return std::uint8_t(bytes[6] ^ bytes[2]) << 8 | std::uint8_t(bytes[7] ^ bytes[3]);
  }

  Ref<ScriptedNetwork> Network = std::make_shared<ScriptedNetwork>();
  Ref<WebSocketTransport> Transport = std::make_shared<WebSocketTransport>(
      std::make_shared<CustomClientWebSocket>(Network->Connector()), LogContext(), 10'000);
  TransportChannel Channels;
  std::vector<std::string> Stops;
  Subscription Stopped = Transport->Stopped.Subscribe([this](auto& failure) { Stops.push_back(MessageOf(failure)); });
};

std::string Deflated(std::string_view bytes) { return *DeflateMessageEncoder(nullptr).Encode(bytes); }
constexpr FrameHeader kPacked{Opcode::Binary, true, true};
// The examples of RFC 7692: "Hello", and the same again as a reference to the first.
const std::string kHello = "\xF2\x48\xCD\xC9\xC9\x07\x00"s, kHelloAgain = "\xF2\x00\x11\x00\x00"s;
}  // namespace

TEST_CASE_FIXTURE(Line, "long messages go out compressed where the server has agreed to forget them") {
  bool agrees = false;
  SUBCASE("agreed") { agrees = true; }
  SUBCASE("not agreed") {}
  auto request = Open(agrees ? "permessage-deflate; client_no_context_takeover" : "permessage-deflate");
  CHECK(request.starts_with(
      "GET /base?transport_type=websocket&transport_sub_protocol=v12.stomp&socket_session=a%2Bb%2Fc%3D HTTP/1.1"));
  CHECK(request.contains("Extensions: permessage-deflate; client_no_context_takeover\r\n"));
  // A payload of 1536 bytes is the longest to stay plain. In the first byte of a frame, 0x82 is a
  // whole binary message, and the compression bit 0x40 makes it 0xC2.
  RunToEnd(Send(std::string(1536, 'x')));
  CHECK(Network->Stream->TakeWritten()[0] == '\x82');
  RunToEnd(Send(std::string(1537, 'x')));
  CHECK(Network->Stream->TakeWritten()[0] == (agrees ? '\xC2' : '\x82'));
}

TEST_CASE_FIXTURE(Line, "messages arrive whole, whether cut, compressed, or referring back to others") {
  Open("permessage-deflate");
  std::string wide(10'000, 'w');
  // Only the first frame of a cut message bears the compression mark; here it has three of the
  // seven bytes.
  Hear({Opcode::Text, false, true}, kHello.substr(0, 3));
  Hear({Opcode::Continuation}, kHello.substr(3));
  // Larger than the receive buffer of 4096 bytes, so it comes in several pieces. Being
  // uncompressed, it must leave the history alone that the next message refers to.
  Hear({Opcode::Binary}, wide);
  Hear(kPacked, kHelloAgain);
  Hear(kPacked, "\x00"s);
  Hear(kPacked, Deflated(wide));
  Hear(kPacked, "\xF3\x48\xCD\xC9\xC9\x07\x00\x00"s);  // "Hello" in a final block
  // A final block ends a deflate stream, yet the history has to outlast it for this reference to
  // work.
  Hear(kPacked, kHelloAgain);
  for (auto& expected : {"Hello"s, wide, "Hello"s, ""s, wide, "Hello"s, "Hello"s}) {
    CHECK(Channels.Output.TryRead() == expected);
  }
}

TEST_CASE("a compressed message that is bad closes the connection with the right code") {
  const std::tuple<FrameHeader, std::string, int> cases[] = {
      {kPacked, "\xFF\xFF", 1007},
      {kPacked, kHelloAgain, 1007},
      {{Opcode::Text, true, true}, Deflated("\xFF"), 1007},
      {kPacked, Deflated(std::string(kLargestMessage + 1, '\0')), 1009},
  };
  for (auto& [header, payload, code] : cases) {
    // Each case needs a connection of its own, since it ends the one it uses.
    Line line;
    line.Open("permessage-deflate; server_no_context_takeover");
    line.Hear(kPacked, kHello);
    line.Hear(header, payload);
    CHECK(line.CloseCodeSent() == code);
    CHECK(line.Stops == std::vector{"ConnectionId 1: Receive failed"s});
  }
}

TEST_CASE_FIXTURE(Line, "however the connection ends, it is told once and no job is left waiting") {
  Open();
  // Stays empty where the stop is reported without a failure.
  std::string stop;
  SUBCASE("the server closes with an error, which is answered") {
    // The two bytes are the close code: 3 * 256 + 243 = 1011.
    Hear({Opcode::Close}, "\x03\xF3");
    CHECK(CloseCodeSent() == 1011);
    CHECK(MessageOf(RunToFailure(Channels.Output.Read())) == "Websocket closed with error: InternalServerError.");
    CHECK(RunToFailure(Send("late")));
  }
  SUBCASE("the stream breaks") {
    Network->Stream->Incoming.TryClose();
    stop = "ConnectionId 1: Receive failed";
  }
  SUBCASE("a send fails") {
    Network->Stream->Outgoing.TryClose();
    // The second job never reaches the socket; it fails when the channels are closed.
    auto first = Send("a"), second = Send("b");
    CHECK(MessageOf(RunToFailure(std::move(first))) == (stop = "Send failed"));
    CHECK(As<TransportException>(RunToFailure(std::move(second))));
  }
  SUBCASE("two graceful stops wait five seconds for a server that doesn't answer") {
    Stopwatch watch;
    auto first = Transport->Stop(true);
    RunToEnd(Transport->Stop(true));
    // Allows for up to 99 ms of delay beyond the 5000.
    CHECK(watch() / 100 == 50);
    // A second close frame would make the written bytes longer than eight and the result 0.
    CHECK(CloseCodeSent() == 1000);
  }
  // Outlasts the 1000 ms that a hurried close may take.
  Pass(1100);
  CHECK(Stops == std::vector{stop});
  CHECK(Network->Stream->IsDisposed);
}

TEST_CASE_FIXTURE(Line, "a failed start says whether trying again is of use") {
  auto starting = Begin();
  std::string expected = "Corvane.TimeoutException";
  // With no answer at all, the connection timeout of 10 seconds ends the start.
  SUBCASE("silence") {}
  SUBCASE("401") {
    Network->Answer("HTTP/1.1 401 No\r\n");
    expected = "Corvane.Transports.TransportInvalidRequestException";
  }
  SUBCASE("503") {
    Network->Answer("HTTP/1.1 503 Later\r\n");
    expected = "Corvane.Transports.TransportConnectException";
  }
  CHECK(FullTypeNameOf(RunToFailure(std::move(starting))) == expected);
  // A start that fails tells it through its task alone.
  CHECK(Stops.empty());
}
