#pragma once
#include <cstdint>

#include "base/Errors.h"
#include "base/Object.h"
#include "net/realtime/shared/Texts.h"

/// The frames of STOMP 1.2.
namespace Stomp {

enum class StompCommand {
  Heartbeat = -1,
  Send,
  Subscribe,
  Unsubscribe,
  Begin,
  Commit,
  Abort,
  Ack,
  NAck,
  Disconnect,
  Connect,
  Stomp,
  Connected,
  Message,
  Receipt,
  Error
};
enum class StompAcknowledgeMode { Auto, Client, ClientIndividual };
enum class StompVersion { Unknown, Version_1_0, Version_1_1, Version_1_2 };

class StompException : public Error {
  using Error::Error;
};
class StompValidationException : public StompException {
  using StompException::StompException;
};

using StompHeaderCollection = Corvane::OrderedTexts;
using HeaderValue = std::optional<std::string>;

/// The intervals count milliseconds; 0 means no heartbeat in that direction.
struct StompHeartbeatSettings {
  int SendIntervalMs = 0, ReceiveIntervalMs = 0;

  /// Anything but two pieces is no heartbeat; a piece that is no number is a StompValidationException.
  static StompHeartbeatSettings Parse(const HeaderValue& text);
  static int NegotiateValue(int a, int b) { return a && b ? std::max(a, b) : 0; }
  StompHeartbeatSettings NegotiateWith(const StompHeartbeatSettings& server) const;
  std::string ToString() const;
  bool operator==(const StompHeartbeatSettings&) const = default;
};

/// A frame of any command, and a value. The classes below add no data: they name the headers of their command.
class StompFrameBase {
 public:
  explicit StompFrameBase(StompCommand command, StompHeaderCollection headers = {})
      : Command(command), Headers(std::move(headers)) {}

  StompCommand Command;
  StompHeaderCollection Headers;
  std::string Body;

  std::string Receipt() const { return Headers.Get("receipt").value_or(""); }
  void SetReceipt(std::string id) { Headers.Set("receipt", std::move(id)); }
  HeaderValue ContentType() const { return Headers.Get("content-type"); }
  bool HasContentLength() const { return Headers.ContainsKey("content-length"); }
  /// None where it is missing or no number.
  std::optional<std::int64_t> ContentLength() const;

  /// Fails with StompValidationException where a header that the command needs is missing.
  void Validate() const;
  std::string ToString() const;
};

/// Base of the frames of one command. A frame that was read is looked at through its class: StompErrorFrame(frame).
template <StompCommand kCommand>
struct StompFrameOf : StompFrameBase {
  StompFrameOf() : StompFrameBase(kCommand) {}
  explicit StompFrameOf(StompFrameBase frame) : StompFrameBase(std::move(frame)) {}
};

using StompHeartbeatFrame = StompFrameOf<StompCommand::Heartbeat>;
using StompDisconnectFrame = StompFrameOf<StompCommand::Disconnect>;
/// The frames of BEGIN, COMMIT and ABORT.
using StompGenericFrame = StompFrameBase;

struct StompSendFrame : StompFrameOf<StompCommand::Send> {
  using StompFrameOf::StompFrameOf;
  HeaderValue Destination() const { return Headers.Get("destination"); }
  void SetDestination(std::string destination) { Headers.Set("destination", std::move(destination)); }
  void SetContentType(std::string type) { Headers.Set("content-type", std::move(type)); }
  void SetContentLength(size_t length) { Headers.Set("content-length", std::to_string(length)); }
};

struct StompSubscribeFrame : StompFrameOf<StompCommand::Subscribe> {
  using StompFrameOf::StompFrameOf;
  StompSubscribeFrame() { SetAcknowledgeMode(StompAcknowledgeMode::Auto); }
  StompAcknowledgeMode AcknowledgeMode() const;
  void SetAcknowledgeMode(StompAcknowledgeMode mode);
  void SetDestination(std::string destination) { Headers.Set("destination", std::move(destination)); }
  void SetSubscriptionId(std::string id) { Headers.Set("id", std::move(id)); }
};

struct StompUnsubscribeFrame : StompFrameOf<StompCommand::Unsubscribe> {
  using StompFrameOf::StompFrameOf;
  void SetSubscriptionId(std::string id) { Headers.Set("id", std::move(id)); }
};

template <StompCommand kCommand>
struct StompAckBaseFrame : StompFrameOf<kCommand> {
  using StompFrameOf<kCommand>::StompFrameOf;
  void SetId(std::string id) { this->Headers.Set("id", std::move(id)); }
  void SetSubscriptionId(std::string id) { this->Headers.Set("subscription", std::move(id)); }
  void SetTransaction(std::string id) { this->Headers.Set("transaction", std::move(id)); }
};
using StompAckFrame = StompAckBaseFrame<StompCommand::Ack>;
using StompNAckFrame = StompAckBaseFrame<StompCommand::NAck>;

/// Its command may also be Stomp.
struct StompConnectFrame : StompFrameOf<StompCommand::Connect> {
  using StompFrameOf::StompFrameOf;
  StompVersion AcceptVersion() const;
  void SetAcceptVersion(StompVersion version);
  void SetHost(std::string host) { Headers.Set("host", std::move(host)); }
  void SetHeartbeat(const std::optional<StompHeartbeatSettings>& settings);
};

struct StompConnectedFrame : StompFrameOf<StompCommand::Connected> {
  using StompFrameOf::StompFrameOf;
  StompVersion Version() const;
  HeaderValue Session() const { return Headers.Get("session"); }
  HeaderValue Server() const { return Headers.Get("server"); }
  StompHeartbeatSettings Heartbeat() const { return StompHeartbeatSettings::Parse(Headers.Get("heart-beat")); }
};

struct StompMessageFrame : StompFrameOf<StompCommand::Message> {
  using StompFrameOf::StompFrameOf;
  HeaderValue SubscriptionId() const { return Headers.Get("subscription"); }
  HeaderValue MessageId() const { return Headers.Get("message-id"); }
  HeaderValue Destination() const { return Headers.Get("destination"); }
};

struct StompReceiptFrame : StompFrameOf<StompCommand::Receipt> {
  using StompFrameOf::StompFrameOf;
  std::string ReceiptId() const { return Headers.Get("receipt-id").value_or(""); }
};

struct StompErrorFrame : StompFrameOf<StompCommand::Error> {
  using StompFrameOf::StompFrameOf;
  HeaderValue Message() const { return Headers.Get("message"); }
};

}  // namespace Stomp
