#include "net/realtime/client/CorvaneClient.h"

#include "net/realtime/client/EventBuffers.h"

namespace Corvane {

using Authorization::IAuthorizationService;

CorvaneClient::CorvaneClient(Needs needs) : _use(std::move(needs)), _log("CorvaneClient", _use.LogContext) {
  auto manager = Delivery::DefaultDeliveryManager::Create(_use.Settings.DeliveryStrategyType, _use.DeliveryObserver,
                                                          _use.LogContext);
  _sender = std::make_shared<MessageSender>(
      MessageSender::Needs{manager, [this] { return GetConnection(); }, _use.DeliveryObserver, _use.LogContext});
  if (!_use.Settings.ClientInfo) throw ArgumentNull("ClientInfo");
  auto prolong = std::bind_front(&CorvaneClient::ObtainSession, this, &IAuthorizationService::ProlongSession);
  _strategy = std::make_shared<DefaultCorvaneConnectionStrategy>(
      DefaultCorvaneConnectionStrategy::Needs{_use.Settings, prolong, _use.EventObserver, _use.InternalObserver});
  _log.Info("{}", _use.Settings.ClientInfo->ToString());
}

bool CorvaneClient::IsConnected() const {
  return _state == ClientState::Connected && _subscribed && _subscribed->IsConnected();
}

Task<> CorvaneClient::Send(Message message, CancellationToken token) {
  static int messageSerial = 0;  // of all clients
  message.SetId(std::to_string(++messageSerial));
  return _sender->Send(std::move(message), token);
}

void CorvaneClient::SetNetworkAvailable(bool isNetworkAvailable) {
  isNetworkAvailable ? _networkCondition.Activate() : _networkCondition.Deactivate();
  _log.Info("Network condition {}", isNetworkAvailable ? "activated" : "deactivated");
}

// Connecting

Task<std::string> CorvaneClient::Connect(ConnectionEndpoint endpoint, CancellationToken token) {
  if (_state != ClientState::Initial)
    throw InvalidOperation("Cannot start a connection that is not in the Initial state.");
  _state = ClientState::Connecting;
  _endpoint = endpoint.WithProxy(_proxy.Host, _proxy.Port);
  co_await Connect(&IAuthorizationService::Authorize, std::move(token));
  _events.Connected(endpoint.Destination());
  _senderTerminated = _sender->Terminated.Subscribe(this, &CorvaneClient::OnSenderTerminated);
  if (_state == ClientState::Connected) _sender->Start();
  co_return endpoint.Destination();
}

Task<> CorvaneClient::Connect(AuthCallback authorize, CancellationToken token) {
  token = GetLinkedToken(RenewCancellationTokenSource(_connectionCts), token);
  auto slot = std::make_shared<Slot>();
  _log.Info("Created new connection task completion source");
  try {
    co_await StopQuietly(CancelOrTake(std::exchange(_slot, slot)), false);
    _sender->HandleConnectionChange().Forget();
    auto connection = co_await ExecuteConnectRoutine(authorize, token);
    if (slot->Completion.IsDone() || _pauseResumeState == PauseResumeState::Pause) {
      _log.Warn("Connection task completion source already set, task status is {}, stopping connection",
                slot->Completion.TrySetCanceled() ? "WaitingForActivation" : "Canceled");
      if (slot == _slot) _state = ClientState::Disconnected;
      co_await RefuseConnection(connection);
    }
    slot->Connection = connection;
    _state = ClientState::Connected;
    slot->Completion.TrySetResult(connection);
    Subscribe(connection);
  } catch (const OperationCanceled&) {
    if (!token.IsCancelled()) throw;
    _log.Info("Connection canceled");
    if (slot == _slot) _state = ClientState::Disconnected;
    slot->Completion.TrySetCanceled();
    throw;
  }
}

Task<Ref<IConnection>> CorvaneClient::ExecuteConnectRoutine(AuthCallback authorize, CancellationToken token) {
  _log.Info("Checking if network connection is available.");
  co_await WaitForNetworkConnection(token);
  co_await ObtainSession(authorize, token);
  co_return co_await _strategy->Execute(std::bind_front(&CorvaneClient::CreateAndStartConnection, this), token);
}

Task<> CorvaneClient::WaitForNetworkConnection(CancellationToken token) {
  bool isActive = co_await _networkCondition.Activation(_use.Settings.MaxNoInternetIntervalMs, token);
  _log.Debug("Network connection condition is {}", isActive ? "active" : "inactive");
  if (!isActive) throw NoNetworkConnectionException("No network connection available");
}

Task<> CorvaneClient::ObtainSession(AuthCallback authorize, CancellationToken token) {
  _endpoint = co_await std::invoke(authorize, _use.AuthService, *_endpoint, token);
}

Task<Ref<IConnection>> CorvaneClient::CreateAndStartConnection(TransportType transportType, CancellationToken token) {
  auto connection = std::make_shared<EventBufferConnectionDecorator>(_use.ConnectionFactory());
  _use.InternalObserver->OnConnectionCreated(connection->ConnectionId());
  co_await connection->Start({*_endpoint, _use.Settings.CompressionSettings, transportType,
                              _use.Settings.PreferredTransferMode, _use.AuthService->TransportsSettings()},
                             token);
  _use.InternalObserver->OnConnectionStarted(connection->ConnectionId());
  co_return connection;
}

Task<> CorvaneClient::RefuseConnection(Ref<IConnection> connection) {
  // A message that it holds has been acknowledged, and won't come again.
  auto held =
      connection->Subscribe({.MessageReceived = std::bind_front(&CorvaneClient::OnMessageReceived, Self(this))});
  co_await StopConnection(connection, true);
  throw CanceledException("Connection completion source canceled from outside");
}

Task<Ref<IConnection>> CorvaneClient::GetConnection() {
  _log.Info("Getting connection...");
  auto completion = _slot->Completion;
  co_return co_await completion;
}

// Stopping

Ref<IConnection> CorvaneClient::CancelOrTake(const Ref<Slot>& slot) {
  if (!slot) return nullptr;
  slot->Completion.TrySetCanceled();
  return slot->Connection;
}

Task<> CorvaneClient::StopConnection(Ref<IConnection> connection, bool graceful) {
  Unsubscribe(connection);
  auto failure = co_await FailureOf(connection->Stop(graceful));
  _use.InternalObserver->OnConnectionStopped(connection->ConnectionId());
  if (failure) std::rethrow_exception(failure);
}

Task<> CorvaneClient::StopQuietly(Ref<IConnection> connection, bool graceful) {
  if (!connection) co_return;
  auto failure = co_await FailureOf(StopConnection(connection, graceful));
  if (failure) _log.Debug(failure, "Exception on pre destroy action");
}

Task<> CorvaneClient::TeardownConnection() {
  auto connection = CancelOrTake(_slot);
  if (!connection) co_return;
  Unsubscribe(connection);
  co_await connection->Stop(true);
}

Task<> CorvaneClient::Disconnect() {
  if (_state >= ClientState::ConnectAttemptFailed)
    _log.Info("State is {}, seems like no need to disconnect", int(_state));
  _log.Info("Disconnecting");
  _state = ClientState::Disconnecting;
  _connectionCts.Cancel();
  _senderTerminated.Dispose();
  co_await _sender->Stop();
  co_await TeardownConnection();
  _state = ClientState::Disconnected;
  _events.Disconnected();
}

Task<> CorvaneClient::DisposeAsync() {
  _log.Debug("Start DisposeAsync");
  _connectionCts.Cancel();
  _pauseResumeCts.Cancel();
  _senderTerminated.Dispose();
  co_await StopQuietly(CancelOrTake(_slot), true);
  co_await _sender->Stop();
  _log.Debug("Finish DisposeAsync");
}

// What a connection tells

void CorvaneClient::Subscribe(const Ref<IConnection>& connection) {
  _log.Info("Subscribing to events");
  _subscribed = connection;
  _use.InternalObserver->OnSubscribedToConnection(connection->ConnectionId());
  // The handlers hold the client and the connection until Unsubscribe, which every way of stopping goes through.
  auto self = Self(this);
  auto subscriptions = connection->Subscribe({
      .MessageDelivered =
          [self](const std::string& id) {
            self->_sender->ConfirmDelivery(id);
            self->_events.Delivered(id);
          },
      .MessageReceived = std::bind_front(&CorvaneClient::OnMessageReceived, self),
      .HeartbeatLost = [=] { self->OnHeartbeatLost(connection).Forget(); },
      .HeartbeatRestored =
          [self] {
            if (std::exchange(self->_heartbeatLossCount, 0)) self->_events.HeartbeatRestored();
          },
      .ProtocolErrorOccurred = [=](auto& text) { self->OnProtocolErrorOccurred(connection, text).Forget(); },
      .TransportStopped = [=](auto& failure) { self->OnTransportStopped(connection, failure).Forget(); },
  });
  if (_subscribed == connection) _connectionEvents = std::move(subscriptions);  // it may be lost by now
}

void CorvaneClient::Unsubscribe(const Ref<IConnection>& connection) {
  _log.Info("Unsubscribing from events");
  if (_subscribed == connection) {
    _subscribed = nullptr;
    _connectionEvents.clear();
  }
  _use.InternalObserver->OnUnsubscribedFromConnection(connection->ConnectionId());
}

Task<> CorvaneClient::OnMessageReceived(Message message) {
  if (MessageHandler && MessageHandler(message)) co_return;
  auto failure = co_await FailureOf(_events.Received.InvokeAsync(std::move(message)));
  if (failure) _log.Error(failure, "Exception thrown from 'Received' event handler");
}

Task<> CorvaneClient::OnHeartbeatLost(Ref<IConnection> connection) {
  try {
    if (++_heartbeatLossCount == 1) _events.HeartbeatLost();
    if (_heartbeatLossCount < _use.Settings.HeartbeatLossToleranceCount) co_return;
    _events.ConnectionInterrupted();
    _use.ConnectionObserver->Reconnect(ReconnectReason::HeartbeatLost);
    _log.Info("Stopping previous connection on heartbeat lost");
    co_await StopConnection(connection, false);
    co_await InternalReconnect(ReconnectReason::HeartbeatLost, connection);
  } catch (...) {
    ReportFailedReconnect(ReconnectReason::HeartbeatLost, std::current_exception());
  }
}

Task<> CorvaneClient::OnTransportStopped(Ref<IConnection> connection, std::exception_ptr failure) {
  try {
    Unsubscribe(connection);
    if (!failure) co_return _events.GracefullyDisconnected();
    _events.ConnectionInterrupted();
    co_await InternalReconnect(ReconnectReason::TransportStopped, connection);
  } catch (...) {
    ReportFailedReconnect(ReconnectReason::TransportStopped, std::current_exception());
  }
}

Task<> CorvaneClient::OnProtocolErrorOccurred(Ref<IConnection> connection, std::string errorMessage) {
  auto failure = co_await FailureOf(StopConnection(connection, false));
  if (failure) _log.Error(failure, "Unexpected exception in protocol error handler");
  _use.ConnectionObserver->ErrorOccurred(ErrorReason::ProtocolErrorOccurred, errorMessage, nullptr);
  _events.ConnectionInterrupted();
  co_await InternalReconnect(ReconnectReason::TransportStopped, connection);
}

Task<> CorvaneClient::OnSenderTerminated(std::exception_ptr failure) {
  _senderTerminated.Dispose();
  auto stopping = co_await FailureOf(TeardownConnection());
  if (stopping) _log.Error(stopping, "Unexpected exception in sender terminated handler");
  _use.ConnectionObserver->ErrorOccurred(ErrorReason::SenderTerminated, "", failure);
  _events.ErrorOccurred(failure);
}

// Reconnecting

Task<> CorvaneClient::Reconnect(ReconnectReason reason, CancellationToken token) {
  _use.ConnectionObserver->Reconnect(reason);
  _sender->Suspend();
  _state = ClientState::Connecting;
  _heartbeatLossCount = 0;
  _events.Reconnecting();
  _log.Info("Reconnecting. Reason: {}", reason);
  co_await Connect(&IAuthorizationService::ProlongSession, std::move(token));
  if (!_subscribed) co_return;  // lost at once: what that has set off goes on from here
  _sender->Resume();
  _sender->Start();
  _events.Reconnected();
  _log.Info("Reconnect complete. Reason: {} ", reason);
}

Task<> CorvaneClient::InternalReconnect(ReconnectReason reason, Ref<IConnection> lost) {
  // A server that refuses what is sent again, or cuts each line, must not be asked without a pause.
  co_await FailureOf(DelayMs(_use.Settings.ConnectRetryDelayMilliseconds, _connectionCts.Token()));
  if (_connectionCts.IsCancelled() || _slot->Connection != lost) co_return;
  if (auto failure = co_await FailureOf(Reconnect(reason, {}))) ReportFailedReconnect(reason, failure);
}

void CorvaneClient::ReportFailedReconnect(ReconnectReason reason, const std::exception_ptr& failure) {
  using enum ReconnectErrorReason;
  auto errorReason = IsCancellation(failure)                               ? Canceled
                     : As<ObjectDisposed>(failure)                         ? Disposed
                     : As<NoNetworkConnectionException>(failure)           ? NoNetworkConnection
                     : As<Http::CorvaneUnauthorizedHttpException>(failure) ? SessionError
                                                                           : Unknown;
  _use.ConnectionObserver->ReconnectFailed(reason, errorReason, errorReason == SessionError ? MessageOf(failure) : "",
                                           failure);
  _events.ReconnectFailed(failure);
}

// Pausing

Task<> CorvaneClient::Pause(CancellationToken token) {
  return ExecuteSynchronizedPauseResumeCallback(PauseResumeState::Pause, std::move(token));
}

Task<> CorvaneClient::Resume(CancellationToken token) {
  return ExecuteSynchronizedPauseResumeCallback(PauseResumeState::Resume, std::move(token));
}

Task<> CorvaneClient::ExecuteSynchronizedPauseResumeCallback(PauseResumeState state, CancellationToken token) {
  _pauseResumeState = state;
  token = GetLinkedToken(RenewCancellationTokenSource(_pauseResumeCts), token);
  AsyncSemaphore::Place turn;
  try {
    turn = co_await _pauseResumeSemaphore.Enter(token);
    token.ThrowIfCancelled();
  } catch (const OperationCanceled&) {
    co_return _log.Debug("'{}' operation has been cancelled before execution started", state);
  }
  try {
    co_await (state == PauseResumeState::Pause ? PauseInternal() : ResumeInternal(token));
  } catch (const OperationCanceled&) {
    _log.Debug(std::current_exception(), "'{}' operation has been cancelled", state);
  }
  _log.Debug("'{}' executed", state);
}

Task<> CorvaneClient::PauseInternal() {
  _log.Info("Pausing Corvane client");
  try {
    _connectionCts.Cancel();
    auto connection = CancelOrTake(_slot);
    if (!connection) throw OperationCanceled();
    _events.ConnectionInterrupted();
    _log.Info("Stopping previous connection on Corvane pause");
    co_await StopConnection(connection, false);
    _log.Info("Corvane pause completed");
  } catch (...) {
    _log.Warn(std::current_exception(), "Corvane pause failed");
  }
  _events.Paused();
}

Task<> CorvaneClient::ResumeInternal(CancellationToken token) {
  if (!_endpoint) throw InvalidOperation("Cannot resume a client that has never connected.");
  _log.Info("Resuming Corvane client");
  co_await Reconnect(ReconnectReason::PauseResume, std::move(token));
  _log.Info("Corvane client has been resumed");
}

}  // namespace Corvane
