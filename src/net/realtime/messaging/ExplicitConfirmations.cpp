/*
 * Queues the confirmations that the application triggers and sends them to the server in order. A
 * callback marks its confirmation as scheduled and puts it into the storage; the send loop waits
 * until it is resumed, looks at the oldest, sends it and only then removes it. A failed send
 * therefore leaves it at the front for the next try. Disposal cancels the loop and waits for its
 * end before it drops the sender.
 */
#include "net/realtime/messaging/ExplicitConfirmations.h"

namespace Messaging {

void ConfirmationDto::Confirmed::Describe(Fields<Confirmed>& f) {
  f("messageId", &Confirmed::MessageId);
  f("messageType", &Confirmed::MessageType);
}

void ConfirmationDto::Describe(Fields<ConfirmationDto>& f) {
  f("messageToConfirm", &ConfirmationDto::MessageToConfirm);
}

// The state is derived from the two times, the later step first, as a completed confirmation has
// both.
ExplicitConfirmationState ExplicitConfirmation::ConfirmationState() const {
  using enum ExplicitConfirmationState;
  return CompletedDt ? Completed : ScheduledDt ? Scheduled : Created;
}

bool ExplicitConfirmation::MarkAsScheduled() {
  if (ScheduledDt) return false;
  ScheduledDt = WallClock().UtcNow();
  return true;
}

bool ExplicitConfirmation::MarkAsCompleted() {
  // Completing needs a scheduled time and works once; a second call keeps the first time.
  if (!ScheduledDt || CompletedDt) return false;
  CompletedDt = WallClock().UtcNow();
  return true;
}

void ExplicitConfirmationStorage::Enqueue(Ref<ExplicitConfirmation> confirmation) {
  _queue.push_back(std::move(confirmation));
  // Wakes a PeekWait that found the queue empty.
  _hasElements.Activate();
}

Ref<ExplicitConfirmation> ExplicitConfirmationStorage::Dequeue() {
  if (_queue.empty()) return nullptr;
  auto oldest = _queue.front();
  _queue.pop_front();
  // The condition has to follow the queue: left active on an empty one, it would no longer make
  // PeekWait wait.
  if (_queue.empty()) _hasElements.Deactivate();
  return oldest;
}

Task<Ref<ExplicitConfirmation>> ExplicitConfirmationStorage::PeekWait(CancellationToken token) {
  while (_queue.empty()) co_await _hasElements.Activation(token);
  // The queue is checked again after each wake-up, as another reader may have emptied it, so
  // front() has an element.
  co_return _queue.front();
}

Ref<ExplicitConfirmationService> ExplicitConfirmationService::Start(Needs needs, MessagingTaskRunner& runner) {
  auto service = std::make_shared<ExplicitConfirmationService>(std::move(needs));
  // The captured reference keeps the service alive for as long as the runner keeps this function.
  service->_sendLoop = runner.RunAsync([service] { return service->SendLoop(); });
  return service;
}

ConfirmationCallback ExplicitConfirmationService::BuildConfirmationCallback(const MessageData& message) {
  Corvane::Message answer{_use.Formatter->Serialize(ConfirmationDto{{message.Id, message.PayloadType}}),
                          {{MessagingKnownHeaders::MessageType, MessagingKnownHeaders::ExplicitConfirmation}}};
  auto confirmation = std::make_shared<ExplicitConfirmation>(std::move(answer), message);
  _use.Observer->OnConfirmationCreated(*confirmation);
  // All copies of the callback share one confirmation, so a repeated call finds it already marked.
  return [self = Self(this), confirmation] { self->Schedule(confirmation); };
}

void ExplicitConfirmationService::Schedule(const Ref<ExplicitConfirmation>& confirmation) {
  auto& id = confirmation->SourceMessage.Id;
  // Marking comes before queueing: it drops repeats, and SendOldest can complete only what is
  // scheduled.
  if (!confirmation->MarkAsScheduled()) {
    return _log.Warn(
        "Skip scheduling of confirmation for message {}. Its confirmation already in {} state. Probably, confirmation "
        "callback is called multiple times",
        id, confirmation->ConfirmationState());
  }
  _use.Storage->Enqueue(confirmation);
  _use.Observer->OnConfirmationScheduled(*confirmation);
  _log.Debug("Message {} scheduled for confirmation", id);
}

Task<> ExplicitConfirmationService::SendLoop() {
  auto token = _disposeCts.Token();
  try {
    while (!token.IsCancelled()) {
      // The failure is taken as a value because C++ allows no co_await in a catch block, and the
      // pause below needs one.
      auto failure = co_await Corvane::FailureOf(SendOldest(token));
      if (!failure) continue;
      _log.Warn(failure, "Exception on confirmation send attempt");
      _log.Debug("Delay '{}' ms before next send attempt", _use.RetryDelayMs);
      // Only a failure leads to a pause; after a success the next confirmation follows at once.
      co_await _use.Delays->Delay(_use.RetryDelayMs, token);
    }
  } catch (const OperationCanceled&) {
    _log.Debug("Explicit confirmation sending loop cancelled on delay");
  }
}

Task<> ExplicitConfirmationService::SendOldest(CancellationToken token) {
  co_await _isRunning.Activation(token);
  // Only peeks: if the send below throws, the confirmation is still the oldest and is tried again.
  auto confirmation = co_await _use.Storage->PeekWait(token);
  co_await _sender(confirmation->ConfirmationMessage, token);
  confirmation->MarkAsCompleted();
  _use.Observer->OnConfirmationCompleted(*confirmation);
  auto removed = _use.Storage->Dequeue();
  // The storage may have changed during the send, so what was removed is compared with what was
  // sent.
  if (removed != confirmation) _use.InternalObserver->OnConcurrentRemove(confirmation, removed);
}

Task<> ExplicitConfirmationService::DisposeAsync() {
  _log.Debug("Execute DisposeAsync");
  _disposeCts.Cancel();
  // The loop ends only through the token, so it is cancelled first and awaited here.
  auto failure = co_await Corvane::FailureOf(std::move(_sendLoop));
  // Cleared only now, as the loop may call the sender until it has ended.
  _sender = nullptr;
  failure ? _log.Error(failure, "Error during DisposeAsync") : _log.Debug("Executed DisposeAsync");
}

}  // namespace Messaging
