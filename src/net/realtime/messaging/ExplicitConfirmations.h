#pragma once
#include "net/realtime/messaging/IMessagingClient.h"
#include "net/realtime/messaging/MessageData.h"
#include "net/realtime/messaging/MessagingTaskRunner.h"
#include "net/realtime/shared/AsyncCondition.h"

// The server keeps some messages until the application has said that it has dealt with them.

namespace Messaging {

struct ConfirmationDto {
  struct Confirmed {
    std::string MessageId, MessageType;
    static void Describe(Fields<Confirmed>& f);
  } MessageToConfirm;
  static void Describe(Fields<ConfirmationDto>& f);
};

enum class ExplicitConfirmationState { Created, Scheduled, Completed };

struct ExplicitConfirmation {
  Corvane::Message ConfirmationMessage;
  MessageData SourceMessage;
  Moment CreationDt = WallClock().UtcNow();
  std::optional<Moment> ScheduledDt = {}, CompletedDt = {};

  ExplicitConfirmationState ConfirmationState() const;
  /// Each is false, and changes nothing, unless its state is the next one.
  bool MarkAsScheduled();
  bool MarkAsCompleted();
};

/// The confirmations that are still to be sent, oldest first.
class ExplicitConfirmationStorage : public Object {
 public:
  void Enqueue(Ref<ExplicitConfirmation> confirmation);
  /// None when it is empty.
  Ref<ExplicitConfirmation> Dequeue();
  /// The oldest, once there is one. It stays.
  Task<Ref<ExplicitConfirmation>> PeekWait(CancellationToken token);

 private:
  std::deque<Ref<ExplicitConfirmation>> _queue;
  Corvane::AsyncCondition _hasElements{false};
};

class IExplicitConfirmationObserver {
 public:
  virtual ~IExplicitConfirmationObserver() = default;
  virtual void OnConfirmationCreated(const ExplicitConfirmation&) {}
  virtual void OnConfirmationScheduled(const ExplicitConfirmation&) {}
  virtual void OnConfirmationCompleted(const ExplicitConfirmation&) {}
};
class ExplicitConfirmationNullObserver final : public IExplicitConfirmationObserver {};

class IExplicitConfirmationInternalObserver {
 public:
  virtual ~IExplicitConfirmationInternalObserver() = default;
  /// Another service that shares the storage has taken the confirmation that was just sent. `removed` may be none.
  virtual void OnConcurrentRemove(Ref<ExplicitConfirmation> /*expected*/, Ref<ExplicitConfirmation> /*removed*/) {}
};

using ExplicitConfirmationSender = std::function<Task<>(Corvane::Message, CancellationToken)>;

/// Sends the confirmations one by one, each until it has worked. It begins paused.
class ExplicitConfirmationService : public Object, public Corvane::IDisposableAsync {
 public:
  struct Needs {
    Ref<ExplicitConfirmationStorage> Storage;
    Ref<Corvane::IDtoFormatter> Formatter;
    Ref<IDelayExecutor> Delays;
    int RetryDelayMs;
    Ref<IExplicitConfirmationObserver> Observer;
    Ref<IExplicitConfirmationInternalObserver> InternalObserver;
  };
  /// Its loop then runs on the runner.
  static Ref<ExplicitConfirmationService> Start(Needs needs, MessagingTaskRunner& runner);
  explicit ExplicitConfirmationService(Needs needs) : _use(std::move(needs)) {}

  /// However often the callback is called, the message is confirmed once.
  ConfirmationCallback BuildConfirmationCallback(const MessageData& message);
  void SetConfirmationSender(ExplicitConfirmationSender sender) { _sender = std::move(sender); }
  void Pause() { _isRunning.Deactivate(); }
  void Resume() { _isRunning.Activate(); }
  /// What is still queued stays in the storage.
  Task<> DisposeAsync() override;

 private:
  void Schedule(const Ref<ExplicitConfirmation>& confirmation);
  Task<> SendLoop();
  Task<> SendOldest(CancellationToken token);

  Needs _use;
  Corvane::Logger _log = GetLogger("ExplicitConfirmationService");
  ExplicitConfirmationSender _sender;
  Corvane::AsyncCondition _isRunning{false};
  CancellationSource _disposeCts;
  Task<> _sendLoop;
};

}  // namespace Messaging
