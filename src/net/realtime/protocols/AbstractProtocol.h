/*
 * Runs the life of a protocol session in fixed steps and leaves the steps themselves to derived
 * classes. An outgoing message is encoded and handed one layer down; an incoming one is decoded,
 * validated, offered to the pending waits and only then given to the handlers. The bottom layer
 * exchanges payloads with the transport through channels and has a receive loop, while a
 * sub-protocol sits on another protocol and forwards its events. Heartbeats are optional and are
 * fed by the traffic in both directions. Stopping ends the start handshake, the heartbeats and the
 * layer below, in that order.
 */
#pragma once
#include "base/SharedTask.h"
#include "net/realtime/protocols/Heartbeat.h"
#include "net/realtime/protocols/IProtocol.h"

namespace Corvane::Protocols {

// Lives only for one Dispatch call, because it refers to the message there instead of owning it. A
// subscriber that wants to keep the message must copy it.
template <class TMessage>
struct MessageReceivedArgs {
  const TMessage& Message;
  bool Handled = false;  ///< a wait has claimed it
};

/// The sequences that all protocols share. TOtherMessage is what a message is one layer down.
template <class TMessage, class TOtherMessage>
class AbstractProtocol : public Object, public IProtocol<TMessage> {
 public:
  // BeforeStart comes first because the handshake needs a running layer below it to get its
  // replies. The handshake's token is cancelled by Stop, so a stop needn't wait for a start that
  // hangs.
  Task<> Start(std::string connectionId) final {
    _connectionId = std::move(connectionId);
    _log = _log.About(_connectionId);
    co_await BeforeStart();
    co_await StartHandshake(_startHandshakeCts.Token());
  }

  Task<> Send(TMessage message, CancellationToken token) final {
    auto encoded = Encode(message);
    _log.Info("Sending message");
    co_await SendOther(std::move(encoded), std::move(token));
    _log.Info("Message sent");
    // Reached only if SendOther didn't throw, so a failed send doesn't put off the next heartbeat.
    if (_heartbeats) _heartbeats->BeatSend();
  }

  // The flag is set before anything is awaited, so that a handshake still under way can't set up
  // heartbeats any more. A failing or timed-out stop handshake is logged and not thrown, so
  // AfterStop releases the layer below in either case.
  Task<> Stop(bool graceful) final {
    _log.Info("Stop(graceful = {}) called", graceful);
    _isStopCalled = true;
    _startHandshakeCts.Cancel();
    if (_heartbeats) _heartbeats->Stop();
    if (graceful) {
      // The peer gets at most _stopHandshakeTimeoutMs to answer; after that the handshake counts
      // as cancelled and the stop goes on.
      CancellationSource limit;
      CancelAfterMs(limit, _stopHandshakeTimeoutMs);
      auto failure = co_await FailureOf(StopHandshake(limit.Token()));
      if (IsCancellation(failure)) {
        _log.Warn(failure, "Stop handshake canceled");
      } else if (failure) {
        _log.Error(failure, "Stop handshake failed");
      }
    }
    co_await AfterStop(graceful);
  }

  void TriggerReceiveHeartbeat() override {
    if (_heartbeats) _heartbeats->BeatReceive();
  }

 protected:
  using Match = std::function<bool(const TMessage&)>;

  AbstractProtocol(LogContext logContext, int stopHandshakeTimeoutMs)
      : _log("AbstractProtocol", std::move(logContext)), _stopHandshakeTimeoutMs(stopHandshakeTimeoutMs) {}

  virtual Task<> BeforeStart() { return {}; }
  virtual Task<> StartHandshake(CancellationToken) { return {}; }
  virtual Task<> StopHandshake(CancellationToken) { return {}; }
  virtual Task<> AfterStop(bool /*graceful*/) { return {}; }
  virtual TOtherMessage Encode(const TMessage& message) = 0;
  virtual TMessage Decode(TOtherMessage other) = 0;
  virtual Task<> SendOther(TOtherMessage other, CancellationToken token) = 0;
  /// False: the message reaches neither the waits nor the handlers.
  virtual bool Validate(const TMessage&) { return true; }
  // Handlers run inside the returned task, so whoever awaits it also waits for them.
  virtual Task<> OnReceived(TMessage message) {
    _log.Info("Raising 'Received' event.");
    return this->Received.InvokeAsync(std::move(message));
  }
  virtual Task<> HandleSendHeartbeatLost() { return {}; }

