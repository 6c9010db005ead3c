/*
 * Maps typed STOMP headers to their wire text and back. The enumerators index the text tables, so
 * a reader turns a position into an enumerator and a setter does the reverse. What is missing or
 * malformed is treated case by case: a version falls back to Unknown, while an acknowledge mode
 * throws.
 */
#include "net/realtime/protocols/StompFrames.h"

#include <algorithm>

#include "net/realtime/protocols/StompFrameConverter.h"

namespace Stomp {

// Ordered as their enumerations.
constexpr std::string_view kAcknowledgeModeTexts[] = {"auto", "client", "client-individual"};
// The position is the StompVersion value, so a new version needs its text and its enumerator at
// the same place.
constexpr std::string_view kVersionTexts[] = {"", "1.0", "1.1", "1.2"};

// Compares the whole header text: "1.2" is at index 3 and gives Version_1_2, while a list such as
// "1.1,1.2" gives Unknown, as does a missing header.
static StompVersion VersionOf(const HeaderValue& text) {
  auto* found = std::ranges::find(kVersionTexts, text.value_or(""));
  return found == std::end(kVersionTexts) ? StompVersion::Unknown : StompVersion(found - kVersionTexts);
}

// The order decides which header Validate reports first: a SUBSCRIBE lacking both is reported for
// "destination". Commands under default are not checked for headers at all.
static std::vector<std::string> RequiredHeadersOf(StompCommand command) {
  switch (command) {
    case StompCommand::Send: return {"destination"};
    case StompCommand::Subscribe: return {"destination", "id"};
    case StompCommand::Unsubscribe:
    case StompCommand::Ack:
    case StompCommand::NAck: return {"id"};
    case StompCommand::Connect:
    case StompCommand::Stomp: return {"accept-version", "host"};
    case StompCommand::Connected: return {"version"};
    case StompCommand::Message: return {"subscription", "message-id", "destination"};
    default: return {};
  }
}

StompHeartbeatSettings StompHeartbeatSettings::Parse(const HeaderValue& text) {
  if (!text) return {};
  auto pieces = Corvane::Split(*text, ",");
  if (pieces.size() != 2) return {};
  auto send = Corvane::ParseNumber<int>(pieces[0]), receive = Corvane::ParseNumber<int>(pieces[1]);
  if (!send || !receive) throw StompValidationException("Invalid heart-beat format: " + *text);
  return {*send, *receive};
}

// One side's sending is the other's receiving, so the intervals are paired crosswise. An offer of
// 10000,10000 against a server's 5000,20000 gives send max(10000, 20000) = 20000 and receive
// max(10000, 5000) = 10000.
StompHeartbeatSettings StompHeartbeatSettings::NegotiateWith(const StompHeartbeatSettings& server) const {
  return {NegotiateValue(SendIntervalMs, server.ReceiveIntervalMs),
          NegotiateValue(ReceiveIntervalMs, server.SendIntervalMs)};
}

std::string StompHeartbeatSettings::ToString() const {
  return std::to_string(SendIntervalMs) + "," + std::to_string(ReceiveIntervalMs);
}

std::optional<std::int64_t> StompFrameBase::ContentLength() const {
  return Corvane::ParseNumber<std::int64_t>(Headers.Get("content-length").value_or(""));
}

void StompFrameBase::Validate() const {
  for (auto& name : RequiredHeadersOf(Command)) {
    if (!Headers.ContainsKey(name)) throw StompValidationException("Header " + name + " is not present in");
  }
  // Presence alone counts here, even if the receipt's value is empty.
  if ((Command == StompCommand::Connect || Command == StompCommand::Stomp) && Headers.ContainsKey("receipt")) {
    throw StompValidationException("CONNECT and STOMP frames should not contain receipt header");
  }
}

std::string StompFrameBase::ToString() const { return StompFrameConverter::GetFrameBytes(*this); }

// A frame without an "ack" header throws just like one with an unknown mode; there is no default.
StompAcknowledgeMode StompSubscribeFrame::AcknowledgeMode() const {
  auto* found = std::ranges::find(kAcknowledgeModeTexts, Headers.Get("ack").value_or(""));
  if (found == std::end(kAcknowledgeModeTexts)) throw StompValidationException("Unknown acknowledge mode");
  return StompAcknowledgeMode(found - kAcknowledgeModeTexts);
}

// The mode is used as an index unchecked, so it must be one of the declared enumerators.
void StompSubscribeFrame::SetAcknowledgeMode(StompAcknowledgeMode mode) {
  Headers.Set("ack", std::string(kAcknowledgeModeTexts[int(mode)]));
}

StompVersion StompConnectFrame::AcceptVersion() const { return VersionOf(Headers.Get("accept-version")); }

void StompConnectFrame::SetAcceptVersion(StompVersion version) {
  Headers.Set("accept-version", std::string(kVersionTexts[int(version)]));
}

// Passing nullopt takes the header out, which differs from sending "0,0".
void StompConnectFrame::SetHeartbeat(const std::optional<StompHeartbeatSettings>& settings) {
  if (settings) return Headers.Set("heart-beat", settings->ToString());
  Headers.Remove("heart-beat");
}

StompVersion StompConnectedFrame::Version() const { return VersionOf(Headers.Get("version")); }

}  // namespace Stomp
