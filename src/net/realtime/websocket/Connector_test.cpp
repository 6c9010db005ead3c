/*
 * Drives a real client through its connector against a scripted network, and compares the exact
 * requests, the order of steps, the failures and the log. The Connecting fixture supplies a client
 * with one subprotocol and no pings; a test starts the connect, lets the network answer, and then
 * runs the task to its end or its failure. The failure tests also check that the stream was
 * disposed, so that no socket outlives a failed attempt.
 */
#include "net/realtime/shared/RealtimeTest.h"
#include "net/realtime/websocket/ClientWebSocket.h"
#include "net/realtime/websocket/ScriptedNetwork.h"

using namespace Corvane;
using namespace Corvane::WebSockets;

namespace {
// Gathers the connector's reports in one text, each ended by a bar, so that a single comparison
// checks their number and order too.
struct Reports : IWebSocketConnectorObserver {
  void Error(WebSocketConnectError error, const std::string& address, const std::exception_ptr&) override {
    Text += Format("{} {}|", error, address);
  }
  std::string Text;
};

struct Connecting {
  Connecting() {
    Client->Options().AddSubProtocol("v12.stomp");
    Client->Options().SetKeepAliveInterval(0);
  }
  // The query carries a session value that must reach the server as it is, yet show up masked in
  // logs and reports.
  Task<> Start() { return Client->ConnectAsync(Uri::Parse("wss://h/p?socket_session=secret"), Caller.Token()); }

  LibraryLog Log;
  CancellationSource Caller;
  Ref<ScriptedNetwork> Network = std::make_shared<ScriptedNetwork>();
  Ref<Reports> Reported = std::make_shared<Reports>();
  Ref<CustomClientWebSocket> Client = std::make_shared<CustomClientWebSocket>(Network->Connector(Reported));
};
const std::string kUpgraded = ScriptedNetwork::kUpgraded;
}  // namespace

TEST_CASE("the answer to a key is that of the standard") {
  CHECK(HttpCommunicator::AcceptOf("dGhlIHNhbXBsZSBub25jZQ==") == "s3pPLMBiTxaQ9kYGzzhZRbK+xOo=");
}

TEST_CASE_FIXTURE(Connecting, "a client connects through a proxy's second address, and logs no secret") {
  auto cookies = std::make_shared<Corvane::Http::CookieContainer>();
  cookies->SetCookie(Uri::Parse("https://h"), "node=secret; Path=/");
  auto& options = Client->Options();
  options.SetCookies(cookies);
  options.SetProxy(WebProxy("proxy", 8080));
  options.AddExtension("a");
  options.AddExtension("b");
  // Differs from the fixture's "v12.stomp" only in case, which still counts as a duplicate; the
  // next one fails for its space.
  CHECK_THROWS_AS(options.AddSubProtocol("V12.STOMP"), ArgumentError);
  CHECK_THROWS_AS(options.AddSubProtocol("a b"), ArgumentError);
  // The first address refuses the connection, so the connector has to go on to the second.
  Network->Addresses = {"shut", "open"};

  auto connecting = Start();
  // The tunnel names the target with its port, 443 for wss, although the address in the Uri has
  // none.
  CHECK(Network->Answer("HTTP/1.1 200 Connection established\r\nVia: proxy\r\n") ==
        "CONNECT h:443 HTTP/1.1\r\nHost: h:443\r\n\r\n");
  Pass();
  auto request = Network->Answer(kUpgraded + "Set-Cookie: next=secret\r\nSec-WebSocket-Protocol: V12.stomp\r\n" +
                                 "Sec-WebSocket-Extensions: permessage-deflate; x,, y\r\n");
  // The key is random, so its 24 characters, the Base64 form of 16 bytes, are cut out before the
  // comparison. "Key: " is 5 characters long.
  CHECK(request.erase(request.find("Key: ") + 5, 24) ==
        "GET /p?socket_session=secret HTTP/1.1\r\nHost: h:443\r\nConnection: Upgrade\r\nUpgrade: websocket\r\n"
        "Sec-WebSocket-Version: 13\r\nSec-WebSocket-Key: \r\nSec-WebSocket-Extensions: a; b\r\n"
        "Sec-WebSocket-Protocol: v12.stomp\r\nCookie: node=secret\r\n\r\n");
  RunToEnd(std::move(connecting));
  CHECK(Network->Steps == "resolve proxy|connect shut:8080|connect open:8080|tls h|");
  CHECK(Reported->Text == "SocketConnectFailed shut:8080|");
  // The server answered "V12.stomp", but the client reports the spelling it had asked for.
  CHECK(Client->SubProtocol() == "v12.stomp");
  // The answer "permessage-deflate; x,, y" is split at both signs, and the empty piece between the
  // commas is dropped.
  CHECK(options.NegotiatedExtensions() == std::vector<std::string>{"permessage-deflate", "x", "y"});
  CHECK(Client->CompressionMode() == WebSocketCompressionMode::PerMessageDeflate);
  CHECK(Log.Has("Set-Cookie: ***"));
  // Covers the session in the path, the cookie sent and the cookie received, since all three have
  // this value.
  CHECK_FALSE(Log.Has("secret"));
  CHECK_THROWS_AS(options.AddExtension("late"), InvalidOperation);
  CHECK(MessageOf(RunToFailure(Start())) == "The WebSocket has already been started.");
}

