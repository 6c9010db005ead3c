#pragma once
#include "base/AsyncSemaphore.h"
#include "net/realtime/client/ConnectionStrategy.h"
#include "net/realtime/client/MessageSender.h"
#include "net/realtime/shared/ICorvaneClient.h"

namespace Corvane {

/// Authorises, connects through the strategy, and reconnects on a prolonged session after a lost heartbeat, a broken
/// transport, a protocol error and a pause. The newest connect always cancels the one before.
class CorvaneClient : public Object, public ICorvaneClient {
 public:
  struct Needs {
    std::function<Ref<IConnection>()> ConnectionFactory;
    CorvaneClientSettings Settings;
    Ref<Authorization::IAuthorizationService> AuthService;
    Ref<IConnectionObserver> ConnectionObserver = std::make_shared<NullConnectionObserver>();
    Ref<Delivery::IDeliveryObserver> DeliveryObserver = std::make_shared<Delivery::NullDeliveryObserver>();
    Corvane::LogContext LogContext = {};
    Ref<ICorvaneInternalObserver> InternalObserver = std::make_shared<NullCorvaneInternalObserver>();
    Ref<ICorvaneEventObserver> EventObserver = std::make_shared<NullCorvaneEventObserver>();
  };
  explicit CorvaneClient(Needs needs);

  /// A message for which it returns true is not raised as Received.
  std::function<bool(const Message&)> MessageHandler;
  ClientState State() const { return _state; }

  CorvaneClientEvents& Events() override { return _events; }
  bool IsConnected() const override;
  std::optional<std::string> SessionId() const override { return _endpoint ? _endpoint->SessionId() : std::nullopt; }
  Task<std::string> Connect(ConnectionEndpoint endpoint, CancellationToken token) override;
  Task<> Disconnect() override;
  Task<> Send(Message message, CancellationToken token) override;
  Task<> Pause(CancellationToken token) override;
  Task<> Resume(CancellationToken token) override;
  void SetNetworkAvailable(bool isNetworkAvailable) override;
  void SetProxy(const std::string& host, int port) override { _proxy = {host, port}; }
  Task<> DisposeAsync() override;

 private:
  enum class PauseResumeState { Resume, Pause };
  using AuthCallback = Task<ConnectionEndpoint> (Authorization::IAuthorizationService::*)(ConnectionEndpoint,
                                                                                          CancellationToken);
  /// One connect or reconnect, and the connection that it has installed.
  struct Slot {
    CompletionSource<Ref<IConnection>> Completion;
    Ref<IConnection> Connection;
  };

  Task<> Connect(AuthCallback authorize, CancellationToken token);
  Task<Ref<IConnection>> ExecuteConnectRoutine(AuthCallback authorize, CancellationToken token);
  Task<> WaitForNetworkConnection(CancellationToken token);
  Task<> ObtainSession(AuthCallback authorize, CancellationToken token);
  Task<Ref<IConnection>> CreateAndStartConnection(TransportType transportType, CancellationToken token);
  Task<> RefuseConnection(Ref<IConnection> connection);
  Task<Ref<IConnection>> GetConnection();
  /// Cancels a slot that still waits for its connection; gives the connection of one that has it.
  static Ref<IConnection> CancelOrTake(const Ref<Slot>& slot);
  Task<> StopConnection(Ref<IConnection> connection, bool graceful);
  Task<> StopQuietly(Ref<IConnection> connection, bool graceful);
  Task<> TeardownConnection();

  void Subscribe(const Ref<IConnection>& connection);
  void Unsubscribe(const Ref<IConnection>& connection);
  Task<> OnMessageReceived(Message message);
  Task<> OnHeartbeatLost(Ref<IConnection> connection);
  Task<> OnTransportStopped(Ref<IConnection> connection, std::exception_ptr failure);
  Task<> OnProtocolErrorOccurred(Ref<IConnection> connection, std::string errorMessage);
  Task<> OnSenderTerminated(std::exception_ptr failure);
  Task<> Reconnect(ReconnectReason reason, CancellationToken token);
  /// Reports a failure instead of failing. Does nothing once the connection has been replaced, or is no longer wanted.
  Task<> InternalReconnect(ReconnectReason reason, Ref<IConnection> lost);
  void ReportFailedReconnect(ReconnectReason reason, const std::exception_ptr& failure);

  Task<> ExecuteSynchronizedPauseResumeCallback(PauseResumeState state, CancellationToken token);
  Task<> PauseInternal();
  Task<> ResumeInternal(CancellationToken token);

  Needs _use;
  Logger _log;
  CorvaneClientEvents _events;
  Ref<MessageSender> _sender;
  Ref<ICorvaneConnectionStrategy> _strategy;

  ClientState _state = ClientState::Initial;
  std::optional<ConnectionEndpoint> _endpoint;
  WebProxyConfig _proxy;
  AsyncCondition _networkCondition{true};
  Ref<Slot> _slot;
  CancellationSource _connectionCts, _pauseResumeCts;
  AsyncSemaphore _pauseResumeSemaphore;
  PauseResumeState _pauseResumeState = PauseResumeState::Resume;
  int _heartbeatLossCount = 0;
  Ref<IConnection> _subscribed;
  std::vector<Subscription> _connectionEvents;
  Subscription _senderTerminated;
};

}  // namespace Corvane