  /// Throws at once what fails before the handlers have the message; their failure is the task's.
  Task<> ReceiveOther(TOtherMessage other) {
    _log.Debug("OnReceived routine started.");
    // Beats before decoding, since even data that can't be decoded shows that the peer is alive.
    if (_heartbeats) _heartbeats->BeatReceive();
    return Dispatch(Decode(std::move(other)));
  }
  virtual Task<> Dispatch(TMessage message) {
    if (!Validate(message)) {
      _log.Info("Validate returned 'false'. Skip raising 'Received' event.");
      return {};
    }
    // The args refer to the message, so it may be moved on to OnReceived only after the waits have
    // seen it.
    MessageReceivedArgs<TMessage> args{message};
    _internalReceived(args);
    if (!args.Handled) return OnReceived(std::move(message));
    _log.Info("Message handled via 'InternalReceived' event. Skip raising 'Received' event.");
    return {};
  }

  /// The next message that matches, which no handler then gets.
  Task<TMessage> WaitFor(Match match, CancellationToken token) {
    // A reply, a cancellation and the end of receiving race to settle this, and the Try calls let
    // the first one win. The registrations below refer to it and are declared after it, so they
    // are destroyed before it is.
    CompletionSource<TMessage> found;
    auto cancelled = token.Register([&] { found.TrySetCanceled(); });
    auto ended = _receivingEnded.Token().Register(
        [&] { found.TrySetException(std::make_exception_ptr(CommunicationException("The connection has ended."))); });
    // The message is claimed only if it really settles the wait. One that comes just after a
    // cancellation stays unclaimed and still reaches the handlers. Handled isn't looked at here,
    // so two waits that match the same message can both get it.
    auto received = _internalReceived.Subscribe([&](MessageReceivedArgs<TMessage>& args) {
      if (match(args.Message) && found.TrySetResult(args.Message)) args.Handled = true;
    });
    co_return co_await AwaitLater(found);
  }
  /// The wait begins first, so that no reply is missed.
  Task<TMessage> SendAndWaitFor(TMessage message, Match match, CancellationToken token) {
    // A source of its own, so that a failed send can end the wait without cancelling the caller's
    // token.
    auto waiting = CancellationSource::Linked({token});
    auto reply = WaitFor(std::move(match), waiting.Token());
    auto failure = co_await FailureOf(Send(std::move(message), token));
    if (failure) waiting.Cancel();
    try {
      co_return co_await std::move(reply);  // a reply may have come although the transport has reported a failure
    } catch (...) {
      // When the send fails, the wait usually ends as cancelled, which would hide the cause. The
      // send's failure therefore takes precedence, and the wait's own is thrown only if the send
      // went through.
      std::rethrow_exception(failure ? failure : std::current_exception());
    }
  }
  /// Nothing more will be received: every wait fails, also a later one.
  void EndWaits() { _receivingEnded.Cancel(); }

  // Refused after Stop, which has by then passed the point where it stops the heartbeats, so that
  // a new monitor would keep running.
  void SetupHeartbeat(const ProtocolHeartbeats::Settings& settings) {
    if (_isStopCalled) throw OperationCanceled();
    _heartbeats = std::make_shared<ProtocolHeartbeats>(_log, [this] { return HandleSendHeartbeatLost(); });
    _heartbeatLost = _heartbeats->Lost.Subscribe(this, [this] { this->HeartbeatLost(); });
    _heartbeatRestored = _heartbeats->Restored.Subscribe(this, [this] { this->HeartbeatRestored(); });
    _heartbeats->Start(settings);
  }

  const std::string& ConnectionId() const { return _connectionId; }
  const LogContext& Context() const { return _log.Context(); }
  bool StopCalled() const { return _isStopCalled; }

 private:
  Logger _log;
  int _stopHandshakeTimeoutMs;
  std::string _connectionId;
  // Set by Stop and never cleared, so a protocol can't be used for a second session.
  bool _isStopCalled = false;
  // Stop cancels the first, EndWaits the second.
  CancellationSource _startHandshakeCts, _receivingEnded;
  Event<MessageReceivedArgs<TMessage>&> _internalReceived;
  // Null until SetupHeartbeat, hence the checks at each use.
  Ref<ProtocolHeartbeats> _heartbeats;
  Subscription _heartbeatLost, _heartbeatRestored;
};

/// A protocol that speaks to the transport, through the connection's channels.
template <class TMessage, class TChannelPayload>
class AbstractProtocolOverChannel : public AbstractProtocol<TMessage, TChannelPayload> {
 protected:
  using Side = ChannelConnection<TChannelPayload, Ref<Job<TChannelPayload>>>;

  AbstractProtocolOverChannel(Side channel, const LogContext& logContext, int stopHandshakeTimeoutMs)
      : AbstractProtocol<TMessage, TChannelPayload>(logContext, stopHandshakeTimeoutMs),
        _channel(std::move(channel)),
        _log("AbstractProtocolOverChannel", logContext) {}

  // The loop must be running before the handshake, whose replies it reads. It is kept so that
  // AfterStop can await its end.
  Task<> BeforeStart() override {
    _log = _log.About(this->ConnectionId());
    _receiveLoop.emplace(ReceiveLoop());
    return {};
  }

