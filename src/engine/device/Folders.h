#pragma once
#include <filesystem>
#include <string>

namespace Engine::Folders {

/// Where the game keeps what must stay. Made when it is missing, which may fail with Error; on a device it is the
/// application's own.
std::filesystem::path Persistent();
/// What lies here may go at any time.
std::filesystem::path Temporary();
/// What its folder is called among those of other applications. Before anything has asked for one.
void SetApplication(std::string name);
/// Both stand below this folder from now on. Before anything has asked for them.
void SetData(std::filesystem::path folder);

}  // namespace Engine::Folders
