#pragma once
#include <set>

#include "base/SharedTask.h"
#include "net/realtime/client/Delivery.h"
#include "net/realtime/client/IConnection.h"
#include "net/realtime/shared/AsyncCondition.h"

namespace Corvane {

/// Writes messages one at a time, in their order, to whatever connection the client has. A failed write ends the loop;
/// the next Start writes again all that is not confirmed.
class MessageSender : public Object {
 public:
  struct Needs {
    Ref<Delivery::DefaultDeliveryManager> DeliveryManager;
    std::function<Task<Ref<IConnection>>()> GetConnection;  ///< waits while there is none
    Ref<Delivery::IDeliveryObserver> Observer;
    Corvane::LogContext LogContext = {};
  };
  explicit MessageSender(Needs needs) : _use(std::move(needs)), _log("MessageSender", _use.LogContext) {}

  /// The loop itself has failed.
  Event<const std::exception_ptr&> Terminated;

  /// Ends when the message counts as delivered. Fails where it can't be encoded.
  Task<> Send(Message message, const CancellationToken& token);
  void Start();
  /// Cancels every message that is not confirmed.
  Task<> Stop();
  void Suspend();
  void Resume();
  /// Ends the loop, and the write that is on its way.
  Task<> HandleConnectionChange();
  void ConfirmDelivery(const std::string& messageId);

  /// Past the queue, also while it is suspended. Ends with the receipt.
  Task<> SendPassThrough(Ref<IConnection> connection, Message message, CancellationToken token);
  /// The message is sent again, ahead of the queue, after the next Resume.
  void HandleReject(const Message& message);

 private:
  Task<> SendLoop(CancellationToken token);
  /// False when the connection has failed.
  Task<bool> TrySendMessage(Ref<Delivery::DeliveryTask> task, CancellationToken token);
  void LogFailedWrite(const std::string& id, const std::exception_ptr& failure, const CancellationToken& token) const;
  Task<> EndOfLoop();

  Needs _use;
  Logger _log;
  Delivery::DeliveryQueue _deliveryQueue, _rejectedQueue;
  AsyncAutoResetEvent _waitHandle;
  CancellationSource _stopCts, _connectionChangedCts;
  std::optional<SharedTask<>> _sendLoop;
  bool _isSuspended = false;
  std::set<std::string> _passThroughIds;
  int _passThroughSerial = 0;
};

}  // namespace Corvane
