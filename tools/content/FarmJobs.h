#pragma once
#include <filesystem>

class Builder;

/// Makes each season of the farm from content/farms: its world, its icons and its own copies of some templates.
void AddFarms(Builder& builder, const std::filesystem::path& content);
