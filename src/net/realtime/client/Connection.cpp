#include "net/realtime/client/Connection.h"

namespace Corvane {

Connection::Connection(Ref<Transports::ITransportFactory> transportFactory,
                       Ref<Protocols::IProtocolFactory> protocolFactory, LogContext logContext)
    : _transportFactory(std::move(transportFactory)),
      _protocolFactory(std::move(protocolFactory)),
      _log("Connection", std::move(logContext)) {}

InvalidOperation Connection::StateError(const std::string& text) const {
  return InvalidOperation("ConnectionId " + _connectionId + ": " + text);
}

Task<> Connection::Start(ConnectionRequest request, CancellationToken token) {
  _connectionId = request.ConnectionId;
  if (_state != State::Initial) throw StateError("Cannot start a connection that is not in the Initial state.");
  _state = State::Connecting;
  _log = _log.About(_connectionId);
  _transport = _transportFactory->CreateTransport(request.PreferredTransportType);
  TransportChannel channel;
  co_await StartTransport(request, channel, token);

  std::exception_ptr failure;
  try {
    _protocol = _protocolFactory->Create(channel.OtherSide(), request);
    co_return co_await StartProtocol(token);
  } catch (...) {
    failure = std::current_exception();
  }
  UnsubscribeFromEvents();
  if (std::exchange(_state, State::Disconnected) == State::Connected) {
    if (_protocol) co_await _protocol->Stop(false);
    auto hurried = token.Register([this] { AvoidUnobserved(_transport->Stop(false), _log.Context()); });
    co_await _transport->Stop(true);
  }
  std::rethrow_exception(failure);
}

Task<> Connection::StartTransport(ConnectionRequest request, TransportChannel channel, CancellationToken token) {
  Transports::TransportRequest transportRequest{.Endpoint = request.Endpoint,
                                                .CompressionSettings = request.CompressionSettings,
                                                .SubProtocols = {"v12.stomp"},
                                                .TransportType = _transport->TransportType(),
                                                .TransportsSettings = request.TransportsSettings,
                                                .Proxy = request.Endpoint.Proxy()};
  auto failure = co_await FailureOf(
      _transport->Start(std::move(transportRequest), channel, request.PreferredTransferMode, _connectionId, token));
  if (failure) {
    _state = State::Disconnected;
    IsCancellation(failure) ? _log.Info("Transport start cancelled") : _log.Error(failure, "Failed to start transport");
    std::rethrow_exception(failure);
  }
  if (_state != State::Connecting) throw StateError("Connection is in invalid state.");
  _transportEvents.push_back(_transport->Stopped.Subscribe(this, &Connection::OnTransportStopped));
  _transportEvents.push_back(_transport->Receiving.Subscribe(this, [this] {
    if (_protocol) _protocol->TriggerReceiveHeartbeat();
  }));
  _state = State::Connected;
}

Task<> Connection::StartProtocol(CancellationToken token) {
  token.ThrowIfCancelled();
  SubscribeToProtocolEvents();
  // The handshake knows no token: without this a silent server would hold up a pause, or the end of the program.
  auto cancelled = token.Register([this] { AvoidUnobserved(Stop(false), _log.Context()); });
  try {
    co_await _protocol->Start(_connectionId);
  } catch (const OperationCanceled&) {
    _log.Info("Protocol start cancelled");
    throw;
  } catch (const Protocols::ProtocolException&) {
    _log.Error(std::current_exception(), "Failed to start protocol");
    throw;
  } catch (...) {
    _log.Error(std::current_exception(), "Unexpected exception");
    throw;
  }
}

Task<> Connection::Stop(bool graceful) {
  auto former = std::exchange(_state, State::Disconnected);
  _log.Info("Stop(graceful = {}) called", graceful);
  if (former == State::Initial || former == State::Disconnected) {
    co_return _log.Info("State value is {}. No need to clean up", int(former));
  }
  UnsubscribeFromEvents();
  if (_protocol) co_await _protocol->Stop(graceful);
  if (_transport) co_await _transport->Stop(graceful);
}

Task<> Connection::Send(Message message, CancellationToken token) {
  if (_state != State::Connected) {
    throw StateError(
        Format("Cannot send messages when the connection is not in the 'Connected' state, actual state value {}.",
               int(_state)));
  }
  _log.Info("Sending {}", message.ToString());
  co_await _protocol->Send(std::move(message), std::move(token));
  _log.Info("Sent");
}

void Connection::SubscribeToProtocolEvents() {
  auto listen = [&](auto& event, auto handler) { _protocolEvents.push_back(event.Subscribe(this, handler)); };
  listen(_protocol->ErrorOccurred, [this](const std::string& text) { _events.ProtocolErrorOccurred(text); });
  listen(_protocol->Delivered, [this](const std::string& id) { _events.MessageDelivered(id); });
  listen(_protocol->Received, &Connection::OnProtocolMessageReceived);
  listen(_protocol->HeartbeatLost, [this] {
    _log.Warn("Protocol heartbeat lost");
    _events.HeartbeatLost();
  });
  listen(_protocol->HeartbeatRestored, [this] {
    _log.Info("Protocol heartbeat restored");
    _events.HeartbeatRestored();
  });
}

void Connection::UnsubscribeFromEvents() {
  if (!std::exchange(_transportEvents, {}).empty()) _log.Info("Unsubscribing from transport events");
  if (!std::exchange(_protocolEvents, {}).empty()) _log.Info("Unsubscribing from protocol events");
}

Task<> Connection::OnProtocolMessageReceived(Message message) {
  if (_state != State::Connected) {
    co_return _log.Warn("Message received, but connection is not connected. Skipping raising 'MessageReceived' event");
  }
  _log.Info("Raising 'MessageReceived' event.");
  co_await _events.MessageReceived.InvokeAsync(std::move(message));
}

Task<> Connection::OnTransportStopped(std::exception_ptr failure) {
  _state = State::Disconnected;
  _log.Error(failure, "Transport stopped");
  UnsubscribeFromEvents();
  if (_protocol) {
    if (auto stopping = co_await FailureOf(_protocol->Stop(false))) _log.Error(stopping, "Stopping protocol exception");
  }
  _events.TransportStopped(failure);
}

}  // namespace Corvane
