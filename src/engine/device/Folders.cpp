#include "engine/device/Folders.h"

#include <mutex>

namespace Engine::Folders {

static std::mutex gLock;
static std::filesystem::path gData;

static std::filesystem::path UsualFolder() {
  constexpr const char* kName = "farm-cards";
  auto folder = [](const char* variable) -> std::filesystem::path {
    const char* value = std::getenv(variable);
    return value ? value : "";
  };
  auto data = folder("XDG_DATA_HOME"), home = folder("HOME");
  if (data.is_absolute()) return data / kName;
  if (home.is_absolute()) return home / ".local/share" / kName;
  return std::filesystem::temp_directory_path() / kName;
}

static std::filesystem::path Below(const char* name) {
  std::lock_guard hold(gLock);
  if (gData.empty()) gData = UsualFolder();
  auto folder = gData / name;
  std::filesystem::create_directories(folder);
  return folder;
}

std::filesystem::path Persistent() { return Below("files"); }
std::filesystem::path Temporary() { return Below("cache"); }

void SetData(std::filesystem::path folder) {
  std::lock_guard hold(gLock);
  gData = std::filesystem::absolute(folder);
}

}  // namespace Engine::Folders
