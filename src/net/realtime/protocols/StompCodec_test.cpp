/*
 * Pins down the text format of the frames: what is written, what the reader tolerates, what it
 * refuses and with which message, and how frames are validated and heartbeats negotiated.
 */
#include <doctest/doctest.h>

#include "net/realtime/protocols/StompFrameConverter.h"

using namespace Stomp;
using namespace std::string_literals;
using StompFrameConverter::GetFrame;

TEST_CASE("a written frame is read back as it was") {
  StompSendFrame frame;
  frame.SetDestination("a:b\n\\n\r");
  frame.Body = "x\0y"s;
  // The body holds a null byte, so only its length of 3 tells the reader where it ends.
  frame.SetContentLength(3);
  CHECK(frame.ToString() == "SEND\ndestination:a\\cb\\n\\\\n\r\ncontent-length:3\n\nx\0y\0"s);
  // Bytes after the first frame must not leak into it.
  auto read = GetFrame(frame.ToString() + "\nSEND\n\n\0"s);
  CHECK(read.Command == StompCommand::Send);
  CHECK(read.Headers == frame.Headers);
  CHECK(read.Body == frame.Body);
  CHECK(GetFrame(StompHeartbeatFrame().ToString()).Command == StompCommand::Heartbeat);
}

TEST_CASE("the reader bears repeated headers, unknown escapes, broken text and wrong lengths") {
  CHECK(StompConnectedFrame(GetFrame("CONNECTED\nversion:1.2\nversion:1.1\n\n\0"s)).Version() ==
        StompVersion::Version_1_2);
  // An unknown escape and a trailing backslash stay as they are, and a lone colon is a header with
  // an empty name and value.
  CHECK(GetFrame("ERROR\na:\\t\\\n:\n\n\0"s).Headers == StompHeaderCollection{{"a", "\\t\\"}, {"", ""}});
  CHECK(GetFrame("ERROR\n\n\xFF\0"s).Body == "\uFFFD");
  // The body has 3 bytes. Length 1 points at "y" and 4 lies past the end, so neither leads to the
  // closing null byte, and the body runs up to the first one.
  for (std::string length : {"-1", "1", "4", "99999999999999999999", "x"}) {
    CHECK(GetFrame("MESSAGE\ncontent-length:" + length + "\n\nxyz\0"s).Body == "xyz");
  }
}

TEST_CASE("what is no frame is refused with its reason") {
  const std::pair<std::string, const char*> cases[] = {
      {"", "Not a STOMP message: array length is zero"},
      {"\n\n", "Not a STOMP message: no null byte at the end"},
      {"SEND\r\n\r\n\0"s, "Not a STOMP message: can't find double newline."},
      {"send\n\n\0"s, "Unknown STOMP command: send"},
      {"\nSEND\n\n\0"s, "Unknown STOMP command: "},
      {"SEND\na:b:c\n\n\0"s, "Invalid header format: a:b:c"},
  };
  // The line ends with \r\n hold no two newlines in a row, and a leading newline makes the command
  // empty.
  for (auto& [bytes, reason] : cases) CHECK_THROWS_WITH_AS(GetFrame(bytes), reason, StompValidationException);
}

TEST_CASE("a frame is valid with the headers of its command") {
  StompConnectFrame frame;
  frame.SetAcceptVersion(StompVersion::Version_1_2);
  CHECK_THROWS_WITH(frame.Validate(), "Header host is not present in");
  frame.SetHost("h");
  CHECK_NOTHROW(frame.Validate());
  frame.SetReceipt("r");
  CHECK_THROWS_WITH(frame.Validate(), "CONNECT and STOMP frames should not contain receipt header");
}

TEST_CASE("a heartbeat is the slower of the two, and none where either side has none") {
  StompHeartbeatSettings own{10'000, 10'000};
  // The sides pair up crosswise: 10000 against the other's second value, 5000, gives 10000, and
  // against its first, 0, gives 0.
  CHECK(own.NegotiateWith(StompHeartbeatSettings::Parse("0, +5000")).ToString() == "10000,0");
  CHECK(own.NegotiateWith(StompHeartbeatSettings::Parse("10000")).ToString() == "0,0");
  CHECK_THROWS(StompHeartbeatSettings::Parse("a,b"));
}
