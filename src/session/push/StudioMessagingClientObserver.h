/*
 * Turns each callback of the messaging client into one or more log lines and changes nothing in
 * the client. Ordinary changes of the connection go through Tell at information level, and
 * failures mostly go through Fail as errors. The two helpers share one logger, so the level of a
 * report is decided by which of them its override calls.
 */
#pragma once
#include "base/Log.h"
#include "net/realtime/messaging/MessagingObservers.h"

namespace Common::Messaging {

/// Writes all that the push line reports to the game's log. To follow the line, hand one to the factory of its client:
/// {.ClientObserver = std::make_shared<StudioMessagingClientObserver>()}.
class StudioMessagingClientObserver : public ::Messaging::IMessagingClientObserver {
  using Failure = ::Messaging::Failure;

 public:
  void ConfirmationHandlerFailed(const Failure& failure) override { Fail("Confirmation failed", failure); }
  void MessageEnvelopeValidationOnReceiveFailed(Text payload, const std::vector<std::string>& errors) override;
  void InvalidMessageEnvelopeDataReceived(Text type, Text payload) override {
    Fail("InvalidMessageEnvelopeDataReceived: type = " + type + ", payload = " + payload);
  }
  // The three texts are left unnamed and stay out of the log: the test passes "a", "b" and "{}",
  // and none of them appears in the line. Only the failure is passed on.
  void DeserializationOnReceiveFailed(Text, Text, Text, const Failure& failure) override {
    Fail("DeserializationOnReceiveFailed", failure);
  }
  void SubscriptionHandlerFailed(const Failure& failure) override { Fail("SubscriptionHandlerFailed", failure); }
  void UnsubscribedSubscriptionsOnDispose(const ::Messaging::Subscriptions& left) override;
  void ConnectFailed(const Failure& failure) override { Fail("ConnectFailed", failure); }
  void Connected(Text destination) override { Tell("Connected to destination '" + destination + "'"); }
  void ConnectionInterrupted() override { Tell("ConnectionInterrupted"); }
  void Reconnecting() override { Tell("Reconnecting"); }
  void Reconnected() override { Tell("Reconnected"); }
  // Logged as a warning and not through Fail, which would make it an error like ConnectFailed.
  void ReconnectFailed(const Failure& failure) override { _logger->Log(LogLevel::Warning, "ReconnectFailed", failure); }
  void ErrorOccurred(const Failure& failure) override { Fail("ErrorOccurred", failure); }
  void GracefullyDisconnected() override { Tell("GracefullyDisconnected"); }
  void HeartbeatLost() override { Tell("HeartbeatLost"); }
  void HeartbeatRestored() override { Tell("HeartbeatRestored"); }
  void Disconnected() override { Tell("Disconnected"); }
  void Paused() override { Tell("Paused"); }
  // Goes through Tell because this callback brings no failure to log, so it appears at information
  // level.
  void ResumeFailed() override { Tell("ResumeFailed"); }
  void Delivered(Text messageId) override { Tell("Delivered: '" + messageId + "'"); }
  void StateChanged(::Messaging::MessagingClientState former, ::Messaging::MessagingClientState state) override;

 private:
  void Tell(const std::string& text) { _logger->Log(LogLevel::Information, text); }
  // The default null serves reports that have only a text, such as a broken envelope. The logger
  // then writes the text alone.
  void Fail(const std::string& text, const Failure& failure = nullptr) { _logger->Error(text, failure); }

  // The logger is named after the interface and not this class, so its lines are filed under
  // IMessagingClientObserver.
  Ref<ILogger> _logger = GetLogger<::Messaging::IMessagingClientObserver>();
};

}  // namespace Common::Messaging
