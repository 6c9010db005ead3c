#pragma once
#include <deque>

#include "net/realtime/shared/Job.h"
#include "net/realtime/shared/Message.h"
#include "net/realtime/shared/Settings.h"

// Sent messages are remembered until they count as delivered.

namespace Corvane::Delivery {

enum class DeliveryErrorReason { WrongOrder, RejectFailed };
enum class DeliveryTaskStatus { New, Canceled, Completed };

class IDeliveryObserver {
 public:
  virtual ~IDeliveryObserver() = default;
  virtual void DeliveryError(DeliveryErrorReason, const std::string& /*message*/, const std::exception_ptr&) {}
  virtual void Terminated(const std::string& /*message*/, const std::exception_ptr&) {}
};
class NullDeliveryObserver final : public IDeliveryObserver {};

/// One message on its way. Its id is new, and is what the server's receipt will name.
class DeliveryTask : public Job<Message> {
 public:
  DeliveryTask(Message message, const CancellationToken& token);
  const std::string& Id() const { return *Payload.OwnAcknowledgeId; }
  /// False when it had ended before.
  bool Complete();
  DeliveryTaskStatus GetStatus() const;
  std::string ToString() const;

 private:
  bool _isCompleted = false;
};

/// Oldest first.
using DeliveryQueue = std::deque<Ref<DeliveryTask>>;

class IDeliveryStrategy {
 public:
  virtual ~IDeliveryStrategy() = default;
  /// The queue is not empty. An id that is not in it changes nothing.
  virtual void Confirm(const std::string& taskId, DeliveryQueue& queue) = 0;
  /// Whether confirmations come from the server. If not, the sender confirms a message once it is written.
  virtual bool IsGuaranteed() const = 0;
  virtual std::string GetPresentationName() const = 0;
};

/// A confirmation also settles every older message.
class MultipleDeliveryStrategy : public IDeliveryStrategy {
 public:
  explicit MultipleDeliveryStrategy(LogContext logContext) : _log("MultipleDeliveryStrategy", std::move(logContext)) {}
  void Confirm(const std::string& taskId, DeliveryQueue& queue) override;
  bool IsGuaranteed() const override { return true; }
  std::string GetPresentationName() const override { return "client-multiple"; }

 private:
  Logger _log;
};

class AutoDeliveryStrategy : public MultipleDeliveryStrategy {
 public:
  using MultipleDeliveryStrategy::MultipleDeliveryStrategy;
  bool IsGuaranteed() const override { return false; }
  std::string GetPresentationName() const override { return "client-auto"; }
};

/// Expects a confirmation for each message in turn. One out of turn is reported, and settles the older messages too.
class IndividualDeliveryStrategy : public IDeliveryStrategy {
 public:
  IndividualDeliveryStrategy(Ref<IDeliveryObserver> observer, const LogContext& logContext)
      : _observer(std::move(observer)),
        _log("IndividualDeliveryStrategy", logContext),
        _incorrectOrderFallback(logContext) {}
  void Confirm(const std::string& taskId, DeliveryQueue& queue) override;
  bool IsGuaranteed() const override { return true; }
  std::string GetPresentationName() const override { return "client-individual"; }

 private:
  Ref<IDeliveryObserver> _observer;
  Logger _log;
  MultipleDeliveryStrategy _incorrectOrderFallback;
};

class DefaultDeliveryManager {
 public:
  static Ref<DefaultDeliveryManager> Create(DeliveryStrategyType strategyType, Ref<IDeliveryObserver> observer,
                                            const LogContext& logContext);
  DefaultDeliveryManager(Ref<IDeliveryStrategy> strategy, LogContext logContext);

  const IDeliveryStrategy& DeliveryStrategy() const { return *_strategy; }
  Ref<DeliveryTask> CreateTask(Message message, const CancellationToken& token);
  void ConfirmDelivery(const std::string& taskId);
  /// Forgets a task that will never be written.
  void Drop(const Ref<DeliveryTask>& task) { std::erase(_queue, task); }
  void CancelAll();
  Ref<DeliveryTask> LastTask() const { return _queue.empty() ? nullptr : _queue.back(); }
  const DeliveryQueue& GetUndelivered() const { return _queue; }

 private:
  Ref<IDeliveryStrategy> _strategy;
  Logger _log;
  DeliveryQueue _queue;
};

}  // namespace Corvane::Delivery
