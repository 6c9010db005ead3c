/*
 * Declares one object that can be plugged in wherever the messaging client, the matching, the
 * confirmations, Corvane or the alerts expect an observer. What it hears becomes an event for a
 * single event observer, put together by two private helpers. It holds no state beyond what it was
 * constructed with.
 */
#pragma once
#include "net/realtime/messaging/reports/AlertEngine.h"
#include "net/realtime/messaging/reports/MessagingEvents.h"

namespace Messaging::Events {

/// Stands in the chains of the observers, and makes telemetry of their reports.
class MessagingEventsAdapter : public DelegateMessagingClientObserver,
                               public Matching::IMatchingObserver,
                               public IExplicitConfirmationObserver,
                               public Corvane::ICorvaneEventObserver,
                               public Alert::IMessagingAlertObserver {
 public:
  // EventObserver and ConfirmationObserver are called without a null check, so both must be set.
  struct Needs {
    Ref<IMessagingEventObserver> EventObserver;
    Ref<IExplicitConfirmationObserver> ConfirmationObserver;
    Ref<IMessagingClientObserver> ClientObserver;
    Corvane::ClientInfo ClientInfo;
    int ChunkSize;  ///< of an alert's records
  };
  // The base is initialised before _use, so ClientObserver is read while needs is still whole, and
  // the move comes after.
  explicit MessagingEventsAdapter(Needs needs)
      : DelegateMessagingClientObserver(needs.ClientObserver), _use(std::move(needs)) {}

  void ConnectFailed(const Failure& failure) override;
  void Connected(Text destination) override;
  void Reconnecting() override;
  void Reconnected() override;
  void ReconnectFailed(const Failure& failure) override;
  void Disconnected() override;

  void OnExpiredMatchParametersGot(int timeMs) override;
  void OnSuccessfulMatchAfterRetry(int timeMs) override;
  void OnFailedMatchAfterRetry(int timeMs) override;

  void OnConfirmationCreated(const ExplicitConfirmation& confirmation) override;
  void OnConfirmationScheduled(const ExplicitConfirmation& confirmation) override;
  void OnConfirmationCompleted(const ExplicitConfirmation& confirmation) override;

  void OnCorvaneEvent(const Corvane::CorvaneEvent& event) override;
  void OnAlert(const Alert::MessagingAlert& alert) override;

 private:
  MessagingEventData Build(const std::string& kind, MessagingEventLevel level,
                           const Corvane::EventMetadata& metadata) const;
  // Without metadata the record holds just the fixed fields.
  void Send(MessagingEventType type, MessagingEventLevel level, const Corvane::EventMetadata& metadata = {}) const;

  // Set at construction and only read afterwards.
  Needs _use;
};

}  // namespace Messaging::Events
