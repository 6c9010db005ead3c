#pragma once
#include <cstdint>
#include <filesystem>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

/// Fails with the file's name.
std::string ReadFile(const std::filesystem::path& file);
/// Replaces the file in one step; leaves it alone when it already holds that.
void WriteFile(const std::filesystem::path& file, std::string_view content);
/// The files with this ending that lie directly in the folder, sorted.
std::vector<std::filesystem::path> FilesIn(const std::filesystem::path& folder, std::string_view ending);
/// Hands the file's text to the reader, and puts the file's name before the message of its failure.
void InFile(const std::filesystem::path& file, const std::function<void(const std::string&)>& read);

std::string Replaced(std::string text, std::string_view what, std::string_view with);
