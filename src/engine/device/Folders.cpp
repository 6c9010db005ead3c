/*
 * Chooses one data folder and makes the game's subfolders in it on demand. An empty gData means
 * that none is chosen yet; the first request settles it, and a later SetApplication no longer
 * changes it. gLock guards both globals.
 */
#include "engine/device/Folders.h"

#include <mutex>

#include "base/Errors.h"

namespace Engine::Folders {

static std::mutex gLock;
static std::filesystem::path gData;
static std::string gApplication = "application";

// Called with gLock held. Relative paths count as unset: with just HOME=/home/a the result is
// /home/a/.local/share/application.
static std::filesystem::path UsualFolder() {
  auto folder = [](const char* variable) -> std::filesystem::path {
    const char* value = std::getenv(variable);
    return value ? value : "";
  };
  auto data = folder("XDG_DATA_HOME"), home = folder("HOME");
  if (data.is_absolute()) return data / gApplication;
  if (home.is_absolute()) return home / ".local/share" / gApplication;
  return std::filesystem::temp_directory_path() / gApplication;
}

static std::filesystem::path Below(const char* name) {
  std::lock_guard hold(gLock);
  if (gData.empty()) gData = UsualFolder();
  auto folder = gData / name;
  std::error_code failure;
  // A folder that already exists is no failure.
  std::filesystem::create_directories(folder, failure);
  if (failure) throw Error("The folder \"" + folder.string() + "\" can't be made: " + failure.message());
  return folder;
}

std::filesystem::path Persistent() { return Below("files"); }
std::filesystem::path Temporary() { return Below("cache"); }

void SetApplication(std::string name) {
  std::lock_guard hold(gLock);
  gApplication = std::move(name);
}

void SetData(std::filesystem::path folder) {
  std::lock_guard hold(gLock);
  // Made absolute, so a later change of the working directory doesn't move it.
  gData = std::filesystem::absolute(folder);
}

}  // namespace Engine::Folders
