/*
 * Wraps a client and its observers so that what happens to them reaches a MessagingAlertEngine as
 * events. Calls go through the client decorator, state changes through the observer decorator, and
 * the inner steps of connections, retries and confirmations through the internal observer. The
 * first two also pass on to their target what they receive; the internal observer has no target
 * and only reports.
 */
#pragma once
#include "net/realtime/messaging/MessagingDecorators.h"
#include "net/realtime/messaging/reports/AlertProducers.h"
#include "net/realtime/shared/EmergencyLog.h"

// What turns a client's life into the alert engine's events.

namespace Messaging::Alert {

// Thrown by the client decorator's constructor while an emergency log storage is still installed.
class MultipleMessagingClientException : public Error {
 public:
  MultipleMessagingClientException()
      : Error("You have created a new instance of MessagingClient before disposed a previous one") {}
};

/// Holds the process's one emergency log, and stops the engine's clock while the client is stopped or paused.
class AlertMessagingClientDecorator : public MessagingDecoratorBase {
 public:
  AlertMessagingClientDecorator(Ref<IMessagingClient> target, Ref<MessagingAlertEngine> engine,
                                int emergencyLogWindowMs);
  void SetNetworkAvailable(bool available) override;
  Task<> DisposeAsync() override;

 private:
  // Start and Resume let the engine's clock run; other operations halt it once they are done.
  Task<> Execute(Operation operation, CancellationToken token) override;

  Ref<MessagingAlertEngine> _engine;
};

class AlertMessagingClientObserverDecorator : public DelegateMessagingClientObserver {
 public:
  AlertMessagingClientObserverDecorator(Ref<IMessagingClientObserver> target, Ref<MessagingAlertEngine> engine)
      : DelegateMessagingClientObserver(std::move(target)), _engine(std::move(engine)) {}
  void StateChanged(MessagingClientState prevState, MessagingClientState state) override;

 private:
  Ref<MessagingAlertEngine> _engine;
};

class AlertMessagingInternalObserver : public IMessagingInternalObserver {
  using enum MessagingAlertEngineEventType;

 public:
  explicit AlertMessagingInternalObserver(Ref<MessagingAlertEngine> engine) : _engine(std::move(engine)) {}

  // The failure travels as the linked exception, with empty linked data.
  void OnRestartFailed(const Failure& failure) override { _engine->HandleEvent(RestartFailed, {}, failure); }
  void OnDisposeFailed(const Failure& failure) override { _engine->HandleEvent(DisposeFailed, {}, failure); }
  // A retry counts as being disconnected; its failure is not passed on.
  void OnConnectionLoopRetry(const Failure&) override { _engine->HandleEvent(Disconnected); }
  void OnCorvaneHttpClientRetry(const Failure&) override { _engine->HandleEvent(Disconnected); }
  // The id is left out, as the alert on creation names the former connection, not the new one.
  void OnConnectionCreated(const std::string&) override { _engine->HandleEvent(ConnectionCreated); }
  void OnConnectionStarted(const std::string& id) override { _engine->HandleEvent(ConnectionStarted, id); }
  void OnSubscribedToConnection(const std::string& id) override { _engine->HandleEvent(ConnectionSubscribed, id); }
  void OnUnsubscribedFromConnection(const std::string& id) override {
    _engine->HandleEvent(ConnectionUnsubscribed, id);
  }
  void OnConnectionStopped(const std::string& id) override { _engine->HandleEvent(ConnectionStopped, id); }
  void OnConcurrentRemove(Ref<ExplicitConfirmation> expected, Ref<ExplicitConfirmation> removed) override {
    // Packed as this exact type, because the producer gets it back with any_cast, which yields
    // nothing for another type.
    _engine->HandleEvent(ExplicitConfirmationConcurrentRemove,
                         ExplicitConfirmationConcurrentRemoveModel{expected, removed});
  }

 private:
  Ref<MessagingAlertEngine> _engine;
};

}  // namespace Messaging::Alert
