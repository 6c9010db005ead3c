#pragma once
#include "net/realtime/messaging/MessagingObservers.h"

namespace Messaging {

/// A client's subscribers, and the way of a message to them.
class SubscriptionTable : public Object {
 public:
  SubscriptionTable(Ref<Corvane::IDtoFormatter> formatter, Ref<ExplicitConfirmationService> confirmations,
                    Ref<IMessagingClientObserver> observer)
      : _formatter(std::move(formatter)), _confirmations(std::move(confirmations)), _observer(std::move(observer)) {}

  Event<const std::string&, const std::string&> UnsubscribedDtoReceived;

  MessagingSubscriptionToken Add(MessagingSubscription subscription);
  void Remove(const Ref<const MessagingSubscription>& subscription) { std::erase(_subscriptions, subscription); }
  void Clear() { _subscriptions.clear(); }
  /// Tells the observer of those that are left.
  void CheckUnsubscribed() const;

  /// The payload is read on a worker; subscribers are called on the main thread, and one's failure spares the others.
  Task<> Dispatch(Corvane::Message message);

 private:
  Task<> Deliver(Ref<const MessagingSubscription> subscription, MessageData message);

  Ref<Corvane::IDtoFormatter> _formatter;
  Ref<ExplicitConfirmationService> _confirmations;
  Ref<IMessagingClientObserver> _observer;
  Subscriptions _subscriptions;
};

}  // namespace Messaging
