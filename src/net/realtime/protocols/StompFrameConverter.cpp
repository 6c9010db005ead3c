/*
 * Converts frames to bytes and back. Writing puts the command, the escaped headers, an empty line,
 * the raw body and a null byte after each other. Reading finds the end of the head, parses it and
 * then cuts out the body, whose extent can depend on a header. Only the first frame in the bytes
 * is read, and bytes that form no frame raise a StompValidationException.
 */
#include "net/realtime/protocols/StompFrameConverter.h"

#include <algorithm>

#include "base/Utf8.h"

namespace Stomp::StompFrameConverter {

// Ordered as StompCommand, from Heartbeat on.
constexpr std::string_view kCommandTexts[] = {"HEARTBEAT", "SEND",    "SUBSCRIBE", "UNSUBSCRIBE", "BEGIN",   "COMMIT",
                                              "ABORT",     "ACK",     "NACK",      "DISCONNECT",  "CONNECT", "STOMP",
                                              "CONNECTED", "MESSAGE", "RECEIPT",   "ERROR"};
// The characters that a header can't hold, and what follows the backslash in their place.
constexpr std::string_view kSpecial = "\\\n:", kEscapes = "\\nc";

static void AppendEscaped(std::string& bytes, std::string_view text) {
  for (char c : text) {
    if (auto special = kSpecial.find(c); special != kSpecial.npos) {
      // Both tables are matched by position: a colon is third in kSpecial, so it becomes a
      // backslash and "c".
      bytes += {'\\', kEscapes[special]};
    } else {
      bytes += c;
    }
  }
}

// Works in one pass, so that an escaped backslash followed by "n" gives a backslash and an "n",
// not a newline. A backslash without a known escape after it is kept.
static std::string Unescape(std::string_view text) {
  std::string plain;
  for (size_t i = 0; i < text.size(); ++i) {
    auto escape = text[i] == '\\' && i + 1 < text.size() ? kEscapes.find(text[i + 1]) : kEscapes.npos;
    plain += escape == kEscapes.npos ? text[i] : (++i, kSpecial[escape]);
  }
  return plain;
}

// No length is added here, so a caller whose body holds null bytes must set the content length.
std::string GetFrameBytes(const StompFrameBase& frame) {
  if (frame.Command == StompCommand::Heartbeat) return "\n";
  // Heartbeat is -1 in the enum and first in the table, hence the shift by one.
  std::string bytes(kCommandTexts[int(frame.Command) + 1]);
  bytes += '\n';
  for (auto& [name, value] : frame.Headers) {
    AppendEscaped(bytes, name);
    bytes += ':';
    AppendEscaped(bytes, value);
    bytes += '\n';
  }
  return bytes.append("\n").append(frame.Body).append(1, '\0');
}

static StompFrameBase ParseHead(std::string_view head) {
  constexpr long kMostHeaders = 1000;  // each is looked for among those before it
  if (std::ranges::count(head, '\n') > kMostHeaders) throw StompValidationException("Too many headers");
  auto lines = Corvane::Split(head, "\n");
  auto* command = std::ranges::find(kCommandTexts, lines.front());
  if (command == std::end(kCommandTexts)) {
    throw StompValidationException("Unknown STOMP command: " + std::string(lines.front()));
  }
  StompFrameBase frame(StompCommand(command - kCommandTexts - 1));
  if (frame.Command == StompCommand::Heartbeat) return frame;
  for (auto line : std::span(lines).subspan(1)) {
    // Colons within names and values are escaped, so a line has exactly one, and the split must
    // come before unescaping.
    if (std::ranges::count(line, ':') != 1)
      throw StompValidationException("Invalid header format: " + std::string(line));
    auto name = Unescape(line.substr(0, line.find(':')));
    // Of repeated headers the first one counts.
    if (!frame.Headers.ContainsKey(name)) frame.Headers.Add(name, Unescape(line.substr(line.find(':') + 1)));
  }
  return frame;
}

StompFrameBase GetFrame(std::string_view bytes) {
  if (bytes == "\n") return StompHeartbeatFrame();
  if (bytes.empty()) throw StompValidationException("Not a STOMP message: array length is zero");
  auto firstNull = bytes.find('\0');
  if (firstNull == bytes.npos) throw StompValidationException("Not a STOMP message: no null byte at the end");
  // Searching only before the first null byte ensures that the rest holds one, so the body always
  // has an end.
  auto headEnd = bytes.substr(0, firstNull).find("\n\n");
  if (headEnd == bytes.npos) throw StompValidationException("Not a STOMP message: can't find double newline.");

  auto frame = ParseHead(RepairUtf8(bytes.substr(0, headEnd)));
  auto rest = bytes.substr(headEnd + 2);
  // A body with a length may hold null bytes. A length that doesn't lead to the frame's end is not believed.
  auto length = size_t(frame.ContentLength().value_or(-1));
  // The length counts the raw bytes, so the body is cut before the repair, which can change its
  // size. A missing length becomes the largest size_t and fails the comparison. For "xyz" and a
  // null byte, length 3 hits the null and is used, while 1 hits "y" and is ignored.
  frame.Body = RepairUtf8(rest.substr(0, length < rest.size() && !rest[length] ? length : rest.find('\0')));
  return frame;
}

}  // namespace Stomp::StompFrameConverter
