#pragma once
#include "net/realtime/shared/AsyncEvent.h"
#include "net/realtime/shared/Job.h"
#include "net/realtime/shared/Message.h"
#include "net/realtime/shared/Settings.h"

namespace Corvane::Protocols {

class ProtocolException : public CommunicationException {
  using CommunicationException::CommunicationException;
};

/// Turns what a transport moves into messages and back, with the handshakes and heartbeats of a session. Started once,
/// and stopped once, also after a failed start.
template <class TMessage>
class IProtocol {
 public:
  virtual ~IProtocol() = default;
  AsyncEvent<TMessage> Received;            ///< one message at a time
  Event<const std::string&> Delivered;      ///< with the id of a receipt
  Event<const std::string&> ErrorOccurred;  ///< with the server's text
  Event<> HeartbeatLost, HeartbeatRestored;

  virtual Task<> Start(std::string connectionId) = 0;
  /// Ends when the transport has sent the message.
  virtual Task<> Send(TMessage message, CancellationToken token) = 0;
  virtual Task<> Stop(bool graceful) = 0;
  /// Data is arriving.
  virtual void TriggerReceiveHeartbeat() = 0;
};

class IProtocolFactory {
 public:
  virtual ~IProtocolFactory() = default;
  virtual Ref<IProtocol<Message>> Create(ProtocolChannel channel, const ConnectionRequest& request) = 0;
};

}  // namespace Corvane::Protocols
