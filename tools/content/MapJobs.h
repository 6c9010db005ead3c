#pragma once
#include "Builder.h"

/// Lays out all maps from content/maps, and draws their crops.
void AddMaps(Builder& builder, const std::filesystem::path& content);
