#pragma once
#include <filesystem>

namespace Engine {

/// Keeps other processes that ask for the same folder out while it stands. The system gives the lock back however the
/// program ends, and nothing is written, so a full or read-only disk does no harm.
class FolderLock {
 public:
  /// Fails with Error when another process holds the folder, or when the folder can't be opened.
  explicit FolderLock(const std::filesystem::path& folder);
  ~FolderLock();
  FolderLock(const FolderLock&) = delete;

 private:
  int _descriptor;
};

}  // namespace Engine
