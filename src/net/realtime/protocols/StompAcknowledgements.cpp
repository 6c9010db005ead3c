/*
 * Remembers recently accepted ids and sends acknowledgements from a queue. AcknowledgeMessage only
 * queues an id and wakes the loop, which sends one frame at a time until Stop cancels it.
 */
#include "net/realtime/protocols/StompAcknowledgements.h"

namespace Corvane::Protocols {

void StompMessageHistory::Add(std::string messageId) {
  _values.push_back(std::move(messageId));
  // At a capacity of 100, the 101st id pushes out the first.
  if (_values.size() > _capacity) _values.pop_front();
}

bool StompMessageHistory::Contains(const std::string& messageId) const {
  return std::ranges::find(_values, messageId) != _values.end();
}

void StompAcknowledgeSender::AcknowledgeMessage(std::string ackMessageId) {
  if (_use.Mode == Stomp::StompAcknowledgeMode::Client) _queue.clear();  // one ACK covers all before it
  _queue.push_back(std::move(ackMessageId));
  _waitHandle.Set();
}

Task<> StompAcknowledgeSender::Stop() {
  // Taking the loop out makes a second Stop return at once.
  auto loop = std::exchange(_sendLoop, std::nullopt);
  if (!loop) co_return;
  _stopCts.Cancel();
  // Wakes a loop that is waiting on an empty queue, so that it sees the cancellation.
  _waitHandle.Set();
  co_await *loop;
}

Task<> StompAcknowledgeSender::SendLoop() {
  while (!_stopCts.IsCancelled()) {
    if (_queue.empty()) {
      co_await _waitHandle.WaitAsync();
      continue;
    }
    auto oldest = std::move(_queue.front());
    _queue.pop_front();
    co_await Acknowledge(std::move(oldest));
  }
}

Task<> StompAcknowledgeSender::Acknowledge(std::string id) {
  Stomp::StompAckFrame frame;
  frame.SetId(id);
  frame.SetSubscriptionId(_use.SubscriptionId);
  _use.Log.Debug("Acknowledging message with ack = {}", id);
  // A failure is only logged: the id isn't queued again, and the loop goes on with the next.
  auto failure = co_await FailureOf(_use.Send(frame, _stopCts.Token()));
  if (!failure || IsCancellation(failure)) {
    _use.Log.Debug("Acknowledging message with ack = {} {}", id, failure ? "canceled" : "successful");
  } else {
    _use.Log.Error(failure, "Acknowledging message with ack = {} failed", id);
  }
}

}  // namespace Corvane::Protocols
