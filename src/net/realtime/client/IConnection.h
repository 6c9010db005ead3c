#pragma once
#include "base/Cancellation.h"
#include "net/realtime/shared/AsyncEvent.h"
#include "net/realtime/shared/Message.h"
#include "net/realtime/shared/Settings.h"

namespace Corvane {

/// Those that are left out are not subscribed.
struct ConnectionHandlers {
  std::function<void(const std::string& messageId)> MessageDelivered;
  /// The next message waits for it.
  std::function<Task<>(Message)> MessageReceived;
  std::function<void()> HeartbeatLost, HeartbeatRestored;
  std::function<void(const std::string& errorText)> ProtocolErrorOccurred;
  /// Only when the transport has stopped by itself; with no failure after a clean stop.
  std::function<void(const std::exception_ptr&)> TransportStopped;
};

/// One transport under one protocol, for one attempt. It is started once.
class IConnection {
 public:
  virtual ~IConnection() = default;
  [[nodiscard]] virtual std::vector<Subscription> Subscribe(ConnectionHandlers handlers) = 0;
  /// True from the moment that the transport is up.
  virtual bool IsConnected() const = 0;
  /// Empty before the start.
  virtual const std::string& ConnectionId() const = 0;
  virtual Task<> Start(ConnectionRequest request, CancellationToken token) = 0;
  /// A graceful stop goes through the closing handshakes.
  virtual Task<> Stop(bool graceful) = 0;
  virtual Task<> Send(Message message, CancellationToken token) = 0;
};

/// A connection's six events, of whatever kind.
template <template <class...> class TEvent, template <class> class TAsyncEvent>
struct ConnectionEvents {
  TEvent<const std::string&> MessageDelivered;
  TAsyncEvent<Message> MessageReceived;
  TEvent<> HeartbeatLost, HeartbeatRestored;
  TEvent<const std::string&> ProtocolErrorOccurred;
  TEvent<const std::exception_ptr&> TransportStopped;

  std::vector<Subscription> Subscribe(ConnectionHandlers handlers) {
    std::vector<Subscription> subscriptions;
    auto add = [&](auto& event, auto& handler) {
      if (handler) subscriptions.push_back(event.Subscribe(std::move(handler)));
    };
    add(MessageDelivered, handlers.MessageDelivered);
    add(MessageReceived, handlers.MessageReceived);
    add(HeartbeatLost, handlers.HeartbeatLost);
    add(HeartbeatRestored, handlers.HeartbeatRestored);
    add(ProtocolErrorOccurred, handlers.ProtocolErrorOccurred);
    add(TransportStopped, handlers.TransportStopped);
    return subscriptions;
  }
};

}  // namespace Corvane
