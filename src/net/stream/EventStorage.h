#pragma once
#include <deque>
#include <filesystem>
#include <map>
#include <mutex>

#include "common/analytics/Event.h"
#include "net/stream/StreamReport.h"

namespace EventStream {

/// The user of the events that belong to nobody.
inline constexpr const char* NullUserId = "_NULL";

struct EventsBatch {
  std::string UserId;
  std::string RequestId;  ///< the same each time that it is sent
  std::string Events;     ///< a line of JSON for each
  bool IsLast = false;    ///< it was the open file until now
};

/// The events that the server hasn't accepted yet: in "es0/USER/current.txt" while they are gathered, then in
/// "es0/USER/batch_GUID_TIME". Queue is quick and for the main thread; the other operations use files and belong on a
/// worker. None throws: what happens stands in the reports.
class EventStorage {
 public:
  EventStorage(const std::filesystem::path& baseFolder, std::int64_t fileSizeLimit, std::int64_t storageSizeLimit)
      : _root(baseFolder / "es0"), _fileSizeLimit(fileSizeLimit), _storageSizeLimit(storageSizeLimit) {}

  void Queue(Event event, std::string userId);
  /// What a full disk holds up doesn't count: it is tried again with the next event.
  bool HasQueued() const;
  /// Appends what is queued to the open files. A full file becomes a batch; above the limit the oldest batch goes.
  void SaveQueued();
  /// Appends events that were kept elsewhere until now. False when the disk doesn't take them. With `again` an earlier
  /// run may have done so already: those are left out.
  bool Store(const std::string& userId, const std::vector<Event>& events, bool again);

  /// The user's oldest, of all that was queued so far. One that can't be read is set aside.
  std::optional<EventsBatch> GetBatch(const std::string& userId);
  /// Called for a batch that the server has accepted. The latest one stays as "posted".
  void Remove(const EventsBatch& batch);
  /// The batch is never sent again. The latest few stay as "refused_...", so that a developer can look into them.
  void SetAside(const EventsBatch& batch);
  bool HasEvents(const std::string& userId);
  /// The user's events and files go too.
  void RemoveUser(const std::string& userId);

  std::vector<StreamReport> TakeReports();
  /// Its fields as JSON, with a blank for each tab and line break.
  static std::string LineOf(const Event& event);

 private:
  struct BatchFileInfo {
    std::string Guid;
    std::int64_t CreationTimeUtc;  // in 100 ns since 1601
    std::int64_t Size;
    std::string Name() const { return "batch_" + Guid + "_" + std::to_string(CreationTimeUtc); }
  };
  struct UserFiles {
    std::filesystem::path Folder;
    std::int64_t CurrentSize = 0;
    std::deque<BatchFileInfo> Batches;  // the oldest first
  };
  using BatchPlace = std::deque<BatchFileInfo>::iterator;

  void Init();
  UserFiles& FilesOf(const std::string& userId);
  void Scan(UserFiles& files);
  void Drain();
  /// False when the disk doesn't take the event.
  bool Append(UserFiles& files, const Event& event);
  bool CloseCurrent(UserFiles& files);
  void EvictOverLimit();
  std::string AllOf(UserFiles& files);
  std::optional<std::string> ReadBatch(const std::filesystem::path& path);
  void Delete(UserFiles& files, BatchPlace batch);
  void MoveAside(UserFiles& files, BatchPlace batch);
  void Report(StreamReport report);

  const std::filesystem::path _root;
  const std::int64_t _fileSizeLimit, _storageSizeLimit;

  std::mutex _filesLock;  // taken first, where both are
  bool _isInitialized = false;
  std::map<std::string, UserFiles> _users;  // by the names of their folders

  mutable std::mutex _queueLock;
  std::vector<std::pair<std::string, Event>> _queue;
  bool _isHeldUp = false;
  std::vector<StreamReport> _reports;
};

}  // namespace EventStream
