/*
 * Decides which engine events deserve an alert. Each producer looks for one kind of trouble, keeps
 * what state it needs between events, and returns an alert with its attachment or nothing.
 * StartAlertEngine builds them, wraps each so that it alerts once at most, and starts the engine
 * with them. As the engine stops at the first alert, producers later in the list do not see that
 * event.
 */
#include "net/realtime/messaging/reports/AlertProducers.h"

namespace Messaging::Alert {
namespace {

using Corvane::Format;
using EngineEvent = MessagingAlertEngineEvent;
using Produced = std::optional<MessagingAlert>;
using enum MessagingAlertEngineEventType;

// Passes events on until its target produces an alert, then lets go of the target and answers
// nothing from then on.
class OnceTriggeredAlertProducerDecorator : public IMessagingAlertProducer {
 public:
  explicit OnceTriggeredAlertProducerDecorator(Ref<IMessagingAlertProducer> target) : _target(std::move(target)) {}

  Produced ProduceAlertOnEvent(const EngineEvent& event) override {
    auto alert = _target ? _target->ProduceAlertOnEvent(event) : std::nullopt;
    if (alert) _target = nullptr;
    return alert;
  }

 private:
  Ref<IMessagingAlertProducer> _target;  // none once it has alerted
};

// Measures engine time since the opening event. Ticks change no state here but bring the later
// time that exceeds the window.
class NotConnectedAlertProducer : public IMessagingAlertProducer {
 public:
  explicit NotConnectedAlertProducer(TimeSpan window) : _window(window) {}

  Produced ProduceAlertOnEvent(const EngineEvent& event) override {
    _log.Debug("Event arrived {}", event.EventType);
    // Comes first, so that a Connected or NetworkDisabled event already holds back the alert.
    Follow(event);
    // The limit itself is still allowed: with a window of 30 s opened at 12 s, an event at 42 s
    // gives nothing and one at 43 s gives the alert.
    if (!_isNetworkEnabled || !_opening || event.EngineTime - _opening->EngineTime <= _window) return std::nullopt;
    _log.Debug("Produce alert: time between {} and {} exceeded ${} ms", event.ToString(), _opening->ToString(),
               TimeText(_window));
    return {{AlertType::NotConnected,
             BuildAttachment(Format("MessagingClient is not connected for ${} ms", TimeText(_window)))}};
  }

 private:
  void Follow(const EngineEvent& event) {
    if (event.EventType == Disconnected) _opening = event;
    if (event.EventType == Connected) _opening.reset();
    if (event.EventType == NetworkDisabled) _isNetworkEnabled = false;
    if (event.EventType != NetworkEnabled) return;
    _isNetworkEnabled = true;
    if (!_opening) return;
    // Waiting without a network does not count: disconnected at 10 s, with the network lost and
    // back at 50 s, a window of 30 s runs out after 80 s.
    _opening = event;
    _log.Debug("Update connection lost time on no network disabled at {}", TimeText(event.EngineTime));
  }

  TimeSpan _window;
  std::optional<EngineEvent> _opening;  // of the present window
  bool _isNetworkEnabled = true;
  Corvane::Logger _log = GetLogger("NotConnectedAlertProducer");
};

// Follows connections through their steps. A connection is the active one from its start to its
// stop; creation alone does not make it so.
class ConnectionStateAlertProducer : public IMessagingAlertProducer {
 public:
  Produced ProduceAlertOnEvent(const EngineEvent& event) override {
    // The former id is kept, since a start overwrites _activeId before the alert that names it is
    // built.
    auto id = event.LinkedText(), former = _activeId;
    auto alertIf = [](bool isWrong, std::string_view pattern, const std::string& connection) {
      // The attachment, with its walk through the emergency log, is built only for a wrong step.
      return isWrong ? Produced({AlertType::ConnectionIssue, BuildAttachment(Format(pattern, connection))})
                     : std::nullopt;
    };
    switch (event.EventType) {
      case ConnectionCreated:
        return alertIf(!former.empty(), "New connection object has been created before previous '{}' has been stopped",
                       former);
      case ConnectionStarted:
        _isStarted = true;
        // A stop leaves this flag as it was, so a start has to clear it; otherwise the next
        // connection's stop could be blamed for the former one's subscription.
        _isSubscribed = false;
        _activeId = id;
        return alertIf(!former.empty(),
                       "New connection object has been connected before previous '{}' has been stopped", former);
      case ConnectionSubscribed:
        _isSubscribed = true;
        return alertIf(!_isStarted, "Connection '{}' has been subscribed before started", id);
      case ConnectionUnsubscribed: _isSubscribed = false; return std::nullopt;
      case ConnectionStopped:
        _isStarted = false;
        _activeId.clear();
        return alertIf(_isSubscribed, "Connection '{}' has not been unsubscribed before stopped", id);
      default: return std::nullopt;
    }
  }

 private:
  std::string _activeId;
  bool _isStarted = false, _isSubscribed = false;
};

class UnknownExceptionAlertProducer : public IMessagingAlertProducer {
 public:
  Produced ProduceAlertOnEvent(const EngineEvent& event) override {
    if (event.EventType != DisposeFailed && event.EventType != RestartFailed) return std::nullopt;
    auto message = Format("Messaging {} failed with unexpected exception",
                          event.EventType == DisposeFailed ? "dispose" : "restart");
    return {{AlertType::UnknownException, BuildAttachment(message, event.LinkedException)}};
  }
};

class ConcurrentExplicitConfirmationAlertProducer : public IMessagingAlertProducer {
 public:
  Produced ProduceAlertOnEvent(const EngineEvent& event) override {
    if (event.EventType != ExplicitConfirmationConcurrentRemove) return std::nullopt;
    auto* linked = std::any_cast<ExplicitConfirmationConcurrentRemoveModel>(&event.LinkedData);
    // Data of another type, or none, gives two null confirmations, whose ids are written as empty
    // text.
    auto [expected, removed] = linked ? *linked : ExplicitConfirmationConcurrentRemoveModel();
    auto idOf = [](auto& confirmation) { return confirmation ? confirmation->SourceMessage.Id : ""; };
    auto message =
        Format("Explicit confirmation storage concurrent remove : {}, removed: {}", idOf(expected), idOf(removed));
    return {{AlertType::ConcurrentExplicitConfirmation, BuildAttachment(message)}};
  }
};

}  // namespace

Ref<MessagingAlertEngine> StartAlertEngine(const MessagingAlertConfig& config, Ref<IMessagingAlertObserver> observer) {
  MessagingAlertEngine::Producers producers = {
      std::make_shared<NotConnectedAlertProducer>(std::chrono::milliseconds(config.MaxDisconnectedWindowMs)),
      std::make_shared<ConnectionStateAlertProducer>(), std::make_shared<UnknownExceptionAlertProducer>(),
      std::make_shared<ConcurrentExplicitConfirmationAlertProducer>()};
  // The reference replaces each entry in place; the wrapper already holds the old producer by
  // then.
  for (auto& producer : producers) producer = std::make_shared<OnceTriggeredAlertProducerDecorator>(producer);
  return MessagingAlertEngine::Start(std::move(observer), std::move(producers), config.EngineTickDelayMs);
}

}  // namespace Messaging::Alert
