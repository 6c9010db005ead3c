#pragma once
#include <deque>

#include "base/SharedTask.h"
#include "net/realtime/protocols/StompFrames.h"
#include "net/realtime/shared/AsyncCondition.h"

namespace Corvane::Protocols {

/// The last ack values that were accepted, so that a message that is delivered again is not passed on twice. Shared by
/// all connections of a client, which run on one thread.
class StompMessageHistory {
 public:
  static constexpr size_t HistoryCapacity = 100;
  explicit StompMessageHistory(size_t capacity = HistoryCapacity) : _capacity(capacity) {}

  void Add(std::string messageId);
  bool Contains(const std::string& messageId) const;

 private:
  size_t _capacity;
  std::deque<std::string> _values;
};

/// Sends the ACK frames of one connection in a loop of its own, so that acknowledging never holds up receiving.
class StompAcknowledgeSender : public Object {
 public:
  struct Needs {
    std::function<Task<>(Stomp::StompFrameBase, CancellationToken)> Send;
    Logger Log;
    std::string SubscriptionId;
    Stomp::StompAcknowledgeMode Mode;
  };
  explicit StompAcknowledgeSender(Needs needs) : _use(std::move(needs)) {}

  void Start() { _sendLoop.emplace(SendLoop()); }
  void AcknowledgeMessage(std::string ackMessageId);
  /// What is still queued is dropped.
  Task<> Stop();

 private:
  Task<> SendLoop();
  Task<> Acknowledge(std::string id);

  Needs _use;
  std::deque<std::string> _queue;
  AsyncAutoResetEvent _waitHandle;
  CancellationSource _stopCts;
  std::optional<SharedTask<>> _sendLoop;
};

}  // namespace Corvane::Protocols
