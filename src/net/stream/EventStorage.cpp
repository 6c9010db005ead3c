#include "net/stream/EventStorage.h"

#include <fmt/format.h>

#include <charconv>

#include "base/Files.h"
#include "base/Guid.h"
#include "base/WallClock.h"

namespace EventStream {

namespace fs = std::filesystem;
using enum StreamReport::Kind;

static constexpr const char *kCurrentFile = "current.txt", *kPostedFile = "posted";

/// A user id comes from the server, and must not lead out of the folder.
static std::string FolderNameOf(const std::string& userId) {
  std::string name;
  for (unsigned char c : userId) {
    bool isSafe = (c < 0x80 && std::isalnum(c)) || c == '_' || c == '-';
    name += isSafe ? std::string(1, char(c)) : fmt::format("%{:02X}", c);
  }
  return name;
}

static std::int64_t FileTimeNow() {
  using Ticks = std::chrono::duration<std::int64_t, std::ratio<1, 10'000'000>>;
  constexpr std::int64_t kTicksBefore1970 = 116'444'736'000'000'000;
  return kTicksBefore1970 + std::chrono::duration_cast<Ticks>(WallClock().UtcNow().time_since_epoch()).count();
}

/// A line that was cut when the program stopped would spoil the next one, and with it the batch.
static void DropCutLine(std::string& lines) { lines.resize(lines.rfind('\n') + 1); }

std::string EventStorage::LineOf(const Event& event) {
  constexpr std::string_view kBreaks[] = {"\\t", "\\r", "\\n", "\\u0009", "\\u000d", "\\u000D"};
  auto json = ToJson(event.Fields);
  std::string line;
  line.reserve(json.size() + 1);
  for (size_t i = 0; i < json.size(); ++i) {
    if (json[i] != '\\') {
      line += json[i] == '\n' || json[i] == '\r' ? ' ' : json[i];
    } else {
      auto escape = std::string_view(json).substr(i, json[i + 1] == 'u' ? 6 : 2);
      line += std::ranges::count(kBreaks, escape) ? " " : escape;
      i += escape.size() - 1;
    }
  }
  return line += '\n';
}

void EventStorage::Queue(Event event, std::string userId) {
  std::lock_guard hold(_queueLock);
  _queue.emplace_back(std::move(userId), std::move(event));
  _isHeldUp = false;
}

bool EventStorage::HasQueued() const {
  std::lock_guard hold(_queueLock);
  return !_queue.empty() && !_isHeldUp;
}

void EventStorage::Report(StreamReport report) {
  std::lock_guard hold(_queueLock);
  _reports.push_back(std::move(report));
}

std::vector<StreamReport> EventStorage::TakeReports() {
  std::lock_guard hold(_queueLock);
  return std::exchange(_reports, {});
}

void EventStorage::Init() {
  if (std::exchange(_isInitialized, true)) return;
  std::error_code failure;
  for (fs::directory_iterator next(_root, failure), end; !failure && next != end; next.increment(failure)) {
    if (std::error_code ignored; !next->is_directory(ignored)) continue;
    auto& files = _users[next->path().filename()];
    files.Folder = next->path();
    try {
      Scan(files);
    } catch (const std::exception&) {
      Report({ReadError, "Could not read the stored events.", files.Folder, 0, std::current_exception()});
    }
  }
}

void EventStorage::Scan(UserFiles& files) {
  constexpr size_t kGuidAt = 6, kGuidLength = 36, kTimeAt = kGuidAt + kGuidLength + 1;
  for (auto& name : Files::List(files.Folder, "batch_*")) {
    auto path = files.Folder / name;
    BatchFileInfo batch{name.substr(kGuidAt, kGuidLength), 0, std::int64_t(fs::file_size(path))};
    if (name.size() > kTimeAt) std::from_chars(&name[kTimeAt], name.data() + name.size(), batch.CreationTimeUtc);
    if (batch.Name() == name && batch.Guid.find_first_not_of("0123456789abcdef-") == name.npos) {
      files.Batches.push_back(std::move(batch));
    } else {
      Report({ReadError, "Could not read batch file info from " + path.string() + " file.", path});
    }
  }
  std::ranges::sort(files.Batches, {}, &BatchFileInfo::CreationTimeUtc);

  if (auto lines = Files::Read(files.Folder / kCurrentFile)) {
    DropCutLine(*lines);
    fs::resize_file(files.Folder / kCurrentFile, lines->size());
    files.CurrentSize = std::int64_t(lines->size());
  }
}

EventStorage::UserFiles& EventStorage::FilesOf(const std::string& userId) {
  Init();
  auto name = FolderNameOf(userId);
  auto [files, isNew] = _users.try_emplace(name);
  if (isNew) files->second.Folder = _root / name;
  return files->second;
}

void EventStorage::SaveQueued() {
  std::lock_guard hold(_filesLock);
  Drain();
}

void EventStorage::Drain() {
  std::unique_lock hold(_queueLock);
  auto queued = std::exchange(_queue, {});
  hold.unlock();
  size_t written = 0;
  for (; written < queued.size() && Append(FilesOf(queued[written].first), queued[written].second); ++written)
    EvictOverLimit();
  if (written == queued.size()) return;

  // The services count gems and dice from events, so they wait for the disk.
  constexpr size_t kMostHeldUp = 5'000;
  size_t dropped = queued.size() > kMostHeldUp ? queued.size() - kMostHeldUp : 0;
  queued.erase(queued.begin(), queued.begin() + std::ptrdiff_t(std::max(written, dropped)));
  hold.lock();
  _queue.insert(_queue.begin(), std::move_iterator(queued.begin()), std::move_iterator(queued.end()));
  _isHeldUp = true;
}

bool EventStorage::Store(const std::string& userId, const std::vector<Event>& events, bool again) {
  std::lock_guard hold(_filesLock);
  Drain();
  auto& files = FilesOf(userId);
  auto known = again ? AllOf(files) : "";
  return std::ranges::all_of(events,
                             [&](auto& event) { return known.contains(LineOf(event)) || Append(files, event); });
}

std::string EventStorage::AllOf(UserFiles& files) {
  std::vector<std::string> names{kPostedFile, kCurrentFile};
  for (auto& batch : files.Batches) names.push_back(batch.Name());
  std::string all;
  for (auto& name : names) all += ReadBatch(files.Folder / name).value_or("");
  return all;
}

bool EventStorage::Append(UserFiles& files, const Event& event) {
  auto path = files.Folder / kCurrentFile;
  auto line = LineOf(event);
  try {
    Files::Append(path, line);
  } catch (const Error&) {
    Report({WriteError, "Could not write event to disc.", path});
    Report({EventCouldNotBeStored, event.Name, path});
    return false;
  }
  files.CurrentSize += std::int64_t(line.size());
  if (files.CurrentSize <= _fileSizeLimit || !CloseCurrent(files)) return true;
  auto& batch = files.Batches.back();
  Report({BatchFull, "", files.Folder / batch.Name(), batch.Size});
  return true;
}

bool EventStorage::CloseCurrent(UserFiles& files) {
  // Later than the others, also where the device's clock was set back: events arrive in their order.
  auto time = std::max(FileTimeNow(), files.Batches.empty() ? 0 : files.Batches.back().CreationTimeUtc + 1);
  BatchFileInfo batch{NewGuid(), time, files.CurrentSize};
  std::error_code failure;
  fs::rename(files.Folder / kCurrentFile, files.Folder / batch.Name(), failure);
  if (failure) {
    Report({MoveError, "Could not move current events into batch! " + failure.message(), files.Folder / kCurrentFile});
    if (failure == std::errc::no_such_file_or_directory) files.CurrentSize = 0;
    return false;
  }
  files.CurrentSize = 0;
  files.Batches.push_back(std::move(batch));
  return true;
}

void EventStorage::EvictOverLimit() {
  std::int64_t size = 0;
  for (auto& [name, files] : _users) {
    size += files.CurrentSize;
    for (auto& batch : files.Batches) size += batch.Size;
  }
  if (size <= _storageSizeLimit) return;

  UserFiles* oldest = nullptr;
  for (auto& [name, files] : _users) {
    if (files.Batches.empty() && !(files.CurrentSize && CloseCurrent(files))) continue;
    if (!oldest || files.Batches[0].CreationTimeUtc < oldest->Batches[0].CreationTimeUtc) oldest = &files;
  }
  if (!oldest) return;
  Report({BatchEviction, "", oldest->Folder / oldest->Batches[0].Name(), oldest->Batches[0].Size});
  Delete(*oldest, oldest->Batches.begin());
}

std::optional<std::string> EventStorage::ReadBatch(const fs::path& path) {
  constexpr int kTries = 3;
  for (int tries = 1; tries <= kTries; ++tries) {
    try {
      auto lines = Files::Read(path).value_or("");
      DropCutLine(lines);
      return lines;
    } catch (const Error&) {
      Report(
          {ReadError, fmt::format("Could not read events from {} tries.", tries), path, 0, std::current_exception()});
    }
  }
  return std::nullopt;
}

std::optional<EventsBatch> EventStorage::GetBatch(const std::string& userId) {
  std::lock_guard hold(_filesLock);
  Drain();
  auto& files = FilesOf(userId);
  while (true) {
    bool isLast = files.Batches.empty();
    if (isLast && !(files.CurrentSize && CloseCurrent(files))) return std::nullopt;
    auto lines = ReadBatch(files.Folder / files.Batches[0].Name());
    if (!lines) return std::nullopt;  // the disk may give it later
    if (lines->starts_with('{')) return EventsBatch{userId, files.Batches[0].Guid, std::move(*lines), isLast};
    MoveAside(files, files.Batches.begin());
  }
}

void EventStorage::Remove(const EventsBatch& batch) {
  std::lock_guard hold(_filesLock);
  auto& files = FilesOf(batch.UserId);
  auto found = std::ranges::find(files.Batches, batch.RequestId, &BatchFileInfo::Guid);
  if (found == files.Batches.end()) return;  // it was evicted on its way
  std::error_code failure;
  fs::rename(files.Folder / found->Name(), files.Folder / kPostedFile, failure);
  failure ? Delete(files, found) : void(files.Batches.erase(found));
}

void EventStorage::SetAside(const EventsBatch& batch) {
  std::lock_guard hold(_filesLock);
  auto& files = FilesOf(batch.UserId);
  auto found = std::ranges::find(files.Batches, batch.RequestId, &BatchFileInfo::Guid);
  if (found != files.Batches.end()) MoveAside(files, found);
}

void EventStorage::Delete(UserFiles& files, BatchPlace batch) {
  auto path = files.Folder / batch->Name();
  files.Batches.erase(batch);
  std::error_code failure;
  fs::remove(path, failure);
  if (failure) Report({DeleteError, "Could not remove batch from disc. " + failure.message(), path});
}

void EventStorage::MoveAside(UserFiles& files, BatchPlace batch) {
  constexpr size_t kKept = 4;
  auto aside = files.Folder / fmt::format("refused_{}_{}", batch->CreationTimeUtc, batch->Guid);
  Report({BatchSetAside, "", aside, batch->Size});
  auto path = files.Folder / batch->Name();
  files.Batches.erase(batch);
  try {
    fs::rename(path, aside);
    auto names = Files::List(files.Folder, "refused_*");
    if (names.size() > kKept) Files::Delete(files.Folder / names[0]);
  } catch (const std::exception&) {
    Report({MoveError, "Could not set a batch aside.", path, 0, std::current_exception()});
  }
}

void EventStorage::RemoveUser(const std::string& userId) {
  if (userId.empty()) return;
  std::lock_guard hold(_filesLock);
  Drain();
  auto& files = FilesOf(userId);
  files.CurrentSize = 0;
  files.Batches.clear();
  std::error_code failure;
  fs::remove_all(files.Folder, failure);
  if (failure)
    Report({DeleteError, "Could not remove the user's events from disc. " + failure.message(), files.Folder});
}

bool EventStorage::HasEvents(const std::string& userId) {
  std::lock_guard hold(_filesLock);
  auto& files = FilesOf(userId);
  if (files.CurrentSize || !files.Batches.empty()) return true;
  std::lock_guard holdQueue(_queueLock);
  return std::ranges::any_of(_queue, [&](auto& queued) { return queued.first == userId; });
}

}  // namespace EventStream
