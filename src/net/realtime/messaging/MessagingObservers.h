#pragma once
#include "net/realtime/http/CorvaneHttpDecorators.h"
#include "net/realtime/messaging/ExplicitConfirmations.h"
#include "net/realtime/shared/Observers.h"

namespace Messaging {

using Failure = std::exception_ptr;
using Subscriptions = std::vector<Ref<const MessagingSubscription>>;

/// An observer overrides the reports that it wants.
class IMessagingClientObserver {
 public:
  using Text = const std::string&;
  virtual ~IMessagingClientObserver() = default;
  virtual void ConfirmationHandlerFailed(const Failure&) {}
  virtual void MessageEnvelopeValidationOnReceiveFailed(Text /*payload*/, const std::vector<std::string>& /*errors*/) {}
  virtual void InvalidMessageEnvelopeDataReceived(Text /*type*/, Text /*payload*/) {}
  virtual void DeserializationOnReceiveFailed(Text /*type*/, Text /*dtoType*/, Text /*payload*/, const Failure&) {}
  virtual void SubscriptionHandlerFailed(const Failure&) {}
  virtual void UnsubscribedSubscriptionsOnDispose(const Subscriptions&) {}
  virtual void ConnectFailed(const Failure&) {}
  virtual void Connected(Text /*destination*/) {}
  virtual void ConnectionInterrupted() {}
  virtual void Reconnecting() {}
  virtual void Reconnected() {}
  virtual void ReconnectFailed(const Failure&) {}
  virtual void ErrorOccurred(const Failure&) {}
  virtual void GracefullyDisconnected() {}
  virtual void HeartbeatLost() {}
  virtual void HeartbeatRestored() {}
  virtual void Disconnected() {}
  virtual void Paused() {}
  virtual void ResumeFailed() {}
  virtual void Delivered(Text /*messageId*/) {}
  virtual void StateChanged(MessagingClientState /*prevState*/, MessagingClientState /*state*/) {}
};
class NullMessagingClientObserver final : public IMessagingClientObserver {};

/// Base of the observers that add to another: hands every report on.
class DelegateMessagingClientObserver : public IMessagingClientObserver {
 public:
  explicit DelegateMessagingClientObserver(Ref<IMessagingClientObserver> target) : _target(std::move(target)) {}

  void ConfirmationHandlerFailed(const Failure& failure) override { _target->ConfirmationHandlerFailed(failure); }
  void MessageEnvelopeValidationOnReceiveFailed(Text payload, const std::vector<std::string>& errors) override {
    _target->MessageEnvelopeValidationOnReceiveFailed(payload, errors);
  }
  void InvalidMessageEnvelopeDataReceived(Text type, Text payload) override {
    _target->InvalidMessageEnvelopeDataReceived(type, payload);
  }
  void DeserializationOnReceiveFailed(Text type, Text dtoType, Text payload, const Failure& failure) override {
    _target->DeserializationOnReceiveFailed(type, dtoType, payload, failure);
  }
  void SubscriptionHandlerFailed(const Failure& failure) override { _target->SubscriptionHandlerFailed(failure); }
  void UnsubscribedSubscriptionsOnDispose(const Subscriptions& left) override {
    _target->UnsubscribedSubscriptionsOnDispose(left);
  }
  void ConnectFailed(const Failure& failure) override { _target->ConnectFailed(failure); }
  void Connected(Text destination) override { _target->Connected(destination); }
  void ConnectionInterrupted() override { _target->ConnectionInterrupted(); }
  void Reconnecting() override { _target->Reconnecting(); }
  void Reconnected() override { _target->Reconnected(); }
  void ReconnectFailed(const Failure& failure) override { _target->ReconnectFailed(failure); }
  void ErrorOccurred(const Failure& failure) override { _target->ErrorOccurred(failure); }
  void GracefullyDisconnected() override { _target->GracefullyDisconnected(); }
  void HeartbeatLost() override { _target->HeartbeatLost(); }
  void HeartbeatRestored() override { _target->HeartbeatRestored(); }
  void Disconnected() override { _target->Disconnected(); }
  void Paused() override { _target->Paused(); }
  void ResumeFailed() override { _target->ResumeFailed(); }
  void Delivered(Text messageId) override { _target->Delivered(messageId); }
  void StateChanged(MessagingClientState prevState, MessagingClientState state) override {
    _target->StateChanged(prevState, state);
  }

 private:
  Ref<IMessagingClientObserver> _target;
};

/// Hears the inner life of the client and of all that it is made of.
class IMessagingInternalObserver : public Corvane::ICorvaneInternalObserver,
                                   public Corvane::Http::IRetryCorvaneHttpClientObserver,
                                   public IExplicitConfirmationInternalObserver {
 public:
  virtual void OnRestartFailed(const Failure&) {}
  virtual void OnDisposeFailed(const Failure&) {}
};
class NullMessagingInternalObserver final : public IMessagingInternalObserver {};

}  // namespace Messaging