  // A token that is already cancelled keeps the payload out of the channel. Otherwise the job
  // carries the token along, and the send ends when the job is completed on the far side of the
  // channel, not when it is written.
  Task<> SendOther(TChannelPayload payload, CancellationToken token) override {
    token.ThrowIfCancelled();
    auto job = std::make_shared<Job<TChannelPayload>>(std::move(payload), token);
    if (!_channel.Output.TryWrite(job)) throw CommunicationException("The channel is closed.");
    _log.Debug("Message was written to channel");
    co_await job->Completion();
  }

  // Output is closed first so that no further job gets in, then the loop is cancelled and awaited.
  // Once that is done, the waits have been ended too. Without a start there is no loop to await.
  Task<> AfterStop(bool) override {
    _log.Info("Protocol stopping");
    _log.Info("Completing out channel");
    _channel.Output.TryClose();
    _receiveCts.Cancel();
    _log.Debug("Waiting for receive loop completion");
    if (_receiveLoop) co_await *_receiveLoop;
    _log.Info("Protocol stopped");
  }

 private:
  Task<> ReceiveLoop() {
    _log.Info("Receive loop started");
    try {
      // An empty result means that the input has ended, which leaves the loop without an error.
      // The next payload is read only when the handlers of this one are done, which keeps the
      // messages in order.
      while (auto payload = co_await _channel.Input.Read(_receiveCts.Token())) {
        _log.Debug("Await on receive");
        // A failing handler doesn't end the loop, and a slow one doesn't hold up the stop.
        auto handled = WithAvoidUnobserved(this->ReceiveOther(std::move(*payload)), this->Context());
        co_await WithCancellation(std::move(handled), this->Context(), _receiveCts.Token());
        _log.Debug("On received awaited");
      }
    } catch (const OperationCanceled&) {
      _log.Info("Receive loop canceled");
    } catch (...) {
      // A payload that fails to decode or validate ends up here, as ReceiveOther throws that at
      // once instead of putting it in the task. Closing the output makes later sends fail with
      // "The channel is closed."
      _channel.Output.TryClose();
      _log.Error(std::current_exception(), "Error receiving message");
    }
    // Reached however the loop ends, so no wait is left hanging for a reply that can't come.
    this->EndWaits();
    _log.Info("Receive loop stopped");
  }

  Side _channel;
  Logger _log;
  CancellationSource _receiveCts;
  std::optional<SharedTask<>> _receiveLoop;
};

/// A protocol whose messages another protocol carries.
template <class TMessage, class TOtherMessage>
class AbstractSubProtocol : public AbstractProtocol<TMessage, TOtherMessage> {
 public:
  // Arriving data shows life on every layer, so the beat goes down to the inner protocol as well.
  void TriggerReceiveHeartbeat() override {
    AbstractProtocol<TMessage, TOtherMessage>::TriggerReceiveHeartbeat();
    _protocol->TriggerReceiveHeartbeat();
  }

 protected:
  AbstractSubProtocol(Ref<IProtocol<TOtherMessage>> protocol, LogContext logContext, int stopHandshakeTimeoutMs)
      : AbstractProtocol<TMessage, TOtherMessage>(std::move(logContext), stopHandshakeTimeoutMs),
        _protocol(std::move(protocol)) {}

  // Subscribes before the inner protocol starts, so that nothing it raises during its own
  // handshake is missed. Both layers run under the same connection id.
  Task<> BeforeStart() override {
    _subscriptions.push_back(_protocol->Received.Subscribe(this, &AbstractSubProtocol::ReceiveOther));
    PassOn(_protocol->Delivered, this->Delivered);
    PassOn(_protocol->ErrorOccurred, this->ErrorOccurred);
    PassOn(_protocol->HeartbeatLost, this->HeartbeatLost);
    PassOn(_protocol->HeartbeatRestored, this->HeartbeatRestored);
    return _protocol->Start(this->ConnectionId());
  }
  Task<> SendOther(TOtherMessage other, CancellationToken token) override {
    return _protocol->Send(std::move(other), std::move(token));
  }
  Task<> AfterStop(bool graceful) override {
    // Only afterwards: a receipt may still come during the inner protocol's last handshake.
    co_await _protocol->Stop(graceful);
    _subscriptions.clear();
  }

 private:
  // The lambda refers to an event of this object, so its subscription must not outlive the object;
  // _subscriptions holds it until AfterStop.
  template <class... Args>
  void PassOn(Event<Args...>& inner, Event<Args...>& own) {
    _subscriptions.push_back(inner.Subscribe(this, [&own](Args... args) { own(args...); }));
  }

  Ref<IProtocol<TOtherMessage>> _protocol;
  std::vector<Subscription> _subscriptions;
};

}  // namespace Corvane::Protocols
