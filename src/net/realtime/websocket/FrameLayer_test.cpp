/*
 * Checks the frame layer byte by byte over a stream in memory, with no network. Wire plays the
 * peer: Feed puts raw frames on the incoming side, ReceiveAll turns what the socket delivers into
 * one line of text, and Sent decodes the frame that the socket wrote. Close codes, joined
 * fragments, masks and headers are thus compared as plain strings. The later tests use timed
 * passes to check the closing wait and the keep-alive pings.
 */
#include "net/realtime/shared/RealtimeTest.h"
#include "net/realtime/sockets/MemoryStream.h"
#include "net/realtime/websocket/WebSocketFrameLayer.h"

using namespace Corvane;
using namespace Corvane::WebSockets;
using namespace std::string_literals;

namespace {
struct Wire {
  explicit Wire(WebSocketFrameLayer::Setup setup = {}) : Socket(WebSocketFrameLayer::CreateFromStream(Stream, setup)) {}
  ~Wire() {
    Socket->Dispose();
    Pass();
  }
  /// A byte at a time, then the end of the stream.
  void Feed(const std::string& bytes) {
    // Single bytes make headers, lengths and characters arrive split, so the socket has to put
    // them together itself.
    for (char byte : bytes) Stream->Incoming.TryWrite({byte});
    Stream->Incoming.TryClose();
  }
  /// "Text:ab|Binary*:c|": each message with its kind, and a star where each of its pieces is compressed.
  std::string ReceiveAll() {
    std::string told, message;
    // Starts as true and is combined with each piece, so one uncompressed piece clears the star.
    // The exchange below sets it back for the next message.
    bool isCompressed = true;
    try {
      // Three bytes are fewer than some messages have, so a single frame may need several
      // receives.
      for (char buffer[3];;) {
        auto piece = RunToEnd(Socket->ExtReceiveAsync(buffer, {}));
        if (piece.CloseStatus) return told + Format("Close {} {}", *piece.CloseStatus, piece.CloseStatusDescription);
        message.append(buffer, piece.Count);
        isCompressed &= piece.IsCompressed;
        if (!piece.EndOfMessage) continue;
        told += Format("{}{}:{}|", piece.MessageType, std::exchange(isCompressed, true) ? "*" : "",
                       std::exchange(message, {}));
      }
    } catch (const WebSocketFailure& failure) {
      return told + ToText(failure.Kind);
    }
  }
  /// The first byte and the unmasked payload of the one frame that was sent.
  std::string Sent() {
    auto bytes = Stream->TakeWritten();
    if (bytes.empty()) return bytes;
    // Skips 2 bytes of header and 4 of mask, which is right only for payloads of up to 125 bytes.
    // The mask stands at bytes 2 to 5 and repeats after every fourth payload byte.
    auto payload = bytes.substr(6);
    for (size_t i = 0; i < payload.size(); ++i) payload[i] ^= bytes[2 + i % 4];
    return bytes[0] + payload;
  }
  Ref<Sockets::MemoryStream> Stream = std::make_shared<Sockets::MemoryStream>();
  Ref<WebSocketFrameLayer> Socket;
};
const WebSocketFrameLayer::Setup kDeflate{.Extensions = {"permessage-deflate"}};
}  // namespace

