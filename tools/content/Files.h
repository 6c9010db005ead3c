#pragma once
#include <cstdint>
#include <filesystem>
#include <string>
#include <string_view>

/// Fails with the file's name.
std::string ReadFile(const std::filesystem::path& file);
/// Replaces the file in one step; leaves it alone when it already holds that.
void WriteFile(const std::filesystem::path& file, std::string_view content);

std::string Replaced(std::string text, std::string_view what, std::string_view with);
