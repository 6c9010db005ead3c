/*
 * Defines telemetry records and the way they reach a consumer. A MessagingEvent holds its records
 * in order and shows the first one's name, type and level as its own; an observer gets the whole
 * event and can walk its records with Apply. DelegateMessagingEventObserver lets a plain function
 * act as that observer.
 */
#pragma once
#include "net/realtime/messaging/Matching.h"
#include "net/realtime/messaging/MessagingObservers.h"

// Telemetry: what happens to a client, as flat records. The game asks for none.

namespace Messaging::Events {

enum class MessagingEventLevel { Info, Warn, Error, Alert };
enum class MessagingEventType {
  SuccessfulMatchAfterRetry,
  FailedMatchAfterRetry,
  ExpiredMatchParametersGot,
  ActivatePreferred,
  PreferredActivated,
  PreferredFailed,
  ActivateFallback,
  FallbackActivated,
  FallbackFailed,
  ConnectFailed,
  Connected,
  Reconnecting,
  Reconnected,
  ReconnectFailed,
  Disconnected,
  ConfirmationCreated,
  ConfirmationScheduled,
  ConfirmationCompleted
};

struct MessagingEventData {
  std::string Name;
  MessagingEventLevel Level;
  // A text, so the record itself is not bound to MessagingEventType.
  std::string EventType;
  Corvane::OrderedTexts Values;
};

/// One record, or several that belong together, such as the chunks of an alert.
class MessagingEvent {
 public:
  explicit MessagingEvent(std::vector<MessagingEventData> records) : _records(std::move(records)) {
    // The getters below take the front record, which an empty vector does not have. The member is
    // tested because the argument has been moved from.
    if (_records.empty()) throw ArgumentOutOfRange("records", "0");
  }
  const std::string& Name() const { return _records.front().Name; }
  const std::string& EventType() const { return _records.front().EventType; }
  MessagingEventLevel Level() const { return _records.front().Level; }
  // Calls the consumer for one record after another, in their order, before it returns.
  void Apply(const std::function<void(const MessagingEventData&)>& consumer) const {
    for (auto& record : _records) consumer(record);
  }

 private:
  std::vector<MessagingEventData> _records;
};

class IMessagingEventObserver {
 public:
  virtual ~IMessagingEventObserver() = default;
  virtual void OnEvent(const MessagingEvent& event) = 0;
};

class DelegateMessagingEventObserver : public IMessagingEventObserver {
 public:
  using MessagingEventConsumer = std::function<void(const MessagingEvent&)>;
  // The consumer must not be empty: calling an empty std::function throws std::bad_function_call
  // at the first event.
  explicit DelegateMessagingEventObserver(MessagingEventConsumer consumer) : _consumer(std::move(consumer)) {}
  void OnEvent(const MessagingEvent& event) override { _consumer(event); }

 private:
  MessagingEventConsumer _consumer;
};

}  // namespace Messaging::Events
