#pragma once
#include <cstdlib>
#include <filesystem>

#include "base/Errors.h"

/// For tests: an empty folder that nothing has used before, not even a run that was killed. It goes with this.
struct TestFolder {
  TestFolder() : TestFolder(std::filesystem::temp_directory_path()) {}
  explicit TestFolder(const std::filesystem::path& parent) {
    auto name = (parent / "test_XXXXXX").string();
    if (!mkdtemp(name.data())) throw Error("There is no place for a folder in " + parent.string());
    Path = name;
  }
  TestFolder(const TestFolder&) = delete;
  TestFolder& operator=(const TestFolder&) = delete;
  ~TestFolder() { std::filesystem::remove_all(Path); }

  std::filesystem::path Path;
};
