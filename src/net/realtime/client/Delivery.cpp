/*
 * Tracks messages from their creation until they are confirmed, dropped or cancelled. The manager
 * appends one task per message to its queue and passes that queue to the strategy chosen at
 * creation. The strategy completes and removes what a confirmation settles, and completing a task
 * wakes whoever awaits it.
 */
#include "net/realtime/client/Delivery.h"

#include "base/Guid.h"

namespace Corvane::Delivery {

DeliveryTask::DeliveryTask(Message message, const CancellationToken& token) : Job(std::move(message), token) {
  // Id() dereferences this optional unchecked, so it is filled before anyone can see the task. A
  // message that is queued a second time gets a new id here.
  Payload.OwnAcknowledgeId = NewGuid();
}

bool DeliveryTask::Complete() {
  // A task that has already ended must keep its flag unset: GetStatus tests the flag first, and
  // would report a cancelled task as Completed.
  if (IsDone()) return false;
  // Set before TryComplete, so that whoever is woken by it already reads Completed.
  _isCompleted = true;
  return TryComplete();
}

DeliveryTaskStatus DeliveryTask::GetStatus() const {
  // A task that ended by a failure reads as Canceled too, since only Complete() sets the flag.
  return _isCompleted ? DeliveryTaskStatus::Completed
         : IsDone()   ? DeliveryTaskStatus::Canceled
                      : DeliveryTaskStatus::New;
}

std::string DeliveryTask::ToString() const {
  return Format("Delivery task(id={}, status={}, message={})", Id(), GetStatus(), Payload.ToString());
}

void MultipleDeliveryStrategy::Confirm(const std::string& taskId, DeliveryQueue& queue) {
  auto named = std::ranges::find(queue, taskId, &DeliveryTask::Id);
  if (named == queue.end()) return _log.Warn("Delivery task with id {} not present in delivery queue", taskId);
  // The range includes the named task. With A, B, C in the queue and a confirmation for B, A and B
  // are completed and erased, and C stays.
  for (auto& task : std::ranges::subrange(queue.begin(), named + 1)) {
    if (task->Complete()) {
      _log.Info("Completed delivery task {}", task->ToString());
    } else {
      // A task that its caller had cancelled ends up here. It is still erased below with the
      // others.
      _log.Warn("Can't complete delivery task {}", task->ToString());
    }
  }
  queue.erase(queue.begin(), named + 1);
}

void IndividualDeliveryStrategy::Confirm(const std::string& taskId, DeliveryQueue& queue) {
  // Copies the reference, so the task outlives pop_front(). The queue can't be empty, as
  // ConfirmDelivery returns before this in that case.
  auto oldest = queue.front();
  if (oldest->Id() != taskId) {
    auto text = Format("Task with {} delivered earlier than {}", taskId, oldest->Id());
    _log.Error("{}", text);
    if (_observer) _observer->DeliveryError(DeliveryErrorReason::WrongOrder, text, nullptr);
    // With A, B in the queue and a confirmation for B, the observer hears of WrongOrder and then
    // both are settled. An unknown id is reported as well, but the fallback leaves the queue as it
    // is.
    return _incorrectOrderFallback.Confirm(taskId, queue);
  }
  queue.pop_front();
  if (oldest->Complete()) return _log.Debug("Completed delivery task {}", oldest->ToString());
  _log.Warn("Cannot compete delivery task {}", oldest->ToString());
}

Ref<DefaultDeliveryManager> DefaultDeliveryManager::Create(DeliveryStrategyType strategyType,
                                                           Ref<IDeliveryObserver> observer,
                                                           const LogContext& logContext) {
  auto over = [&](Ref<IDeliveryStrategy> strategy) {
    return std::make_shared<DefaultDeliveryManager>(strategy, logContext);
  };
  switch (strategyType) {
    case DeliveryStrategyType::Auto: return over(std::make_shared<AutoDeliveryStrategy>(logContext));
    case DeliveryStrategyType::Individual:
      return over(std::make_shared<IndividualDeliveryStrategy>(observer, logContext));
    case DeliveryStrategyType::Multiple: return over(std::make_shared<MultipleDeliveryStrategy>(logContext));
  }
  throw ArgumentOutOfRange("strategyType", ToText(strategyType));
}

DefaultDeliveryManager::DefaultDeliveryManager(Ref<IDeliveryStrategy> strategy, LogContext logContext)
    : _strategy(std::move(strategy)), _log("DefaultDeliveryManager", std::move(logContext)) {
  // Checked once here, because the other methods dereference the strategy without asking.
  if (!_strategy) throw ArgumentError("Delivery strategy can't be null", "deliveryStrategy");
}

Ref<DeliveryTask> DefaultDeliveryManager::CreateTask(Message message, const CancellationToken& token) {
  return _queue.emplace_back(std::make_shared<DeliveryTask>(std::move(message), token));
}

void DefaultDeliveryManager::ConfirmDelivery(const std::string& taskId) {
  auto name = _strategy->GetPresentationName();
  if (taskId.empty()) return _log.Debug("Cannot confirm taskId, value is null");
  if (_queue.empty())
    return _log.Debug("Cannot confirm taskId {}, delivery queue is empty for strategy {}", taskId, name);
  _strategy->Confirm(taskId, _queue);
  _log.Debug("Delivery task (id={}) confirmed by {} strategy", taskId, name);
}

void DefaultDeliveryManager::CancelAll() {
  // The queue is emptied before the first task is cancelled, so a woken caller that adds a message
  // can't disturb this loop or have the new message cancelled by it.
  for (auto& task : std::exchange(_queue, {})) task->TryCancel();
}

}  // namespace Corvane::Delivery
