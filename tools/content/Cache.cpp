/*
 * Keeps the results of jobs on disk, one .made entry per input hash, with a .lock file of the same
 * name beside it. Get takes the lock, returns the entry if its hash still fits, and otherwise runs
 * the job and stores what it made. RemoveUnused later deletes files that no build has touched for
 * a while.
 */
#include "Cache.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <chrono>

#include "Files.h"

namespace fs = std::filesystem;

namespace {

constexpr std::chrono::days kKeptUnused{7};

class FileLock {
 public:
  explicit FileLock(const fs::path& file) : _descriptor(open(file.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0644)) {
    if (_descriptor < 0) throw std::runtime_error("can't write " + file.string());
    flock(_descriptor, LOCK_EX);  // without the lock the work may only be done twice
    // Freshens the lock file's time, by which RemoveUnused judges its age.
    futimens(_descriptor, nullptr);
  }
  FileLock(const FileLock&) = delete;
  ~FileLock() { close(_descriptor); }

 private:
  int _descriptor;
};

fs::path CacheFolder() {
  if (const char* folder = std::getenv("CONTENT_CACHE")) return folder;
  if (const char* caches = std::getenv("XDG_CACHE_HOME")) return fs::path(caches) / "farm-content";
  const char* home = std::getenv("HOME");
  return (home ? fs::path(home) / ".cache" : fs::temp_directory_path()) / "farm-content";
}

// An entry is its assets' blocks, then the hash of all that.
std::string WriteEntry(const std::vector<Job::Blocks>& assets) {
  Engine::ByteWriter out;
  out.Put(std::uint32_t(assets.size()));
  for (auto& blocks : assets) {
    out.Put(std::uint32_t(blocks.size()));
    for (auto& block : blocks) {
      out.PutText(block.Bytes);
      out.Put(block.Size);
      out.Put(block.How);
    }
  }
  out.Put(Hash(out.Bytes));
  return std::move(out.Bytes);
}

/// None of a damaged entry.
std::vector<Job::Blocks> ReadEntry(std::string_view entry) {
  std::uint64_t hash = 0;
  if (entry.size() <= sizeof hash) return {};
  std::memcpy(&hash, entry.end() - sizeof hash, sizeof hash);
  entry.remove_suffix(sizeof hash);
  // An entry that was cut short or changed fails here, and the empty result makes Get run the job
  // again.
  if (hash != Hash(entry)) return {};
  Engine::ByteReader in({reinterpret_cast<const std::uint8_t*>(entry.data()), entry.size()});
  std::vector<Job::Blocks> assets(in.GetCount(1));
  for (auto& blocks : assets) {
    blocks.resize(in.GetCount(1));
    // Braces evaluate their parts from left to right, so the fields are read in the order in which
    // WriteEntry put them.
    for (auto& block : blocks) block = {in.GetText(), in.Get<std::uint64_t>(), in.Get<Engine::Packing>()};
  }
  return assets;
}

}  // namespace

Cache::Cache() : _folder(CacheFolder()) { fs::create_directories(_folder); }

std::vector<Job::Blocks> Cache::Get(const Job& job) {
  fs::path file = _folder / (std::to_string(job.Inputs) + ".made");
  // The lock comes before the look: whoever waited for another build then finds its entry instead
  // of making it again.
  FileLock lock(fs::path(file).replace_extension(".lock"));
  if (fs::exists(file)) {
    fs::last_write_time(file, fs::file_time_type::clock::now());
    // Empty counts as missing, so a job that makes no assets runs each time.
    if (auto assets = ReadEntry(ReadFile(file)); !assets.empty()) return assets;
  }
  auto assets = job.Make();
  WriteFile(file, WriteEntry(assets));
  ++_made;
  return assets;
}

void Cache::RemoveUnused() const {
  std::error_code ignored;  // another build may be removing the same
  for (auto& entry : fs::directory_iterator(_folder)) {
    if (entry.path().extension() != ".made" && entry.path().extension() != ".lock") continue;
    auto used = entry.last_write_time(ignored);
    if (!ignored && used < fs::file_time_type::clock::now() - kKeptUnused) fs::remove(entry.path(), ignored);
  }
}