TEST_CASE("a frame that breaks the rules is answered with the right close code") {
  struct Case {
    const char* What;
    std::string Bytes;
    int Code;
    bool Deflates = false;
  };
  // The first byte joins the final bit 0x80, the compressed bit 0x40, the reserved bits 0x20 and
  // 0x10, and the opcode. So 0xC2 is a whole compressed binary frame, and 0xA2 one with the second
  // reserved bit. The length 7E 00 01 spells 1 in the long form. The growing fragments announce
  // 0x02000000 bytes, 32 MiB, on top of the one byte received. The F4 90 case declares 125 bytes
  // but sends two, so the text must be refused before the frame is complete.
  const Case cases[] = {
      {"compressed without deflate", "\xC2\x00"s, 1002},
      {"second reserved bit", "\xA2\x00"s, 1002, true},
      {"third reserved bit", "\x92\x00"s, 1002},
      {"unknown data opcode", "\x83\x00"s, 1002},
      {"unknown control opcode", "\x8B\x00"s, 1002},
      {"masked", "\x82\x81wxyzA", 1002},
      {"continues nothing", "\x80\x00"s, 1002},
      {"a message inside a message", "\x01\x01x\x81\x01y", 1002},
      {"fragmented ping", "\x09\x00"s, 1002},
      {"long ping", "\x89\x7E\x00\x7E"s, 1002},
      {"compressed ping", "\xC9\x00"s, 1002, true},
      {"compressed continuation", "\x42\x01x\xC0\x01y", 1002, true},
      {"length in too long a form", "\x82\x7E\x00\x01x"s, 1002},
      {"negative length", "\x82\x7F\xFF\xFF\xFF\xFF\xFF\xFF\xFF\xFF", 1002},
      {"endless length", "\x82\x7F\x7F\xFF\xFF\xFF\xFF\xFF\xFF\xFF", 1009},
      {"fragments that grow too long", "\x02\x01x\x80\x7F\x00\x00\x00\x00\x02\x00\x00\x00"s, 1009},
      {"overlong character", "\x81\x02\xC0\xAF", 1007},
      {"surrogate", "\x81\x03\xED\xA0\x80", 1007},
      {"beyond the last character, before the frame is whole", "\x81\x7D\xF4\x90", 1007},
      {"text ends inside a character", "\x01\x01\xE2\x80\x00"s, 1007},
      {"close with one byte", "\x88\x01\x03", 1002},
      {"close code 1005", "\x88\x02\x03\xED", 1002},
      {"close code 2999", "\x88\x02\x0B\xB7", 1002},
      {"close code 5000", "\x88\x02\x13\x88", 1002},
      {"close reason that is no text", "\x88\x03\x03\xE8\xFF", 1002},
  };
  for (auto& each : cases) {
    INFO(std::string(each.What));
    Wire wire(each.Deflates ? kDeflate : WebSocketFrameLayer::Setup());
    wire.Feed(each.Bytes);
    CHECK(wire.ReceiveAll() == "ConnectionClosedPrematurely");
    // The answer is a final close frame, 0x88, with the code in two bytes, high byte first: 1002
    // is 03 EA.
    CHECK(wire.Sent() == "\x88"s + char(each.Code >> 8) + char(each.Code));
    CHECK(wire.Socket->State() == WebSocketConnectionState::Aborted);
    CHECK(wire.Stream->IsDisposed);
  }
}

TEST_CASE("messages are joined across frames, and a ping between them is answered") {
  Wire wire(kDeflate);
  // The euro sign, E2 82 AC, is split over the first and last fragment, with a ping, a pong and an
  // empty fragment in between. The compressed text carries the byte FF, which isn't valid UTF-8
  // and yet passes: the layer hands on compressed payloads as they came. 0B B8 is 3000.
  wire.Feed("\x01\x02x\xE2\x89\x02hi\x8A\x01z\x00\x00\x80\x02\x82\xAC"s + "\x82\x00"s +
            "\x41\x01\xFF\x00\x01y\x80\x01z"s + "\x88\x04\x0B\xB8ok");
  CHECK(wire.ReceiveAll() == "Text:x€|Binary:|Text*:\xFFyz|Close 3000 ok");
  // Just the pong, with the ping's payload: receiving the peer's close sends nothing by itself,
  // hence the state below.
  CHECK(wire.Sent() == "\x8Ahi");
  CHECK(wire.Socket->State() == WebSocketConnectionState::CloseReceived);
}

TEST_CASE("a stream that ends inside a frame fails the receive") {
  // The streams end after the first byte, inside the extended length, inside a payload and inside
  // a ping's payload.
  for (auto& bytes : {"\x82"s, "\x82\x7E\x01"s, "\x82\x05xy"s, "\x89\x02x"s}) {
    Wire wire;
    wire.Feed(bytes);
    CHECK(wire.ReceiveAll() == "ConnectionClosedPrematurely");
  }
}

