#include "engine/device/FolderLock.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <cstring>

namespace Engine {

FolderLock::FolderLock(const std::filesystem::path& folder)
    : _descriptor(::open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC)) {
  if (_descriptor < 0) throw Error("The folder \"" + folder.string() + "\" can't be opened: " + std::strerror(errno));
  // Other failures mean a file system without locks, where the game runs unguarded.
  if (::flock(_descriptor, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK) {
    ::close(_descriptor);
    throw FolderTaken();
  }
}

FolderLock::~FolderLock() { ::close(_descriptor); }

}  // namespace Engine
