#pragma once
#include "net/realtime/messaging/ExplicitConfirmations.h"
#include "net/realtime/messaging/reports/AlertEngine.h"

namespace Messaging::Alert {

struct ExplicitConfirmationConcurrentRemoveModel {
  Ref<ExplicitConfirmation> Expected, Removed;
};

/// An engine that alerts, once each, to a client that stays unconnected although there is a network, to connections
/// whose steps come out of order, to a failed restart or disposal, and to a confirmation that was removed twice.
Ref<MessagingAlertEngine> StartAlertEngine(const MessagingAlertConfig& config, Ref<IMessagingAlertObserver> observer);

}  // namespace Messaging::Alert