TEST_CASE("a sent frame is masked and has the shortest header") {
  // With the mask bit 0x80, the marks 125, 126 and 127 become FD, FE and FF. The sizes are the
  // last with no extra length, the first with two bytes and the first that needs eight.
  const std::pair<size_t, std::string> cases[] = {
      {125, "\x82\xFD"}, {126, "\x82\xFE\x00\x7E"s}, {65536, "\x82\xFF\x00\x00\x00\x00\x00\x01\x00\x00"s}};
  Wire wire;
  for (auto& [size, header] : cases) {
    RunToEnd(wire.Socket->SendAsync(std::string(size, 'x'), WebSocketMessageKind::Binary, true, false, {}));
    auto bytes = wire.Stream->TakeWritten();
    CHECK(bytes.starts_with(header));
    CHECK(bytes.size() == header.size() + 4 + size);
  }
  // A first fragment: no final bit, the compressed bit 0x40 and opcode 1 make 0x41.
  RunToEnd(wire.Socket->SendAsync("first", WebSocketMessageKind::Text, false, true, {}));
  CHECK(wire.Sent() == "\x41"s + "first");
  // Also asked to be compressed, but only the first frame of a message bears that bit, so the last
  // one is a bare final continuation, 0x80.
  RunToEnd(wire.Socket->SendAsync("last", WebSocketMessageKind::Text, true, true, {}));
  CHECK(wire.Sent() == "\x80last");
}

TEST_CASE("closing waits for the peer's close frame, and a second at most for the end of the stream") {
  Wire wire;
  // 1006 may not be put in a close frame, so it is refused before a byte is written; the next
  // check finds the stream untouched.
  CHECK_THROWS_AS(wire.Socket->CloseOutputAsync(WebSocketCloseCode(1006), "", {}).Forget(), ArgumentError);
  auto closing = wire.Socket->CloseAsync(WebSocketCloseCode::NormalClosure, "over", {});
  // 03 E8 is 1000, followed by the reason.
  CHECK(wire.Sent() == "\x88\x03\xE8over");
  CHECK_THROWS_AS(wire.Socket->SendAsync("", WebSocketMessageKind::Text, true, false, {}).Forget(), WebSocketFailure);
  // A data frame still on its way is passed over. The close frame after it has no code, and the
  // status is then read as a normal closure.
  wire.Stream->Incoming.TryWrite("\x82\x01x\x88\x00"s);
  // The stream stays open after the close frame, so the task is still waiting at 900 ms and gives
  // up before 1,100 ms.
  Pass(900);
  CHECK_FALSE(closing.IsDone());
  Pass(200);
  CHECK(closing.IsDone());
  CHECK(wire.Socket->CloseStatus() == WebSocketCloseCode::NormalClosure);
}

TEST_CASE("a cancelled receive, or a second one, aborts the connection") {
  Wire wire;
  char buffer[8];
  CancellationSource caller;
  auto first = wire.Socket->ExtReceiveAsync(buffer, caller.Token());
  SUBCASE("cancelled") { caller.Cancel(); }
  // The second call fails with its own error and also ends the first, which sees a cancellation.
  SUBCASE("second") { CHECK(As<InvalidOperation>(RunToFailure(wire.Socket->ExtReceiveAsync(buffer, {})))); }
  CHECK(IsCancellation(RunToFailure(std::move(first))));
  CHECK(wire.Socket->State() == WebSocketConnectionState::Aborted);
}

TEST_CASE("a ping goes out at each keep-alive interval") {
  Wire wire({.KeepAliveIntervalMs = 300});
  // 290 ms is just short of the interval of 300 ms, and the 20 ms after it step just past.
  Pass(290);
  CHECK(wire.Sent().empty());
  Pass(20);
  CHECK(wire.Sent() == "\x89");
}
