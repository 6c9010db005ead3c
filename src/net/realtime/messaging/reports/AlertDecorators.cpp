/*
 * Feeds the alert engine from around a client. The client decorator reports network changes and
 * runs or pauses the engine's clock, while the observer decorator translates state changes into
 * Connected and Disconnected. The client decorator also installs the process-wide emergency log
 * when built and removes it on disposal, so one such client must be disposed before the next is
 * made.
 */
#include "net/realtime/messaging/reports/AlertDecorators.h"

namespace Messaging::Alert {

namespace EmergencyLogManager = Corvane::Logging::EmergencyLogManager;

AlertMessagingClientDecorator::AlertMessagingClientDecorator(Ref<IMessagingClient> target,
                                                             Ref<MessagingAlertEngine> engine, int emergencyLogWindowMs)
    : MessagingDecoratorBase(std::move(target), "AlertMessagingClientDecorator"), _engine(std::move(engine)) {
  constexpr size_t kMinSymbolsCount = 20480;
  if (EmergencyLogManager::HasStorage()) throw MultipleMessagingClientException();
  EmergencyLogManager::SetEmergencyLogStorage(std::make_shared<Corvane::Logging::TimeWindowLogStorage>(
      std::chrono::milliseconds(emergencyLogWindowMs), kMinSymbolsCount, EmergencyLogManager::LocalNow));
  // A new client is not connected yet; telling the engine at once gives the waiting time its
  // beginning.
  _engine->HandleEvent(MessagingAlertEngineEventType::Disconnected);
}

Task<> AlertMessagingClientDecorator::Execute(Operation operation, CancellationToken token) {
  bool isWanted = operation == Operation::Start || operation == Operation::Resume;
  // Resumed before the operation so that time spent connecting counts; the pause below comes after
  // it, so time spent stopping counts as well.
  if (isWanted) _engine->Resume();
  co_await MessagingDecoratorBase::Execute(operation, std::move(token));
  if (!isWanted) _engine->Pause();
}

void AlertMessagingClientDecorator::SetNetworkAvailable(bool available) {
  MessagingDecoratorBase::SetNetworkAvailable(available);
  _engine->HandleEvent(available ? MessagingAlertEngineEventType::NetworkEnabled
                                 : MessagingAlertEngineEventType::NetworkDisabled);
}

Task<> AlertMessagingClientDecorator::DisposeAsync() {
  co_await MessagingDecoratorBase::DisposeAsync();
  co_await _engine->DisposeAsync();
  // Last, so that entries logged during both disposals still have a storage.
  EmergencyLogManager::SetEmergencyLogStorage(nullptr);
}

void AlertMessagingClientObserverDecorator::StateChanged(MessagingClientState prevState, MessagingClientState state) {
  using State = MessagingClientState;
  // States named in neither branch send the engine nothing.
  if (state == State::Connected || state == State::Reconnected) {
    _engine->HandleEvent(MessagingAlertEngineEventType::Connected);
  } else if (state == State::ConnectionInterrupted || state == State::Disconnected || state == State::Paused) {
    _engine->HandleEvent(MessagingAlertEngineEventType::Disconnected);
  }
  DelegateMessagingClientObserver::StateChanged(prevState, state);
}

}  // namespace Messaging::Alert
