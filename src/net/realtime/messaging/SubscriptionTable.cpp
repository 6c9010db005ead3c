/*
 * Keeps the list of subscriptions and brings each message to those whose type matches its payload.
 * Dispatch validates the message, unpacks it and picks the subscribers; Deliver then reads the
 * payload for one of them and calls its handler. Failed validation, an empty payload and a
 * formatter's error go to the observer instead of the caller.
 */
#include "net/realtime/messaging/SubscriptionTable.h"

#include "base/Workers.h"

namespace Messaging {

MessagingSubscriptionToken SubscriptionTable::Add(MessagingSubscription subscription) {
  auto added = _subscriptions.emplace_back(std::make_shared<MessagingSubscription>(std::move(subscription)));
  // The token holds the table weakly, so it may outlive the table and then does nothing.
  return {added, [table = Weak<SubscriptionTable>(Self(this)), added] {
            if (auto alive = table.lock()) alive->Remove(added);
          }};
}

void SubscriptionTable::CheckUnsubscribed() const {
  if (!_subscriptions.empty()) _observer->UnsubscribedSubscriptionsOnDispose(_subscriptions);
}

Task<> SubscriptionTable::Dispatch(Corvane::Message message) {
  if (auto errors = TransportMessageValidator::Validate(message); !errors.empty()) {
    co_return _observer->MessageEnvelopeValidationOnReceiveFailed(message.Payload, errors);
  }
  auto data = MessageData::FromMessage(message);
  if (data.Payload.empty()) co_return _observer->InvalidMessageEnvelopeDataReceived(data.PayloadType, data.Payload);
  // A copy, as subscriptions may be added or removed while the loop below is suspended.
  auto subscribers = _subscriptions;
  std::erase_if(subscribers, [&](auto& subscription) { return subscription->Type != data.PayloadType; });
  if (subscribers.empty()) UnsubscribedDtoReceived(data.PayloadType, data.Payload);
  for (auto& subscription : subscribers) co_await Deliver(subscription, data);
}

Task<> SubscriptionTable::Deliver(Ref<const MessagingSubscription> subscription, MessageData message) {
  Ref<void> dto;
  try {
    // Capturing by reference holds because this coroutine stays suspended, with its parameters
    // alive, until the worker is done.
    dto = co_await RunOnWorker([&] { return _formatter->Deserialize(subscription->DtoType, message.Payload); });
  } catch (const Corvane::DtoFormatterException&) {
    co_return _observer->DeserializationOnReceiveFailed(subscription->Type, subscription->DtoType.Name, message.Payload,
                                                        std::current_exception());
  }
  // Dispatch works on a copy: if the first handler unsubscribes the second, the second is still in
  // that copy and is dropped only here.
  if (!std::ranges::count(_subscriptions, subscription)) co_return;  // what its handler needs may have gone meanwhile
  try {
    subscription->Handle(dto.get(),
                         message.RequireConfirmation ? _confirmations->BuildConfirmationCallback(message) : nullptr);
  } catch (...) {
    _observer->SubscriptionHandlerFailed(std::current_exception());
  }
}

}  // namespace Messaging
