/*
 * Reads ranges of bytes from memory or from an open file. A file that couldn't be opened keeps a
 * negative descriptor, and its reads then bring nothing.
 */
#include "engine/content/StoredBytes.h"

#include <fcntl.h>
#include <unistd.h>

#include <cstring>

namespace Engine {

OpenFile::OpenFile(const std::filesystem::path& path) : _descriptor(open(path.c_str(), O_RDONLY | O_CLOEXEC)) {}

OpenFile::~OpenFile() {
  if (_descriptor >= 0) close(_descriptor);
}

std::optional<struct stat> OpenFile::Facts() const {
  struct stat facts;
  if (fstat(_descriptor, &facts) != 0 || !S_ISREG(facts.st_mode)) return std::nullopt;
  return facts;
}

std::size_t OpenFile::ReadAt(std::uint64_t offset, std::span<std::uint8_t> to) const {
  std::size_t count = 0;
  while (count < to.size()) {
    // pread may bring less than asked, and leaves the file's own position alone, so threads don't
    // disturb each other.
    ssize_t more = pread(_descriptor, to.data() + count, to.size() - count, off_t(offset + count));
    if (more <= 0) break;
    count += std::size_t(more);
  }
  return count;
}

std::size_t StoredBytes::Read(std::uint64_t at, std::span<std::uint8_t> to) const {
  // Otherwise the subtraction below would wrap around.
  if (at >= _size) return 0;
  to = to.first(std::min<std::uint64_t>(to.size(), _size - at));
  if (_file) return _file->ReadAt(_offset + at, to);
  std::memcpy(to.data(), _bytes + at, to.size());
  return to.size();
}

}  // namespace Engine
