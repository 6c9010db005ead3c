#pragma once
#include "Builder.h"

/// The atlases of all features, and the backgrounds of levels.
void AddArt(Builder& builder, const std::filesystem::path& art);
