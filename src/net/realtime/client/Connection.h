#pragma once
#include "net/realtime/client/IConnection.h"
#include "net/realtime/protocols/IProtocol.h"
#include "net/realtime/transports/Transport.h"

namespace Corvane {

class Connection : public Object, public IConnection {
 public:
  Connection(Ref<Transports::ITransportFactory> transportFactory, Ref<Protocols::IProtocolFactory> protocolFactory,
             LogContext logContext);

  std::vector<Subscription> Subscribe(ConnectionHandlers handlers) override {
    return _events.Subscribe(std::move(handlers));
  }
  bool IsConnected() const override { return _state == State::Connected; }
  const std::string& ConnectionId() const override { return _connectionId; }
  Task<> Start(ConnectionRequest request, CancellationToken token) override;
  Task<> Stop(bool graceful) override;
  Task<> Send(Message message, CancellationToken token) override;

 private:
  enum class State { Initial, Connecting, Connected, Disconnected };

  Task<> StartTransport(ConnectionRequest request, TransportChannel channel, CancellationToken token);
  Task<> StartProtocol(CancellationToken token);
  void SubscribeToProtocolEvents();
  void UnsubscribeFromEvents();
  Task<> OnProtocolMessageReceived(Message message);
  Task<> OnTransportStopped(std::exception_ptr failure);
  InvalidOperation StateError(const std::string& text) const;

  Ref<Transports::ITransportFactory> _transportFactory;
  Ref<Protocols::IProtocolFactory> _protocolFactory;
  Logger _log;
  State _state = State::Initial;
  std::string _connectionId;
  Ref<Transports::ITransport> _transport;
  Ref<Protocols::IProtocol<Message>> _protocol;
  ConnectionEvents<Event, AsyncEvent> _events;
  std::vector<Subscription> _transportEvents, _protocolEvents;
};

}  // namespace Corvane
