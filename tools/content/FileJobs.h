#pragma once
#include "Builder.h"

/// What the game reads as it is written: templates, configurations, texts and fonts.
void AddFiles(Builder& builder, const std::filesystem::path& content);
