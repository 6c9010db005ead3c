/*
 * Keeps a real-time client connected: it asks the matcher for an endpoint, connects, and tries
 * again until that succeeds or is cancelled. Start, Resume and Restart reach RecreateClient, which
 * wipes the former client and runs the connect loop with the semaphore held. Stop, Pause and
 * DisposeAsync therefore raise _isStopping and cancel _connectingCts before they wait for the
 * semaphore, or they could wait for a loop without end. The client's events come back through
 * Attach, which sets the state, tells the observer and, where the client has given up, starts
 * Restart.
 */
#include "net/realtime/messaging/MessagingClient.h"

namespace Messaging {

using Corvane::FailureOf;
using Corvane::RenewCancellationTokenSource;

MessagingClient::MessagingClient(Needs needs)
    : _use(std::move(needs)),
      _subscriptions(std::make_shared<SubscriptionTable>(_use.Formatter, _use.Confirmations, _use.Observer)) {
  _use.Confirmations->SetConfirmationSender(std::bind_front(&MessagingClient::SendMessage, this));
}

void MessagingClient::SetState(MessagingClientState state) {
  // Stored before the observer hears of it. Setting the same state again is not reported, so
  // Disconnected from an event and then from a wipe's end is told twice only because Disconnecting
  // lies between.
  if (auto former = std::exchange(_state, state); former != state) _use.Observer->StateChanged(former, state);
}

void MessagingClient::SetNetworkAvailable(bool available) {
  available ? _networkCondition.Activate() : _networkCondition.Deactivate();
  _log.Info("Set network available: '{}'", available);
  if (_client) _client->SetNetworkAvailable(available);
}

void MessagingClient::SetProxy(const std::string& host, int port) {
  // Kept for the clients to come as well: GetConnectedClient hands it to each new one.
  _proxy = {host, port};
  _log.Info("Set proxy: '(Host:{}, Port: {})'", host, port);
  if (_client) _client->SetProxy(host, port);
}

Task<> MessagingClient::SendMessage(Corvane::Message message, CancellationToken token) {
  // Only the caller's token ends this wait; RequestTimeoutMs starts to count with the sending
  // itself.
  co_await _networkCondition.Activation(token);
  // Checked after the wait, during which the client may have been replaced or removed.
  if (!_client) throw InvalidOperation("There is no connection to send through.");
  auto send = [&](CancellationToken limited) { return _client->Send(message, limited); };
  co_await Corvane::TimeoutHelpers::ExecuteWithTimeout(send, _use.Settings.RequestTimeoutMs, token);
}

// What the application asks for

Task<> MessagingClient::Start(CancellationToken token) {
  _log.Debug("Start pressed");
  // Cleared before the semaphore is asked for: a Stop that comes while Start waits its turn raises
  // the flag again, and RecreateClient then skips.
  _isStopping = false;
  auto turn = co_await _semaphore.Enter(token);
  co_await RecreateClient(token);
  _log.Debug("Start executed");
}

Task<> MessagingClient::Stop(CancellationToken token) {
  _log.Debug("Stop pressed");
  _isStopping = true;
  co_await RemoveClient(std::move(token));
  _log.Debug("Stop executed");
}

Task<> MessagingClient::Pause(CancellationToken token) {
  _log.Debug("Pause pressed");
  _isStopping = true;
  _connectingCts.Cancel();
  // Pause and Resume take their tokens from this one source, which DisposeAsync cancels to end a
  // call that is still waiting.
  token = GetLinkedToken(RenewCancellationTokenSource(_pauseResumeCts), token);
  _log.Debug("Schedule pause execution");
  auto turn = co_await _semaphore.Enter(token);
  _log.Debug("Lock on Pause");
  if (_client) {
    _log.Debug("Execute pause on current corvane client");
    _use.Confirmations->Pause();
    // A failure is only logged and the client stays in place; the next Resume tries it, and
    // replaces it if that fails.
    auto failure = co_await FailureOf(_client->Pause(token));
    if (failure) _log.Warn(failure, "Got exception on corvane client pause. Consider client as paused");
  } else {
    _log.Debug("Skip pause because current corvane client is null");
  }
  _log.Debug("Pause executed");
}

Task<> MessagingClient::Resume(CancellationToken token) {
  _log.Debug("Resume pressed");
  _isStopping = false;
  token = GetLinkedToken(RenewCancellationTokenSource(_pauseResumeCts), token);
  _log.Debug("Schedule resume execution");
  auto turn = co_await _semaphore.Enter(token);
  _log.Debug("Lock on Resume");
  if (_client) {
    _log.Debug("Execute resume on current client");
    auto failure = co_await FailureOf(_client->Resume(token));
    // On success the same client goes on. On failure control falls through to RecreateClient
    // below, with the semaphore still held.
    if (!failure) co_return _use.Confirmations->Resume();
    _log.Warn(failure, "Exception on corvane resume. Recreate client");
    _use.Observer->ResumeFailed();
  } else {
    _log.Debug("Execute resume via new client creation");
  }
  co_await RecreateClient(token);
}

Task<> MessagingClient::DisposeAsync() {
  _isStopping = true;
  _log.Debug("Execute DisposeAsync");
  co_await _use.Confirmations->DisposeAsync();
  _pauseResumeCts.Cancel();
  _subscriptions->CheckUnsubscribed();
  auto failure = co_await FailureOf(RemoveClient({}));
  if (failure && !IsCancellation(failure)) _log.Warn(failure, "Error on connection stop");
  _log.Debug("DisposeAsync has been executed");
}

// Replacing the real-time client

Task<> MessagingClient::RemoveClient(CancellationToken token) {
  _connectingCts.Cancel();  // a connect loop holds the semaphore
  auto turn = co_await _semaphore.Enter(token);
  _log.Debug("Lock on RemoveClient");
  co_await WipeCurrentClient();
}

Task<> MessagingClient::Restart() {
  try {
    // Holding the lost client keeps its address from being used again, so the comparison below can
    // be relied on. If one client raises two of the restarting events, two Restarts run: the first
    // puts a new client in place, the second finds _client changed and does nothing. After a Stop
    // _client is null, which differs too.
    auto lost = _client;
    // The client that is to go is still raising its event. A server may also accept each line and close it at once.
    co_await Corvane::DelayMs(std::max(_use.Settings.ReconnectRetryDelayMs, 1));
    auto turn = co_await _semaphore.Enter();
    if (_client == lost) co_await RecreateClient({});
  } catch (const OperationCanceled&) {
    _log.Debug("Restart has been cancelled");
  } catch (...) {
    // Attach forgets the task, so a failure has to be told here.
    _log.Error(std::current_exception(), "Exception on Restart");
    _use.InternalObserver->OnRestartFailed(std::current_exception());
  }
}

Task<> MessagingClient::RecreateClient(CancellationToken token) {
  _log.Debug("Recreate client");
  // Renewed before the flag is read: a Stop that came earlier shows in the flag, one that comes
  // later cancels this new source.
  token = GetLinkedToken(RenewCancellationTokenSource(_connectingCts), token);
  if (_isStopping) co_return _log.Debug("Recreate skipped because client is stopping");
  co_await WipeCurrentClient();
  co_await TryConnectUntilSuccess(token);
  _log.Debug("Client recreated");
}

Task<> MessagingClient::TryConnectUntilSuccess(CancellationToken token) {
  // Cancellation ends the loop without an exception, so a caller that gets control back cannot
  // take it that a connection exists.
  while (!token.IsCancelled() && !FrameLoop::IsClosing()) {
    _log.Info("Connecting...");
    SetState(MessagingClientState::Connecting);
    auto failure = co_await FailureOf(GetConnectedClient(token));
    if (!failure) {
      _use.Confirmations->Resume();
      _log.Info("Connected");
      co_return SetState(MessagingClientState::Connected);
    }
    _log.Warn(failure, "Failed to connect. Retrying...");
    SetState(MessagingClientState::Disconnected);
    _use.Observer->ConnectFailed(failure);
    _log.Info("Retrying connect in {}ms.", _use.Settings.ReconnectRetryDelayMs);
    // FailureOf takes in a cancelled delay, leaving it to the loop's condition to stop. A setting
    // of 0 becomes 1 ms, so failing attempts still pause between them.
    co_await FailureOf(Corvane::DelayMs(std::max(_use.Settings.ReconnectRetryDelayMs, 1), token));
  }
}

Task<> MessagingClient::GetConnectedClient(CancellationToken token) {
  co_await _networkCondition.Activation(token);
  // Stored before it is connected, so that SetNetworkAvailable and SetProxy reach it while the
  // matching and connecting go on.
  _client = _use.ClientFactory->CreateCorvaneClient();
  _client->SetNetworkAvailable(_networkCondition.Active());
  if (_proxy) _client->SetProxy(_proxy->Host, _proxy->Port);
  // A catch block may not contain co_await, so the failure is taken as a value and the teardown
  // awaited afterwards.
  auto failure = co_await FailureOf(ConnectClient(token));
  if (!failure) co_return;
  co_await Teardown(std::exchange(_client, nullptr));
  throw MessagingConnectException(_use.BuildErrorText(failure), failure);
}

Task<> MessagingClient::ConnectClient(CancellationToken token) {
  // Asked on each attempt, so a retry may lead to another address. Address and Destination are
  // dereferenced below: the matcher has to fill both.
  auto match = co_await _use.Matcher->MatchAsync(token);
  auto endpoint = Corvane::ConnectionEndpoint(*match.Address, match.Token, std::nullopt, *match.Destination, "/auth")
                      .WithClientInfo(*_use.Settings.ForCorvane().ClientInfo)
                      .WithExtraParams({{"protocol-version", "2"}});
  // Attached before Connect, so that events raised during connecting are heard.
  Attach(_client->Events());
  co_await _client->Connect(std::move(endpoint), token);
}

Task<> MessagingClient::WipeCurrentClient() {
  // Taken out before the first wait: from here on IsConnected is false and SendMessage refuses,
  // although the former client is still shutting down.
  auto client = std::exchange(_client, nullptr);
  if (!client) co_return;
  SetState(MessagingClientState::Disconnecting);
  _use.Confirmations->Pause();
  co_await Teardown(client);
  SetState(MessagingClientState::Disconnected);
}

Task<> MessagingClient::Teardown(Ref<Corvane::ICorvaneClient> client) {
  // Dropped first, so that what the client raises while it is disposed neither changes the state
  // nor starts another Restart.
  _clientEvents.clear();
  auto failure = co_await FailureOf(client->DisposeAsync());
  if (failure) _log.Warn("Exception on DisposeClientSafe: {}", DescribeFailure(failure));
}

void MessagingClient::Attach(Corvane::CorvaneClientEvents& events) {
  using Observer = IMessagingClientObserver;
  using State = MessagingClientState;
  // The handler copies report, state and whyRestart, as it outlives this call. The state is set
  // before the observer is told, so an observer that hears of both gets StateChanged first.
  auto pass = [this](auto& event, auto report, std::optional<State> state = {}, const char* whyRestart = nullptr) {
    _clientEvents.push_back(event.Subscribe(this, [=, this](const auto&... told) {
      if (state) SetState(*state);
      std::invoke(report, _use.Observer, told...);
      if (!whyRestart) return;
      _log.Debug("Restart on client {}", whyRestart);
      Restart().Forget();
    }));
  };
  // Sets no state: TryConnectUntilSuccess does so once the confirmations have resumed.
  pass(events.Connected, &Observer::Connected);
  pass(events.ConnectionInterrupted, &Observer::ConnectionInterrupted, State::ConnectionInterrupted);
  pass(events.Reconnecting, &Observer::Reconnecting, State::Reconnecting);
  pass(events.Reconnected, &Observer::Reconnected, State::Reconnected);
  pass(events.ReconnectFailed, &Observer::ReconnectFailed, State::Disconnected, "reconnect failed");
  pass(events.ErrorOccurred, &Observer::ErrorOccurred, State::Disconnected, "error occured");
  pass(events.GracefullyDisconnected, &Observer::GracefullyDisconnected, State::Disconnected,
       "client gracefully disconnected");
  pass(events.HeartbeatLost, &Observer::HeartbeatLost);
  pass(events.HeartbeatRestored, &Observer::HeartbeatRestored);
  pass(events.Disconnected, &Observer::Disconnected);
  pass(events.Delivered, &Observer::Delivered);
  _clientEvents.push_back(events.Received.Subscribe(_subscriptions.get(), &SubscriptionTable::Dispatch));
  // Pause sets no state itself; Paused comes from this event.
  pass(events.Paused, &Observer::Paused, State::Paused);
}

}  // namespace Messaging
