#pragma once
#include <filesystem>

#include "base/Errors.h"

namespace Engine {

/// Another process holds the folder.
class FolderTaken : public Error {
 public:
  FolderTaken() : Error("Another process has the folder.") {}
};

/// Keeps other processes that ask for the same folder out while it stands. The system gives the lock back however the
/// program ends, and nothing is written, so a full or read-only disk does no harm.
class FolderLock {
 public:
  /// Fails with FolderTaken, or with another Error when the folder can't be opened.
  explicit FolderLock(const std::filesystem::path& folder);
  ~FolderLock();
  FolderLock(const FolderLock&) = delete;

 private:
  int _descriptor;
};

}  // namespace Engine