TEST_CASE("an answer that is no upgrade fails the connect and closes the socket") {
  // Each answer is paired with a part of the expected reason. The 1x1 status isn't a number; 403
  // is a client error and gets its own exception, while 503 doesn't. A repeated Upgrade header is
  // refused even though its value is right. The endless header has 70,000 characters, more than
  // the 65,536 allowed for a head.
  const std::pair<std::string, const char*> cases[] = {
      {"", "Unable to connect"},
      {"HTTP/1.0 101 Switching\r\n", "unsupported header(s)"},
      {"HTTP/1.1 1x1\r\n", "unsupported header(s)"},
      {"HTTP/1.1 403 No\r\n", "WebSocketInvalidRequestException:Received Forbidden status code"},
      {"HTTP/1.1 503 Later\r\n", "WebSocketFailure:Unable to connect"},
      {"HTTP/1.1 101\r\nConnection: Upgrade\r\nUpgrade: websocket\r\n", "Unable to connect"},
      {"HTTP/1.1 101\r\nSec-WebSocket-Accept: wrong\r\n",
       "The 'Sec-WebSocket-Accept' header value 'wrong' is invalid."},
      {kUpgraded + "Upgrade: websocket\r\n", "Unable to connect"},
      {kUpgraded + "no colon\r\n", "unsupported header(s)"},
      {kUpgraded + "Sec-WebSocket-Protocol: chat\r\n", "only accepting 'chat' protocol(s)"},
      {kUpgraded + "Endless: " + std::string(70'000, 'x'), "unsupported header(s)"},
  };
  for (auto& [answer, expected] : cases) {
    Connecting client;
    auto connecting = client.Start();
    client.Network->Answer(answer);
    auto reason = BuildReasonForException(RunToFailure(std::move(connecting)));
    CHECK_MESSAGE(reason.contains(expected), reason);
    CHECK(client.Network->Stream->IsDisposed);
    // The socket itself did connect and the peer did answer, so the connector's observer hears of
    // no connect error.
    CHECK(client.Reported->Text.empty());
  }
}

TEST_CASE_FIXTURE(Connecting, "a peer that stays silent or refuses keeps no socket") {
  SUBCASE("in the opening handshake") {
    CHECK(MessageOf(RunToFailure(Start())) == "Failed to connect to web socket in 15 seconds");
    // The address in the report is masked as well.
    CHECK(Reported->Text == "HandshakeFailed wss://h/p?socket_session=***|");
  }
  SUBCASE("in the TLS handshake") {
    Network->IsTlsSilent = true;
    CancelAfterMs(Caller, 100);
    // The cancellation arrives as the inner error, since a connect fails with the exception types
    // of WebSockets.
    CHECK(IsCancellation(InnerOf(RunToFailure(Start()))));
  }
  SUBCASE("as a proxy") {
    Client->Options().SetProxy(WebProxy("proxy", 8080));
    auto connecting = Start();
    Network->Answer("HTTP/1.1 407 Proxy Authentication Required\r\n");
    CHECK(MessageOf(RunToFailure(std::move(connecting))) == kUnableToConnect);
  }
  // Runs after each of the subcases, whichever stage the connect had reached.
  CHECK(Network->Stream->IsDisposed);
}
