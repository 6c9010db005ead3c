/*
 * Reads and writes whole files with plain system calls. Replace puts the new content into a second
 * file beside the old one and renames it over, so a reader finds one or the other whole. The
 * helpers leave the reason of a failure in errno, from which Fail makes the Error; where a
 * function cleans up first, it keeps errno and puts it back.
 */
#include "base/Files.h"

#include <fcntl.h>
#include <fnmatch.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <cstring>
#include <filesystem>

#include "base/Errors.h"
#include "base/Utf8.h"

namespace {
// Replace writes under this ending and List skips it, so what a killed process leaves behind isn't
// listed; the next Replace of that file truncates it.
constexpr std::string_view kUnfinished = ".unfinished";

[[noreturn]] void Fail(const char* what, const std::string& path) {
  throw Error(std::string("Cannot ") + what + " \"" + path + "\": " + std::strerror(errno));
}

// Owns the number that open gave. Opening doesn't throw, so callers check for a negative number. A
// copy would close the same number twice, perhaps after it was given to another file.
class Descriptor {
 public:
  Descriptor(const std::string& path, int flags) : _number(::open(path.c_str(), flags | O_CLOEXEC, 0600)) {}
  ~Descriptor() {
    if (_number >= 0) ::close(_number);
  }
  Descriptor(const Descriptor&) = delete;
  operator int() const { return _number; }

 private:
  int _number;
};

std::optional<std::string> ReadFrom(const std::string& path, size_t lastBytes) {
  Descriptor file(path, O_RDONLY | O_NONBLOCK);  // a pipe in the file's place must not hold up the game
  if (file < 0 && errno == ENOENT) return std::nullopt;
  struct stat facts{};
  if (file < 0 || ::fstat(file, &facts) != 0) Fail("read", path);
  auto size = size_t(facts.st_size);
  // With 10 bytes in the file and lastBytes 3, reading starts at 7. Read passes the largest
  // size_t, so nothing is skipped.
  if (lastBytes < size) {
    ::lseek(file, off_t(size - lastBytes), SEEK_SET);
    size = lastBytes;
  }
  std::string content(size, '\0');
  size_t at = 0;
  while (at < size) {
    auto count = ::read(file, content.data() + at, size - at);
    if (count < 0 && errno == EINTR) continue;
    if (count < 0) Fail("read", path);
    // The file became shorter after fstat; the resize below drops the zeros that weren't filled.
    if (count == 0) break;
    at += size_t(count);
  }
  content.resize(at);
  return content;
}

bool WriteAll(int file, std::string_view content) {
  while (!content.empty()) {
    auto written = ::write(file, content.data(), content.size());
    if (written < 0 && errno == EINTR) continue;
    if (written < 0) return false;
    content.remove_prefix(size_t(written));
  }
  return true;
}

bool WriteNew(const std::string& path, std::string_view content, Files::Outlives outlives) {
  Descriptor file(path, O_WRONLY | O_CREAT | O_TRUNC);
  return file >= 0 && WriteAll(file, content) && (outlives == Files::Outlives::Crash || ::fdatasync(file) == 0);
}

// "a/b" gives "a", "/b" gives "/" and a bare "b" gives ".".
std::string FolderOf(const std::string& path) {
  auto end = path.rfind('/');
  return end == path.npos ? "." : end == 0 ? "/" : path.substr(0, end);
}

void MakeFolderOf(const std::string& path) {
  std::error_code ignored;  // opening the file says what is wrong
  std::filesystem::create_directories(FolderOf(path), ignored);
}
}  // namespace

std::optional<std::string> Files::Read(const std::string& path) { return ReadFrom(path, size_t(-1)); }

std::string Files::ReadTail(const std::string& path, size_t bytes) {
  return RepairUtf8(ReadFrom(path, bytes).value_or(""));
}

void Files::Replace(const std::string& path, std::string_view content, Outlives outlives) {
  MakeFolderOf(path);
  auto beside = path + std::string(kUnfinished);
  // The data goes to the disk before the name does, or a power cut could leave the new name on an empty file.
  if (!WriteNew(beside, content, outlives) || ::rename(beside.c_str(), path.c_str()) != 0) {
    // unlink may set errno itself, for instance when the file beside couldn't even be opened.
    int reason = errno;
    ::unlink(beside.c_str());
    errno = reason;
    Fail("write", path);
  }
  if (outlives == Outlives::Crash) return;
  // The rename is a change to the folder, which has to reach the disk as well. When only this
  // fails, the new content is already in place.
  auto folder = FolderOf(path);
  Descriptor directory(folder, O_RDONLY | O_DIRECTORY);
  if (directory < 0 || ::fsync(directory) != 0) Fail("write", folder);
}

void Files::Append(const std::string& path, std::string_view content) {
  MakeFolderOf(path);
  Descriptor file(path, O_WRONLY | O_CREAT | O_APPEND);
  auto end = file < 0 ? -1 : ::lseek(file, 0, SEEK_END);
  if (end < 0) Fail("write", path);
  if (WriteAll(file, content)) return;
  int reason = errno;
  std::error_code ignored;
  std::filesystem::resize_file(path, std::uintmax_t(end), ignored);  // a full disk may have taken a part
  errno = reason;
  Fail("write", path);
}

std::vector<std::string> Files::List(const std::string& folder, const std::string& pattern) {
  std::vector<std::string> names;
  std::error_code error;
  std::filesystem::directory_iterator entries(folder, error), end;
  for (; !error && entries != end; entries.increment(error)) {
    auto name = entries->path().filename().string();
    // Kept apart from the loop's error, or one vanished file would end the whole listing.
    std::error_code gone;  // meanwhile deleted
    if (name.ends_with(kUnfinished) || !entries->is_regular_file(gone)) continue;
    if (::fnmatch(pattern.c_str(), name.c_str(), 0) == 0) names.push_back(name);
  }
  if (error && error != std::errc::no_such_file_or_directory) {
    throw Error("Cannot list \"" + folder + "\": " + error.message());
  }
  std::ranges::sort(names);
  return names;
}

bool Files::Delete(const std::string& path) {
  if (::unlink(path.c_str()) == 0) return true;
  int reason = errno;
  struct stat facts{};  // a read-only disk refuses before it looks
  // Only a missing name gives false; otherwise the reason that unlink gave is restored, since
  // lstat may have replaced it.
  if (::lstat(path.c_str(), &facts) != 0 && errno == ENOENT) return false;
  errno = reason;
  Fail("delete", path);
}

std::string Files::MoveAside(const std::string& path) {
  auto aside = path + ".damaged";
  struct stat taken{};
  // rename would overwrite a file that has the name. lstat also counts a link that points nowhere
  // as taken.
  for (int number = 2; ::lstat(aside.c_str(), &taken) == 0; ++number)
    aside = path + ".damaged" + std::to_string(number);
  if (::rename(path.c_str(), aside.c_str()) != 0) Fail("move", path);
  return aside;
}
