/*
 * Declares the client that stays the same for the application while real-time clients come and go
 * behind it. Subscriptions, proxy, network condition and state are kept here, so they outlast each
 * replacement. The calls that pause or replace the connection take the semaphore first and then
 * use the private steps, which count on its being held.
 */
#pragma once
#include "base/AsyncSemaphore.h"
#include "net/realtime/messaging/ConnectErrorTexts.h"
#include "net/realtime/messaging/Matching.h"
#include "net/realtime/messaging/MessagingClientSettings.h"
#include "net/realtime/messaging/SubscriptionTable.h"
#include "net/realtime/shared/ICorvaneClient.h"

namespace Messaging {

/// Matches and connects one real-time client, and replaces it whenever that has given up.
class MessagingClient : public Object, public IMessagingClient {
 public:
  struct Needs {
    Ref<Corvane::ICorvaneClientFactory> ClientFactory;
    Ref<Corvane::IDtoFormatter> Formatter;
    Ref<Matching::IMessagingMatcher> Matcher;
    MessagingClientSettings Settings;
    Ref<IMessagingClientObserver> Observer;
    Ref<IMessagingInternalObserver> InternalObserver;
    MessagingConnectExceptionTextBuilder BuildErrorText;
    Ref<ExplicitConfirmationService> Confirmations;
  };
  explicit MessagingClient(Needs needs);
  // The sender is bound to a bare this, and the service is shared and may live longer, so it must
  // be taken away here.
  ~MessagingClient() override { _use.Confirmations->SetConfirmationSender(nullptr); }

  Event<const std::string&, const std::string&>& UnsubscribedDtoReceived() override {
    return _subscriptions->UnsubscribedDtoReceived;
  }
  // Asks the client instead of _state, which also has values such as Reconnected.
  bool IsConnected() const override { return _client && _client->IsConnected(); }
  Task<> Start(CancellationToken token) override;
  Task<> Stop(CancellationToken token) override;
  Task<> Pause(CancellationToken token) override;
  Task<> Resume(CancellationToken token) override;
  void SetNetworkAvailable(bool available) override;
  void SetProxy(const std::string& host, int port) override;
  MessagingSubscriptionToken AddSubscription(MessagingSubscription subscription) override {
    return _subscriptions->Add(std::move(subscription));
  }
  void Unsubscribe(const Ref<const MessagingSubscription>& subscription) override {
    _subscriptions->Remove(subscription);
  }
  void UnsubscribeAll() override { _subscriptions->Clear(); }
  Task<> DisposeAsync() override;

 private:
  void SetState(MessagingClientState state);
  // These run while the semaphore is held.
  Task<> RecreateClient(CancellationToken token);
  Task<> TryConnectUntilSuccess(CancellationToken token);
  Task<> GetConnectedClient(CancellationToken token);
  Task<> ConnectClient(CancellationToken token);
  Task<> WipeCurrentClient();
  Task<> Teardown(Ref<Corvane::ICorvaneClient> client);

  void Attach(Corvane::CorvaneClientEvents& events);
  Task<> RemoveClient(CancellationToken token);
  Task<> Restart();
  Task<> SendMessage(Corvane::Message message, CancellationToken token);

  // Must stay ahead of _subscriptions, which the constructor builds from it.
  Needs _use;
  Corvane::Logger _log = GetLogger("MessagingClient");
  Ref<SubscriptionTable> _subscriptions;
  MessagingClientState _state = MessagingClientState::Created;
  // Starts active, so the first connect does not wait for a SetNetworkAvailable call.
  Corvane::AsyncCondition _networkCondition{true};
  std::optional<Corvane::WebProxyConfig> _proxy;
  // Null before the first connect, after a wipe and between failed attempts.
  Ref<Corvane::ICorvaneClient> _client;
  // Belong to _client. Declared after it and the table, they are destroyed before both.
  std::vector<Subscription> _clientEvents;
  CancellationSource _connectingCts, _pauseResumeCts;
  // Raised by Stop, Pause and DisposeAsync, cleared by Start and Resume; RecreateClient reads it
  // once it has its turn.
  bool _isStopping = false;
  AsyncSemaphore _semaphore;  // around whatever replaces, pauses or removes the real-time client
};

}  // namespace Messaging
