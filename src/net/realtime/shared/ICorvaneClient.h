#pragma once
#include "net/realtime/shared/AsyncEvent.h"
#include "net/realtime/shared/ConnectionEndpoint.h"
#include "net/realtime/shared/DisposableAsyncObject.h"
#include "net/realtime/shared/Message.h"

namespace Corvane {

enum class ClientState { Initial, Connecting, Connected, ConnectAttemptFailed, Disconnecting, Disconnected };

struct CorvaneClientEvents {
  Event<const std::string&> Connected;  ///< once, with the destination
  Event<> ConnectionInterrupted, Reconnecting, Reconnected;
  Event<> GracefullyDisconnected;                    ///< the server has closed; no reconnect follows
  Event<const std::exception_ptr&> ReconnectFailed;  ///< no further attempt follows
  Event<const std::exception_ptr&> ErrorOccurred;    ///< the sender has failed; no reconnect follows
  Event<> HeartbeatLost, HeartbeatRestored, Disconnected;
  Event<const std::string&> Delivered;  ///< with the id of the receipt
  AsyncEvent<Message> Received;         ///< the next message waits for the handlers
  Event<> Paused;
};

/// Keeps one authorised connection to the push service. It connects once, and holds tasks until it is disposed.
class ICorvaneClient : public IDisposableAsync {
 public:
  virtual CorvaneClientEvents& Events() = 0;
  /// Only while a connection is alive.
  virtual bool IsConnected() const = 0;
  virtual std::optional<std::string> SessionId() const = 0;
  /// Gives the destination.
  virtual Task<std::string> Connect(ConnectionEndpoint endpoint, CancellationToken token) = 0;
  virtual Task<> Disconnect() = 0;
  /// Ends when the message counts as delivered, also across reconnects.
  virtual Task<> Send(Message message, CancellationToken token) = 0;
  virtual Task<> Pause(CancellationToken token) = 0;
  virtual Task<> Resume(CancellationToken token) = 0;
  virtual void SetNetworkAvailable(bool isNetworkAvailable) = 0;
  /// Holds for the Connect that follows.
  virtual void SetProxy(const std::string& host, int port) = 0;
};

class ICorvaneClientFactory {
 public:
  virtual ~ICorvaneClientFactory() = default;
  virtual Ref<ICorvaneClient> CreateCorvaneClient() = 0;
};

}  // namespace Corvane
