/*
 * Speaks the server's side of STOMP 1.2 on one line to a client and carries a user's pushes over
 * it. Receive parses a message and Handle admits it by state: CONNECT first, then SUBSCRIBE, then
 * ACK and SEND. Deliver sends waiting pushes and remembers their ids, against which later ACKs are
 * checked. A refused frame is answered with ERROR and ends the line. Tick has to be called
 * regularly, since it sends the heart-beats and notices a quiet client.
 */
#include "localservices/StompSession.h"

#include <cstdio>

#include "localservices/Crypto.h"
#include "localservices/Pushes.h"

namespace LocalServices {

static std::string HeaderUnescaped(std::string_view text) {
  static const std::map<char, char> kMeanings = {{'n', '\n'}, {'r', '\r'}, {'c', ':'}, {'\\', '\\'}};
  std::string plain;
  for (auto at = text.begin(); at != text.end(); ++at) {
    // The second `++at` steps to the letter after the backslash, and the end is tested before that
    // letter is read. So `a\cb` becomes `a:b`, and a backslash at the very end is refused.
    if (*at != '\\') {
      plain += *at;
    } else if (++at != text.end() && kMeanings.contains(*at)) {
      plain += kMeanings.at(*at);
    } else {
      throw Refusal::Complaint("an unknown escape in a header");
    }
  }
  return plain;
}

StompSession::Frame StompSession::Frame::Parse(std::string_view message) {
  auto takeLine = [&] {
    auto end = message.find('\n');
    if (end == message.npos) throw Refusal::Complaint("a frame without an empty line");
    // The exchange moves `message` past the newline and returns the old view, which is then cut
    // before it.
    return std::exchange(message, message.substr(end + 1)).substr(0, end);
  };
  Frame frame{std::string(takeLine())};
  for (std::string_view line; !(line = takeLine()).empty();) {
    // Only the first colon separates: `host:a:b` is the header `host` with the value `a:b`.
    auto colon = line.find(':');
    if (colon == line.npos) throw Refusal::Complaint("a header without a colon");
    frame.Headers.emplace(HeaderUnescaped(line.substr(0, colon)), HeaderUnescaped(line.substr(colon + 1)));
  }
  // The body is all that's left up to the last byte, so null bytes within it are kept.
  if (!message.ends_with('\0')) throw Refusal::Complaint("a frame without its null byte");
  frame.Body = message.substr(0, message.size() - 1);
  return frame;
}

std::string StompSession::Frame::Text() const {
  auto text = Command + "\n";
  for (auto& [name, value] : Headers) {
    text += name + ":";
    for (char c : value) text += c == ':' ? "\\c" : c == '\n' ? "\\n" : c == '\\' ? "\\\\" : std::string(1, c);
    text += '\n';
  }
  // The null is added as a char; as the literal "\0" it would add nothing.
  return text + "\n" + Body + '\0';
}

// An empty value is refused like a missing one, so callers needn't test for either.
const std::string& StompSession::Frame::Header(const std::string& name) const {
  auto found = Headers.find(name);
  if (found == Headers.end() || found->second.empty()) throw Refusal::Complaint(Command + " without " + name);
  return found->second;
}

void StompSession::Receive(std::string_view message, Time now) {
  if (_isEnded || IsSilent) return;
  // Set before parsing, so that a bare newline, the client's heart-beat, also counts as a sign of
  // life in Tick.
  _heard = now;
  if (message == "\n") return;
  std::string complaint;
  try {
    return Handle(Frame::Parse(message), now);
  } catch (const Refusal& refusal) {
    complaint = refusal.Body.value("message", "");
  } catch (const std::exception& error) {
    complaint = error.what();
  }
  // Reached only from the catches, as the try block returns.
  _pushes.Complain(complaint);
  Fail(complaint, now);
}

void StompSession::Handle(const Frame& frame, Time now) {
  if (frame.Command == "CONNECT" && !_isConnected) return Connect(frame, now);
  if (frame.Command == "SUBSCRIBE" && _isConnected && !IsSubscribed()) {
    Subscribe(frame);
  } else if (frame.Command == "ACK" && IsSubscribed()) {
    Acknowledge(frame);
  } else if (frame.Command == "SEND" && IsSubscribed()) {
    Confirm(frame);
  } else if (frame.Command != "DISCONNECT" || !_isConnected) {
    // Also catches a second CONNECT or SUBSCRIBE, and an ACK or SEND without a subscription. A
    // DISCONNECT in its place passes by and is dealt with below.
    throw Refusal::Complaint("a frame out of place: " + frame.Command);
  }
  // Sent once the frame has been accepted, and before Deliver, so that the receipt of a SUBSCRIBE
  // precedes its messages.
  if (frame.Headers.contains("receipt")) Say(Frame{"RECEIPT", {{"receipt-id", frame.Header("receipt")}}}.Text(), now);
  if (frame.Command == "SUBSCRIBE") Deliver(now);
  if (frame.Command == "DISCONNECT") _subscription.clear();
}

void StompSession::Connect(const Frame& frame, Time now) {
  constexpr int kOurOffer = 5 * kSecond;
  // Called only for its refusal when the header is missing.
  frame.Header("host");
  if (frame.Header("accept-version") != "1.2") throw Refusal::Complaint("another version than 1.2");
  int sends = 0, wants = 0;
  // Nine characters at most keep each number within an int.
  if (std::sscanf(frame.Header("heart-beat").c_str(), "%9d,%9d", &sends, &wants) != 2) {
    throw Refusal::Complaint("a heart-beat that is no two numbers");
  }
  // The slower side sets each interval, and 0 turns it off: "0,20000" gives 0 for theirs and 20000
  // for ours.
  _theirInterval = sends > 0 ? std::max(sends, kOurOffer) : 0;
  _ourInterval = wants > 0 ? std::max(wants, kOurOffer) : 0;
  _isConnected = true;
  auto offer = std::to_string(kOurOffer);
  Say(Frame{"CONNECTED", {{"version", "1.2"}, {"session", RandomHex(8)}, {"heart-beat", offer + "," + offer}}}.Text(),
      now);
}

void StompSession::Subscribe(const Frame& frame) {
  if (frame.Header("destination") != Pushes::DestinationOf(_userId)) throw Refusal::Complaint("a foreign destination");
  _ackMode = frame.Header("ack");
  if (_ackMode != "auto" && _ackMode != "client" && _ackMode != "client-individual") {
    throw Refusal::Complaint("an unknown mode of acknowledging");
  }
  _subscription = frame.Header("id");
}

void StompSession::Acknowledge(const Frame& frame) {
  auto named = std::ranges::find(_carried, frame.Header("id"));
  if (named == _carried.end()) throw Refusal::Complaint("an ACK of what this line hasn't carried");
  // Ids lie in the order of sending. After a, b and c, an ACK of b covers a and b in mode
  // "client", but b alone in "client-individual".
  _pushes.OnAcknowledged(_userId, {_ackMode == "client" ? _carried.begin() : named, named + 1});
}

void StompSession::Confirm(const Frame& frame) {
  if (frame.Header("destination") != Pushes::DestinationOf(_userId)) throw Refusal::Complaint("a foreign destination");
  if (frame.Header("content-length") != std::to_string(frame.Body.size())) throw Refusal::Complaint("a wrong length");
  if (frame.Header("message-type") != "explicit-confirmation") throw Refusal::Complaint("an unknown type of message");
  auto confirmed = ParseSent(frame.Body).at("messageToConfirm");
  _pushes.OnConfirmed(_userId, confirmed.at("messageId"), confirmed.at("messageType"));
}

void StompSession::Deliver(Time now) {
  if (!IsSubscribed() || IsSilent) return;
  for (auto& push : _pushes.Waiting(_userId)) {
    std::string id = push["id"];
    // A push may still be waiting though this line has sent it; without this test each call would
    // send it again.
    if (std::ranges::count(_carried, id)) continue;
    _carried.push_back(id);
    Frame message{"MESSAGE",
                  {{"subscription", _subscription},
                   {"destination", Pushes::DestinationOf(_userId)},
                   {"message-id", id},
                   {"ack", id},
                   {"message-type", push["type"]},
                   {"explicit-confirmation", push["needsConfirmation"] ? "true" : "false"}},
                  push["payload"].dump()};
    Say(message.Text(), now);
    if (_pushes.DeliversTwice) Say(message.Text(), now);
    // In this mode the client sends no ACK, so sending counts as one.
    if (_ackMode == "auto") _pushes.OnAcknowledged(_userId, {id});
  }
}

void StompSession::Tick(Time now) {
  constexpr int kMissedBeats = 3;
  if (IsSilent) return;
  if (_theirInterval && now - _heard > kMissedBeats * _theirInterval) End(LineEnd::How::Cut);
  // Half the interval leaves room for delay: with 20000 a beat is due after 10000 without any
  // frame of ours. If the line above has just cut the connection, Say sends nothing.
  if (_ourInterval && now - _spoke >= _ourInterval / 2) Say("\n", now);
}

void StompSession::Fail(const std::string& why, Time now) {
  // Has to precede End, after which Say drops every message.
  Say(Frame{"ERROR", {{"message", "refused"}}, why}.Text(), now);
  End(LineEnd::How::Clean);
}

void StompSession::End(LineEnd::How how) {
  // The exchange lets Close be called once at most, so the first way of ending stands.
  if (!std::exchange(_isEnded, true)) _client.Close(how);
}

void StompSession::Say(std::string message, Time now) {
  _spoke = now;
  if (!_isEnded) _client.Send(std::move(message));
}

}  // namespace LocalServices
