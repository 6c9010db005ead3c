#pragma once
#include <sys/stat.h>

#include <cstdint>
#include <filesystem>
#include <span>

#include "base/Object.h"

namespace Engine {

/// A file that is read at any place, by any thread. Once open it can be read even when it has been deleted.
class OpenFile {
 public:
  explicit OpenFile(const std::filesystem::path& path);
  ~OpenFile();
  OpenFile(const OpenFile&) = delete;

  /// None when there is no such file, or it is no plain one.
  std::optional<struct stat> Facts() const;
  /// How many bytes have come: fewer at the end of the file, and when it can't be read.
  std::size_t ReadAt(std::uint64_t offset, std::span<std::uint8_t> to) const;

 private:
  int _descriptor;
};

/// Bytes in memory, or those that stay in a file until they are needed. Any thread.
class StoredBytes {
 public:
  StoredBytes() = default;
  StoredBytes(std::span<const std::uint8_t> bytes, Ref<const void> memory)
      : _size(bytes.size()), _bytes(bytes.data()), _memory(std::move(memory)) {}
  StoredBytes(Ref<const OpenFile> file, std::uint64_t offset, std::uint64_t size)
      : _size(size), _file(std::move(file)), _offset(offset) {}

  std::uint64_t Size() const { return _size; }
  /// How many have come: fewer at the end, and when the file was cut or can't be read any more.
  std::size_t Read(std::uint64_t at, std::span<std::uint8_t> to) const;

 private:
  std::uint64_t _size = 0;
  const std::uint8_t* _bytes = nullptr;
  Ref<const void> _memory;
  Ref<const OpenFile> _file;
  std::uint64_t _offset = 0;
};

}  // namespace Engine
