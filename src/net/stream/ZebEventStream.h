#pragma once
#include "base/SharedTask.h"
#include "common/analytics/IZebEventStream.h"
#include "net/platform/PlatformTimer.h"
#include "net/stream/EventStorage.h"
#include "net/stream/EventStreamConfig.h"

namespace EventStream {

/// Sending only queues the event; a worker writes it, and the game writes what is left before it goes to the
/// background. A pass posts the batches of the user who is logged in, then nobody's, the oldest first, and ends with
/// the first that fails. Main thread only.
class ZebEventStream : public Object, public IZebEventStream {
 public:
  explicit ZebEventStream(EventStreamConfig config);

  void SendAsync(Event event) override { Send(std::move(event), SendMode::Default); }
  void SendAuthorized(Event event) override { Send(std::move(event), SendMode::DoNotSkipUserId); }
  void SendUnauthorized(Event event) override { Send(std::move(event), SendMode::SkipUserId); }
  void Flush() override { FlushAsync().Forget(); }
  void Pause() override { _timer.Stop(); }
  void Resume() override { _timer.Start(); }
  bool HasUnsentEvents() override;
  void ForgetUser(const std::string& userId) override { _storage.RemoveUser(userId); }

  /// Stores the current user's events, as EventStorage::Store does.
  Task<bool> StoreAsync(std::vector<Event> events, bool again);
  /// Ends when all that was sent so far stands in the files.
  Task<> SaveAsync();
  /// Whether all was posted. Callers that ask meanwhile share the pass.
  Task<bool> FlushAsync();
  ::Event<const StreamReport&> Observer;

 private:
  enum class SendMode { Default, SkipUserId, DoNotSkipUserId };
  enum class Posting { Complete, Partial, Failed };

  void Send(Event event, SendMode mode);
  void Queue(Event event, SendMode mode);
  void QueueOwnEvent(Event event);
  /// Empty where there is none.
  std::string UserId() const;
  Task<> SaveInBackground();
  Task<bool> RunPass();
  Task<Posting> PostBatches(std::string userId);
  void PublishStorageReports();
  void Publish(const StreamReport& report);

  EventStreamConfig _config;
  Ref<IEventProcessor> _processor;
  EventStorage _storage;
  Ref<HttpEventSender> _sender;
  Common::PlatformTimer _timer;
  bool _isSaving = false;
  std::optional<SharedTask<bool>> _pass;
  bool _isFlushWanted = false;  // since the pass last looked for batches
  Ref<ILogger> _logger = GetLogger("ZebEventStream");
  Subscription _serviceEvent, _paused;
};

}  // namespace EventStream
