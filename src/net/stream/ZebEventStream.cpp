/*
 * Events pass a chain of processors, wait in the storage's queue under a user id or nobody's, are
 * written to files on a worker, and are later read back in batches and posted. The timer, a full
 * batch and callers all ask for a flush, and they share one pass at a time. Work on the storage's
 * files leaves reports behind, which are published after the worker is done. Two kinds of report
 * act on the stream itself: a full batch asks for a flush, and an evicted one queues an event
 * about the loss.
 */
#include "net/stream/ZebEventStream.h"

#include <fmt/format.h>

#include "base/RaisedFlag.h"
#include "base/Utf8.h"
#include "base/Workers.h"
#include "engine/app/Lifecycle.h"

namespace EventStream {

// A processor given in the config replaces the whole list, so the black list, rate limits and
// other settings read below then have no effect here.
static Ref<IEventProcessor> CreateEventProcessor(const EventStreamConfig& config) {
  if (config.EventProcessor) return config.EventProcessor;
  std::vector<Ref<IEventProcessor>> all;
  if (!config.BlackList.empty()) all.push_back(std::make_shared<BlackListFilter>(config.BlackList));
  if (config.RateLimits) all.push_back(std::make_shared<RateLimiter>(*config.RateLimits));
  if (auto& events = config.EventsConfiguration; events && config.AmbientContext) {
    all.push_back(std::make_shared<EligibilityFilter>(config.AmbientContext, EventStreamSettings(), events));
    all.push_back(std::make_shared<EnrichEventProcessor>(config.AmbientContext, events));
  }
  if (!config.NameOfNameField.empty()) all.push_back(std::make_shared<EventNameEventProcessor>(config.NameOfNameField));
  return std::make_shared<CompositeEventProcessor>(std::move(all));
}

// Members are built in the order the header declares them. _config has to stay first, because the
// others read it and the parameter is already moved from.
ZebEventStream::ZebEventStream(EventStreamConfig config)
    : _config(std::move(config)),
      _processor(CreateEventProcessor(_config)),
      _storage(_config.StorageBaseDir, _config.CumulativeStorageFileSizeLimitInBytes, _config.StorageSizeLimitInBytes),
      _sender(std::make_shared<HttpEventSender>(_config.Endpoint, _config.AuthEndpoint, _config.RequestIdHeaderName)),
      _timer(_config.BatchSenderWakeupPeriod, [this] { Flush(); }) {
  if (_config.BatchSenderWakeupPeriod <= 0) throw ArgumentError("Flush period should be more than 0.", "flushPeriod");
  // Events that the processor raises itself go straight to the queue. They don't pass Process
  // again, so they can't set off further ones that way.
  _serviceEvent = _processor->ServiceEvent.Subscribe([this](const Event& event) {
    QueueOwnEvent(event);
    Publish({StreamReport::Kind::EventProcessorServiceEvent, ToJson(event.Fields)});
  });
  _paused = Engine::Lifecycle::Current().PauseChanged.Subscribe([this](bool isPaused) {
    // Written in place, because the system may suspend the game before a worker gets its turn.
    if (isPaused) _storage.SaveQueued();
  });
  _timer.Start();
}

std::string ZebEventStream::UserId() const {
  auto id = _config.UserIdSource();
  return IsBlank(id) ? "" : id;
}

void ZebEventStream::Send(Event event, SendMode mode) {
  if (event.Name.empty()) throw ArgumentNull("Name");
  // An event that the processor turns down is dropped without an error to the caller.
  if (_processor->Process(event)) Queue(std::move(event), mode);
}

void ZebEventStream::Queue(Event event, SendMode mode) {
  // Without a user id, Default and SkipUserId both file the event under NullUserId, while
  // DoNotSkipUserId throws. All checks come before the storage is touched, so a refused event
  // leaves nothing behind.
  auto userId = mode == SendMode::SkipUserId ? "" : UserId();
  if (userId.empty() && mode == SendMode::DoNotSkipUserId) throw InvalidOperation("Could not obtain user id.");
  if (userId.size() > _config.UserIdMaxLength) {
    throw InvalidOperation(fmt::format(
        "Implementation of IUserIdProvider return user id of not supported length. UserId could not exceed {} symbols.",
        _config.UserIdMaxLength));
  }
  _storage.Queue(std::move(event), userId.empty() ? NullUserId : std::move(userId));
  // While a save loop runs, its own check for queued events finds this one, so no second loop is
  // needed.
  if (!_isSaving) SaveInBackground().Forget();
}

void ZebEventStream::QueueOwnEvent(Event event) {
  // Queue throws for a user id over the limit. That must not break off the report loop or the
  // processor's callback, from which this is called.
  try {
    Queue(std::move(event), SendMode::Default);
  } catch (const Error&) {
    _logger->Error("Could not send an event of the stream's own.", std::current_exception());
  }
}

Task<> ZebEventStream::SaveInBackground() {
  // Nothing suspends between the last HasQueued and the end of the coroutine. An event queued on
  // this thread is therefore either seen by the loop or starts a new one.
  RaisedFlag saving(_isSaving);
  co_await NextFrame({}, FramePoint::End);  // the caller doesn't pay for waking a worker
  while (_storage.HasQueued()) co_await SaveAsync();
}

Task<> ZebEventStream::SaveAsync() {
  co_await RunOnWorker([this] { _storage.SaveQueued(); });
  PublishStorageReports();
}

Task<bool> ZebEventStream::StoreAsync(std::vector<Event> events, bool again) {
  std::erase_if(events, [this](Event& event) { return !_processor->Process(event); });
  auto userId = UserId();
  if (userId.empty()) userId = NullUserId;
  // The lambda may refer to locals, as this coroutine stays suspended, with its frame alive, until
  // the worker is done.
  bool isStored = co_await RunOnWorker([&] { return _storage.Store(userId, events, again); });
  PublishStorageReports();
  co_return isStored;
}

bool ZebEventStream::HasUnsentEvents() {
  auto userId = UserId();
  return _storage.HasEvents(userId.empty() ? NullUserId : userId);
}

Task<bool> ZebEventStream::FlushAsync() {
  if (Engine::Lifecycle::Current().IsQuitting()) co_return false;
  // Set before the pass is looked at, so a pass under way goes round once more for this caller
  // instead of ending without its events.
  _isFlushWanted = true;
  if (!_pass || _pass->IsDone()) _pass.emplace(RunPass());
  co_return co_await *_pass;
}

// It goes round again for an event that came with a flush meanwhile: a feature may be waiting for just that one.
Task<bool> ZebEventStream::RunPass() {
  auto last = Posting::Complete;
  // The flag is cleared before the batches are read, so a flush that comes during the posting
  // raises it again. A failure ends the pass even if another round is wanted.
  while (last != Posting::Failed && std::exchange(_isFlushWanted, false)) {
    if (_config.AuthorizedFlagSource()) {
      if (auto userId = UserId(); userId.empty()) {
        _logger->Error("IUserIdProvider should not return null when IAuthorizedFlagProvider return true.");
      } else if (co_await PostBatches(userId) == Posting::Failed) {
        co_return false;
      }
    }
    last = co_await PostBatches(NullUserId);
  }
  co_return last == Posting::Complete;
}

Task<ZebEventStream::Posting> ZebEventStream::PostBatches(std::string userId) {
  using Kind = StreamReport::Kind;
  // With 20 batches waiting, 16 are posted and the result is Partial. Only Failed stops RunPass,
  // so a user's long backlog doesn't keep nobody's events from their turn.
  constexpr int kMostBatches = 16;
  bool isAuthorized = userId != NullUserId;
  for (int count = 0; count < kMostBatches; ++count) {
    // The login may change while the worker reads, so it is checked after this wait and not before
    // the loop.
    auto batch = co_await RunOnWorker([&] { return _storage.GetBatch(userId); });
    PublishStorageReports();
    if (batch) {
      // A batch goes with the session token of its own user alone.
      if (isAuthorized && (!_config.AuthorizedFlagSource() || UserId() != userId)) co_return Posting::Partial;
      auto result = co_await _sender->SendAsync(std::move(batch->Events), batch->RequestId, isAuthorized);
      if (!result.IsSuccess()) {
        auto message = fmt::format("Batch {}, status {}", batch->RequestId, result.StatusCode);
        Publish({.Is = Kind::SendFailed, .Message = message, .Failure = result.Failure});
        // After any other failure the batch stays in the files for a later pass. A definite
        // refusal would only repeat itself, so that batch is set aside and the next one gets its
        // chance.
        if (!result.IsDefiniteRefusal()) co_return Posting::Failed;
      }
      // GetBatch is given no position, so this batch has to leave the queue of files before the
      // next round asks again.
      co_await RunOnWorker([&] { result.IsSuccess() ? _storage.Remove(*batch) : _storage.SetAside(*batch); });
      PublishStorageReports();
    }
    // Having no batch at all counts as complete, and so does a last batch that was set aside.
    if (!batch || batch->IsLast) {
      Publish({isAuthorized ? Kind::AuthorisedSendFinished : Kind::UnAuthorisedSendFinished});
      co_return Posting::Complete;
    }
  }
  co_return Posting::Partial;
}

void ZebEventStream::PublishStorageReports() {
  for (auto& report : _storage.TakeReports()) {
    Publish(report);
    // During a pass this only makes it go round again.
    if (report.Is == StreamReport::Kind::BatchFull) Flush();
    if (report.Is != StreamReport::Kind::BatchEviction) continue;
    constexpr const char* kName = "events_batch_eviction";
    QueueOwnEvent(Event{kName, {}}.With("fileName", report.Path).With("size", report.Size).With("event_type", kName));
  }
}

void ZebEventStream::Publish(const StreamReport& report) {
  using Kind = StreamReport::Kind;
  // The end of a pass comes every few seconds, and would fill the log.
  if (report.Is != Kind::AuthorisedSendFinished && report.Is != Kind::UnAuthorisedSendFinished) {
    // The order of the enumerators matters: where a new kind stands relative to
    // EventCouldNotBeStored decides its log level.
    bool isTrouble = report.Is >= Kind::EventCouldNotBeStored || report.Is == Kind::BatchSetAside;
    _logger->Log(isTrouble ? LogLevel::Warning : LogLevel::Debug,
                 fmt::format("{}: {} {}", ToText(report.Is), report.Message, report.Path), report.Failure);
  }
  Observer.SafeInvoke(report);
}

}  // namespace EventStream
