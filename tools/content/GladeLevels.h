#pragma once
#include <filesystem>

#include "Builder.h"

/// "GladeConfig_1" to "GladeConfig_11": for each crop a pyramid of deals, made of the folder's shapes and challenges.
void AddGlades(Builder& builder, const std::filesystem::path& folder);
