/*
 * Writes queued messages through one loop, which takes the oldest, waits for a connection and
 * sends it. The manager's queue holds what is not confirmed, while _deliveryQueue holds what is
 * still to be written. A failed write ends the loop but leaves the task with the manager, and
 * Start refills _deliveryQueue from there. Pass-through messages go round both queues and wait for
 * their own receipt.
 */
#include "net/realtime/client/MessageSender.h"

namespace Corvane {

Task<> MessageSender::Send(Message message, const CancellationToken& token) {
  auto task = _use.DeliveryManager->CreateTask(std::move(message), token);
  _deliveryQueue.push_back(task);
  // Wakes a loop that sleeps on an empty queue.
  _waitHandle.Set();
  return task->Completion();
}

void MessageSender::Start() {
  EndOfLoop().Forget();
  // The source that Stop cancelled would end the new loop at once.
  _stopCts = {};
  auto token = GetLinkedToken(_stopCts.Token(), RenewCancellationTokenSource(_connectionChangedCts));
  // Includes messages that were written but not confirmed. If A, B and C were queued, A and B
  // written and only A confirmed, the new loop writes B and C.
  _deliveryQueue = _use.DeliveryManager->GetUndelivered();
  _sendLoop.emplace(WithAvoidUnobserved(SendLoop(token), _log.Context()));
}

Task<> MessageSender::Stop() {
  // Cancelled first, or the wait below might not end. The queue is cleared only after that wait,
  // because the loop pops from it.
  _stopCts.Cancel();
  co_await EndOfLoop();
  _use.DeliveryManager->CancelAll();
  _deliveryQueue.clear();
}

Task<> MessageSender::HandleConnectionChange() {
  if (!_sendLoop) return {};
  _log.Info("Connection changed cancelling sending of current messages");
  _connectionChangedCts.Cancel();
  return EndOfLoop();
}

Task<> MessageSender::EndOfLoop() {
  // A sleeping loop waits on this event and not on its token, so it has to be woken to see the
  // cancellation.
  _waitHandle.Set();
  // Awaits a copy, so the task stays alive if Start replaces _sendLoop meanwhile.
  if (auto loop = _sendLoop) co_await *loop;
}

void MessageSender::Suspend() {
  // The loop reads the flag before it takes a message, so a write already on its way goes on.
  if (std::exchange(_isSuspended, true)) return;
  _log.Info("Sending of messages was suspended, only 'pass-through' messages could be sent");
}

void MessageSender::Resume() {
  if (!std::exchange(_isSuspended, false)) return;
  _log.Info("Sending of messages was resumed");
  if (auto rejected = std::exchange(_rejectedQueue, {}); !rejected.empty()) {
    _log.Info("Rejected messages will be resent before the main delivery queue. Count: {}", rejected.size());
    // Keeps the rejected messages in their own order: R1, R2 ahead of A gives R1, R2, A.
    _deliveryQueue.insert(_deliveryQueue.begin(), rejected.begin(), rejected.end());
  }
  _waitHandle.Set();
}

void MessageSender::ConfirmDelivery(const std::string& messageId) {
  // A pass-through id is unknown to the manager, whose strategy would treat its receipt as a stray
  // one.
  if (!_passThroughIds.erase(messageId)) _use.DeliveryManager->ConfirmDelivery(messageId);
}

Task<> MessageSender::SendPassThrough(Ref<IConnection> connection, Message message, CancellationToken token) {
  auto id = Format("passThrough{}", _passThroughSerial++);
  message.SetId(id);
  // Registered before the write, as the receipt may arrive before Send returns. The subscription
  // below comes first for the same reason.
  _passThroughIds.insert(id);
  Job<Unit> receipt({}, token);
  auto onDelivered = [&](const std::string& delivered) {
    _log.Debug("Connection {}, messageId: {}", connection->ConnectionId(), delivered);
    if (delivered == id) receipt.TryComplete();
  };
  auto subscriptions = connection->Subscribe({.MessageDelivered = onDelivered});
  co_await connection->Send(std::move(message), token);
  co_await receipt.Completion();
}

void MessageSender::HandleReject(const Message& message) {
  // A message that still waits to be written goes out anyway, and a second task would send it
  // twice.
  if (std::ranges::any_of(_deliveryQueue, [&](auto& task) { return task->Payload.Id() == message.Id(); })) return;
  _log.Info("Message [id='{}'] -> rejected, added to send queue as rejected message, will be resent", message.Id());
  // The empty token means that no caller can cancel this new task.
  _rejectedQueue.push_back(_use.DeliveryManager->CreateTask(message, {}));
}

Task<> MessageSender::SendLoop(CancellationToken token) {
  _log.Info("Send loop started");
  try {
    while (!token.IsCancelled()) {
      if (_isSuspended || _deliveryQueue.empty()) {
        // The event is also set to end the loop, so after waking the token and both conditions are
        // tested again.
        co_await _waitHandle.WaitAsync();
        continue;
      }
      auto task = _deliveryQueue.front();
      _deliveryQueue.pop_front();
      // The task has left _deliveryQueue but not the manager, so the next Start picks it up again.
      if (!co_await TrySendMessage(task, token)) break;
    }
    _log.Info("Send loop stopped");
  } catch (...) {
    auto failure = std::current_exception();
    if (auto inner = InnerOf(failure)) failure = inner;
    // A failed write doesn't come here, since TrySendMessage turns it into false.
    _use.Observer->Terminated("Message sender terminated by abnormal behavior", failure);
    Terminated(failure);
  }
}

Task<bool> MessageSender::TrySendMessage(Ref<Delivery::DeliveryTask> task, CancellationToken token) {
  auto& manager = *_use.DeliveryManager;
  try {
    auto connection = co_await WithCancellation(_use.GetConnection(), _log.Context(), token);
    // Tested after the wait for a connection, which may be long enough for the caller to cancel.
    if (task->GetStatus() ==
        Delivery::DeliveryTaskStatus::Canceled) {  // its caller has given it up, and may have sent it anew
      manager.Drop(task);
      co_return true;
    }
    co_await connection->Send(task->Payload, token);
  } catch (const ArgumentError&) {  // the message's own fault: no other connection would take it either
    _log.Warn(std::current_exception(), "Message [id='{}'] can't be encoded", task->Payload.Id());
    // Wakes the caller with the failure, and the Drop keeps the next Start from trying again. The
    // result is true because the connection is not to blame and the loop can go on.
    task->TryFail(std::current_exception());
    manager.Drop(task);
    co_return true;
  } catch (...) {
    LogFailedWrite(task->Payload.Id(), std::current_exception(), token);
    co_return false;
  }
  // Without receipts from the server, a finished write counts as delivery. This stands outside the
  // try block, so a failure here is not taken for a failed write.
  if (!manager.DeliveryStrategy().IsGuaranteed()) manager.ConfirmDelivery(task->Id());
  co_return true;
}

void MessageSender::LogFailedWrite(const std::string& id, const std::exception_ptr& failure,
                                   const CancellationToken& token) const {
  if (As<InvalidOperation>(failure)) {
    _log.Warn(failure, "Message [id='{}] send failed. Connection not established", id);
  } else if (As<CommunicationException>(failure)) {
    _log.Warn(failure, "Message [id='{}] send failed because of communication failure", id);
  } else if (!IsCancellation(failure)) {
    _log.Warn(failure, "Message [id='{}] send failed. Unhandled behavior", id);
  } else if (_stopCts.IsCancelled()) {
    _log.Info("Message [id='{}'] send cancelled by stop invocation", id);
  } else if (token.IsCancelled()) {
    // The token is linked to both sources and fires for a stop too, so _stopCts had to be asked
    // first.
    _log.Info("Message [id='{}] send cancelled because of network connection loss", id);
  } else {
    _log.Info(failure, "Message [id='{}'] send cancelled. Unhandled behavior", id);
  }
}

}  // namespace Corvane
