/*
 * Keeps a stored list of keys and files in step with the folder on disk. Stored paths pass through
 * PathOf before their file is looked up, compared or deleted, so entries copied from elsewhere
 * still lead into this folder. A key that gets a new file gives up its old one, which goes once no
 * entry leads to it. Cleanup groups the entries by file, lets the strategy pick, and drops the
 * entries only after their file is gone.
 */
#include "assets/manager/KeyFileMap.h"

#include "base/Files.h"

namespace Assets {
using namespace std::chrono;

void KeyFileMapEntry::Describe(Fields<KeyFileMapEntry>& f) {
  f("Id", &KeyFileMapEntry::Id);
  f("Integrity", &KeyFileMapEntry::Integrity);
  f("Value", &KeyFileMapEntry::Value);
  f("AccessTime", &KeyFileMapEntry::AccessTime);
  f("DownloadSource", &KeyFileMapEntry::DownloadSource);
}

using Ticks = duration<std::int64_t, std::ratio<1, 10'000'000>>;
// Ticks from the start of year 1 to 1970: 62,135,596,800 seconds times 10,000,000, or
// 621,355,968,000,000,000.
static constexpr std::int64_t kYear1970 = 62'135'596'800 * Ticks::period::den;
static constexpr std::int64_t kUtc = std::int64_t(1) << 62;

std::int64_t ToTicks(IWallClock::Moment moment) {
  return (duration_cast<Ticks>(moment.time_since_epoch()).count() + kYear1970) | kUtc;
}
IWallClock::Moment FromTicks(std::int64_t ticks) {
  // The mask takes off bit 62 again before the shift back to 1970, so a moment survives the round
  // trip to within a tick.
  return IWallClock::Moment(duration_cast<IWallClock::Moment::duration>(Ticks((ticks & (kUtc - 1)) - kYear1970)));
}

static bool IsFile(const std::string& path) {
  std::error_code none;
  return std::filesystem::is_regular_file(path, none);
}

std::string KeyFileMap::PathOf(const KeyFileMapEntry& entry) const {
  std::error_code none;
  std::filesystem::path path = entry.Value;
  // With the folder /data/cache, /data/cache/a/b gives a/b and stays, while /old/cache/b gives
  // ../../old/cache/b and becomes /data/cache/b. An error leaves the place empty, which counts as
  // leading out.
  auto place = relative(path, _folder, none);  // by way of its links
  bool leadsOut = place.empty() || *place.begin() == "..";
  return _folder / (leadsOut ? path.filename() : place);
}

/// A file that stays only takes room.
static bool TryDelete(const std::string& path) {
  try {
    Files::Delete(path);
    return true;
  } catch (const Error&) {
    GetLogger<KeyFileMap>()->Warning("A file that nobody needs stays", std::current_exception());
    return false;
  }
}

bool KeyFileMap::AddOrUpdate(const std::string& key, const std::string& filePath, const std::string& hash,
                             const std::string& downloadSource) {
  if (!IsFile(filePath)) return false;
  auto former = _entries.Get(key);
  _entries.Store({key, hash, filePath, ToTicks(WallClock().UtcNow()), downloadSource});
  _entries.Save();
  // Comes after Store: the key's former entry would otherwise still claim the old file and keep
  // it.
  if (former && PathOf(*former) != filePath) DeleteUnused(PathOf(*former));
  return true;
}

void KeyFileMap::DeleteUnused(const std::string& path) {
  auto isIts = [&](auto& entry) { return PathOf(entry) == path; };
  if (std::ranges::none_of(_entries.GetAll(), isIts)) TryDelete(path);
}

bool KeyFileMap::Validate(const std::string& key, const std::string& hash, const std::string& downloadSource) const {
  auto entry = _entries.Get(key);
  return entry && IsFile(PathOf(*entry)) && entry->Integrity == hash && entry->DownloadSource == downloadSource;
}

std::optional<std::string> KeyFileMap::TryGet(const std::string& key) {
  auto entry = _entries.Get(key);
  if (!entry || !IsFile(PathOf(*entry))) return std::nullopt;
  entry->AccessTime = ToTicks(WallClock().UtcNow());
  _entries.Store(*entry);
  return PathOf(*entry);
}

std::vector<std::string> KeyFileMap::GetFilesToCleanup() const {
  if (!_cleanupStrategy) return {};
  std::vector<FileCleanupInfo> infos;
  for (auto& entry : _entries.GetAll()) {
    // Two keys with one file give one info with both keys and the later of their times.
    auto known = std::ranges::find(infos, PathOf(entry), &FileCleanupInfo::Path);
    auto& file = known == infos.end() ? infos.emplace_back(PathOf(entry)) : *known;
    file.LastAccessTime = std::max(file.LastAccessTime, FromTicks(entry.AccessTime));
    file.Keys.push_back(entry.Id);
  }
  return _cleanupStrategy->GetFiles(infos);
}

void KeyFileMap::CleanupFiles() {
  std::string cleaned;
  for (auto& path : GetFilesToCleanup()) {
    auto entries = _entries.GetAll();
    std::erase_if(entries, [&](auto& entry) { return PathOf(entry) != path; });
    if (entries.empty() || !TryDelete(path)) continue;  // not a file of ours, or one that stays
    for (auto& entry : entries) _entries.Delete(entry.Id);
    cleaned += "\n- " + path;
  }
  if (cleaned.empty()) return;
  _entries.Save();
  GetLogger<KeyFileMap>()->Log(LogLevel::Trace, "The following files will be cleaned up:" + cleaned);
}

}  // namespace Assets
